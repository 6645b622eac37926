/*
 * Runs tweens frame by frame and compares the value reached with the one expected at that moment.
 * The frames count as a sixtieth of a second, so 30 of them are half of a one-second tween. Panel
 * offers a plain number to animate through its getter and setter, while movements, turns and
 * swings work on scene objects. Linear easing is used where a value is checked half way, so that
 * it follows directly from the share of time passed.
 */
#include "platform/tweens/Tween.h"

#include "platform/frame/Frame.h"
#include "platform/scene/PositionConstraint.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cmath>
#include <string>
#include <vector>

namespace Vantor::Platform {

namespace {

using testing::ElementsAre;

struct Panel : Owner {
    float Alpha() const { return _alpha; }

    void SetAlpha(float alpha) { _alpha = alpha; }

    // Reads through Alpha and writes through SetAlpha. Being linear, a fade from 0.5 to 1 stands
    // at 0.75 after half its time.
    Tween Fade(float to, float seconds) { return To(*this, &Panel::Alpha, &Panel::SetAlpha, to, seconds).With(Ease::Linear); }

    float _alpha = 0;
};

void PassFrames(int count) {
    for (int i = 0; i < count; ++i) App::RunFrame();
}

TEST(TweenTest, ReadsItsStartWhenItBegins) {
    Panel panel;
    // The delay takes 30 frames and the fade 60 more. The start is read when the delay is over, so
    // the 0.5 set after this line counts: frame 60 gives 0.5 + 0.5 * 0.5 = 0.75.
    panel.Fade(1, 1).Delayed(0.5f);
    panel.SetAlpha(0.5f);
    PassFrames(30);
    EXPECT_NEAR(panel.Alpha(), 0.5f, 0.01f);
    PassFrames(30);
    EXPECT_NEAR(panel.Alpha(), 0.75f, 0.01f);
    PassFrames(30);
    EXPECT_EQ(panel.Alpha(), 1);
}

TEST(TweenTest, EndsWithAWaitOfTheSameLengthJustBeforeIt) {
    // Lengths such as 0.35 have no exact binary form; tween and wait must still round to the same
    // frame, or the two entries would differ.
    for (float seconds : {0.0f, 0.1f, 0.2f, 0.3f, 0.35f, 0.45f, 0.6f, 0.7f, 1.0f, 1.2f, 2.2f, 6.0f}) {
        Panel panel;
        std::vector<std::string> order;
        panel.StartRoutine([&]() -> Routine {
            panel.Fade(1, seconds).OnComplete(panel, [&] { order.push_back("tween " + std::to_string(Clock::Frame())); });
            co_await Seconds(seconds);
            order.push_back("wait " + std::to_string(Clock::Frame()));
        });
        // The expected last frame: 0.35 seconds give 21 frames, and a length of 0 still takes one.
        int64_t end = Clock::Frame() + std::max(static_cast<int64_t>(std::lround(seconds * 60)), int64_t{1});
        // The longest case, 6 seconds, needs 360 frames.
        PassFrames(400);
        EXPECT_THAT(order, ElementsAre("tween " + std::to_string(end), "wait " + std::to_string(end))) << seconds;
    }
}

TEST(TweenTest, KillLeavesTheValueOrJumpsToTheEnd) {
    Panel panel;
    std::vector<std::string> calls;
    // Each call starts a fresh tween. The second OnComplete is added to the first and does not
    // replace it.
    auto start = [&] {
        return panel.Fade(1, 1)
            .OnUpdate(panel, [&] { calls.push_back("update"); })
            .OnComplete(panel, [&] { calls.push_back("complete"); })
            .OnComplete(panel, [&] { calls.push_back("and more"); });
    };
    Tween tween = start();
    tween.Kill();
    // A plain kill leaves the value where it is and calls neither OnUpdate nor OnComplete.
    EXPECT_EQ(panel.Alpha(), 0);
    EXPECT_THAT(calls, ElementsAre());
    EXPECT_FALSE(tween.IsActive());

    // Jumping to the end writes the final value, reports one update and then runs the completions
    // in the order they were added.
    start().Kill(true);
    EXPECT_EQ(panel.Alpha(), 1);
    EXPECT_THAT(calls, ElementsAre("update", "complete", "and more"));

    calls.clear();
    panel.SetAlpha(0);
    start().Looped(-1, Loop::BackAndForth).Kill(true); // no end to jump to
    EXPECT_EQ(panel.Alpha(), 0);
    EXPECT_THAT(calls, ElementsAre());

    // A delayed call counts as a tween of the panel, so the kill that jumps to the end runs it now
    // instead of after 5 seconds, and returns 1 for the one it ended.
    After(panel, 5, [&] { calls.push_back("later"); });
    EXPECT_TRUE(IsTweening(panel));
    EXPECT_EQ(KillTweens(panel, {}, true), 1);
    EXPECT_THAT(calls, ElementsAre("later"));

    panel.Fade(1, 1).Named("fade");
    EXPECT_EQ(KillTweens(panel, "other"), 0);
    EXPECT_TRUE(IsTweening(panel, "fade"));
    // A name is enough without a target; the return value is again the number of tweens ended.
    EXPECT_EQ(KillTweens("fade"), 1);
    EXPECT_FALSE(IsTweening(panel));
}

TEST(TweenTest, ATargetOfAMovementIsTheObject) {
    Object& object = Object::Create("Thing");
    Panel panel;
    // Two movements of one object go on side by side because each writes its own axis: half way x
    // is 0.5 and z is 2.
    MoveTo(object, {1, 0, 0}, 1, AxisX).With(Ease::Linear);
    MoveTo(object, {0, 0, 4}, 1, AxisZ).With(Ease::Linear);
    panel.Fade(1, 1).BoundTo(object);
    // The movements belong to the object, so killing the tweens of the panel must leave them
    // going.
    KillTweens(panel);
    PassFrames(30);
    EXPECT_TRUE(IsTweening(object));
    EXPECT_NEAR(object.Position().x, 0.5f, 0.01f);
    EXPECT_NEAR(object.Position().z, 2, 0.04f);

    int calls = 0;
    Tween bound = panel.Fade(1, 1).BoundTo(object).OnComplete(panel, [&] { ++calls; });
    // The tween ends together with the object it is bound to, although the panel it writes to and
    // calls back is still there. This is no completion, so calls stays 0.
    object.Destroy();
    EXPECT_FALSE(bound.IsActive());
    PassFrames(60);
    EXPECT_EQ(calls, 0);
}

TEST(TweenTest, SequencesKeepTheirTimesAndRounds) {
    Panel panel;
    std::vector<int64_t> calls;
    int64_t begin = Clock::Frame();
    auto note = [&] { calls.push_back(Clock::Frame() - begin); };
    // One round in frames: fade up until 30, pause until 45, call, fade down until 60. That is one
    // second, and the second round repeats the calls 60 frames later, at 90, 105 and 120.
    Tween sequence = Sequence(panel)
                         .Append(panel.Fade(1, 0.5f).OnComplete(panel, note))
                         .Interval(0.25f)
                         .Call(panel, note)
                         .Append(panel.Fade(0.5f, 0.25f).OnComplete(panel, note))
                         .Looped(2);
    EXPECT_FLOAT_EQ(sequence.FullDuration(), 2);
    PassFrames(30);
    EXPECT_EQ(panel.Alpha(), 1);
    PassFrames(30);
    // Frame 75 is 15 frames into the second round, half way through the first fade. That fade
    // starts again from 0, giving 0.5; had it read its start anew from 0.5, it would be at 0.75.
    PassFrames(15);
    EXPECT_NEAR(panel.Alpha(), 0.5f, 0.05f); // the second round begins where the first one did
    PassFrames(45);
    EXPECT_FALSE(sequence.IsActive());
    EXPECT_EQ(panel.Alpha(), 0.5f);
    EXPECT_THAT(calls, ElementsAre(30, 45, 60, 90, 105, 120));

    // A sequence with nothing in it is over from the start.
    EXPECT_FALSE(Sequence(panel).IsActive());

    // The pause takes 15 frames, then the fade repeats from 0.5 to 1. After 30 frames it is a
    // quarter on its way, 0.5 + 0.5 * 0.25 = 0.625, and 60 frames later, one whole round, it is
    // there again.
    Sequence(panel).Interval(0.25f).Append(panel.Fade(1, 1).Looped(-1)); // has no length
    PassFrames(30);
    EXPECT_NEAR(panel.Alpha(), 0.625f, 0.02f);
    PassFrames(60);
    EXPECT_NEAR(panel.Alpha(), 0.625f, 0.02f);
}

TEST(TweenTest, TheLastOneMadeWinsAndOnlyOneBoundSoEndsWithTheSwitch) {
    Panel panel;
    Object& object = Object::Create("Thing");
    auto& part = object.Add<PositionConstraint>();
    panel.Fade(1, 1).BoundTo(part, true);
    // Writes the same value as the tween above and was made later, so its value stays. The first
    // one has reached 1 after 60 frames, which the bounds below rule out.
    panel.Fade(0.5f, 2).BoundTo(part);
    PassFrames(60);
    EXPECT_NEAR(panel.Alpha(), 0.5f, 0.26f);
    EXPECT_LT(panel.Alpha(), 0.75f);

    // The flag ties a tween to the part being active: switching the object off ends that one,
    // while the other goes on.
    Tween ends = panel.Fade(1, 10).BoundTo(part, true), goesOn = panel.Fade(1, 10).BoundTo(part);
    object.SetActive(false);
    PassFrames(1);
    EXPECT_FALSE(ends.IsActive());
    EXPECT_TRUE(goesOn.IsActive());
}

TEST(TweenTest, WaysAndTurns) {
    Object& object = Object::Create("Thing");
    // Two legs of equal length, so at even speed half the time leads exactly to the corner at (1,
    // 0, 0).
    const Vector3 way[] = {{0, 0, 0}, {1, 0, 0}, {1, 0, 1}};
    MoveAlong(object, way, 1).With(Ease::Linear);
    PassFrames(30);
    EXPECT_LT(Distance(object.Position(), {1, 0, 0}), 0.05f);
    PassFrames(30);
    EXPECT_EQ(object.Position(), way[2]);

    // Turn::Full keeps both whole turns, so a quarter of the time gives 180 degrees. By the
    // shorter way 720 would be no turn at all.
    TurnLocalTo(object, {0, 720, 0}, 1, Turn::Full).With(Ease::Linear);
    PassFrames(15);
    EXPECT_NEAR(ToEuler(object.LocalRotation()).y, 180, 0.5f);
    PassFrames(45);
    // From 0 to 350 the shorter way is 10 degrees backwards, so half way stands at -5, read as
    // 355.
    TurnLocalTo(object, {0, 350, 0}, 1).With(Ease::Linear); // the shorter way
    PassFrames(30);
    EXPECT_NEAR(ToEuler(object.LocalRotation()).y, 355, 0.5f);
}

TEST(TweenTest, SwingsEndWhereTheyBegan) {
    Object& object = Object::Create("Thing");
    object.SetLocalPosition({0.1f, 0.2f, 0.3f});
    Vector3 home = object.LocalPosition();
    Quaternion upright = object.LocalRotation();
    PunchPosition(object, {1, 0, 0}, 1, 0, 1);
    PassFrames(30);
    // The swing is furthest out at half time: 0.1 + 1.
    EXPECT_NEAR(object.LocalPosition().x, 1.1f, 0.05f);
    PassFrames(30);
    // Compared exactly, so even a small rounding error left by the offsets would fail here.
    EXPECT_EQ(object.LocalPosition(), home);

    ShakePosition(object, Vector3(1), 1, 10, 90);
    ShakeRotation(object, Vector3(20), 1, 10, 90, false);
    PassFrames(7);
    EXPECT_NE(object.LocalPosition(), home);
    EXPECT_NE(object.LocalRotation(), upright);
    PassFrames(60);
    EXPECT_EQ(object.LocalPosition(), home);
    EXPECT_EQ(object.LocalRotation(), upright);
}

TEST(TweenTest, ASwingThatIsDisturbedLeavesNothingBehind) {
    Object& object = Object::Create("Thing");
    // The resting places in this test are whole numbers, so a fraction in x shows that the swing
    // is under way when it gets disturbed.
    auto swing = [&] {
        PunchPosition(object, {8, 0, 0}, 1, 4, 1);
        PassFrames(7);
        EXPECT_NE(object.LocalPosition().x, std::round(object.LocalPosition().x));
    };
    swing();
    KillTweens(object);
    EXPECT_EQ(object.LocalPosition(), Vector3()) << "killed on its way";

    // Each new swing begins while the object is still off its place. If it took that place as its
    // home, the object would drift away from zero.
    for (int i = 0; i < 4; ++i) swing();
    PassFrames(60);
    EXPECT_EQ(object.LocalPosition(), Vector3()) << "each began while the last was under way";

    swing();
    // A position set from outside during a swing becomes the new home: x stays within 8 of 20 and
    // ends at 20, not at the old place.
    object.SetLocalPosition({20, 0, 0});
    PassFrames(10);
    EXPECT_NEAR(object.LocalPosition().x, 20, 8);
    PassFrames(60);
    EXPECT_EQ(object.LocalPosition().x, 20) << "its layout has moved it meanwhile";
}

TEST(TweenTest, EasesMeetBothEndsAndTheirCharacter) {
    // Counts through the enumerators by number, so an ease added after InOutBounce is not covered
    // until this bound changes.
    for (int ease = 0; ease <= static_cast<int>(Ease::InOutBounce); ++ease) {
        EXPECT_EQ(Eased(static_cast<Ease>(ease), 0), 0);
        EXPECT_EQ(Eased(static_cast<Ease>(ease), 1), 1);
        EXPECT_NEAR(Eased(static_cast<Ease>(ease), 0.001f), 0, 0.05f) << ease; // no jump at either end
        EXPECT_NEAR(Eased(static_cast<Ease>(ease), 0.999f), 1, 0.05f) << ease;
    }
    // 1 - (1 - 0.5)^2 = 0.75, and below 4 * 0.25^3 = 0.0625.
    EXPECT_FLOAT_EQ(Eased(Ease::OutQuad, 0.5f), 0.75f);
    EXPECT_FLOAT_EQ(Eased(Ease::InOutCubic, 0.25f), 0.0625f);
    // This ease goes past 1 before it settles there.
    EXPECT_GT(Eased(Ease::OutBack, 0.7f), 1.05f);
    EXPECT_GT(Eased(Ease::OutElastic, 0.1f, 2), Eased(Ease::OutElastic, 0.1f) + 0.2f); // wider swings
}

} // namespace

} // namespace Vantor::Platform
