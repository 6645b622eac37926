/*
 * Plays the clips of the human template frame by frame and measures where they take the body and
 * its bones. Each test clones a person, sets parameters and triggers on its animator, or moves it
 * by hand for the gaits, and then compares positions or rotations between frames. The loops over
 * several cases destroy the person at the end of each round, so that the next one starts fresh.
 * Frames count as a sixtieth of a second, which turns speeds into distances and frame counts into
 * time.
 */
#include "platform/animation/Animator.h"
#include "platform/look/Camera.h"

#include "support/Street.h"

#include <cmath>
#include <optional>

using namespace Vantor;
using namespace Vantor::Platform;

namespace {

class HumanClipsTest : public Street {};

} // namespace

// The planted foot stays in place at any speed.
TEST_F(HumanClipsTest, FeetDoNotSlide) {
    struct Case {
        float Speed, MostSlip; // metres a second; metres a step
    };

    for (Case gait : {Case{0.8f, 0.03f}, Case{1.4f, 0.03f}, Case{2, 0.03f}, Case{3.4f, 0.03f}, Case{5.5f, 0.03f}, Case{7.6f, 0.03f}}) {
        Object& person = Clone(Content::Get<Object>("human"));
        person.Add<Camera>().BendsWorld = true; // bodies that no camera sees take a new pose more rarely
        Object& foot = *person.FindChild("rootBone/hips/legLeft/kneeLeft/footLeft");
        constexpr Vector3 Heel{0, -0.12f, -0.1f}, Ball{0, -0.12f, 0.16f}; // one of them is on the ground
        std::optional<Vector3> heel, ball;
        float slip = 0, worst = 0;
        int steps = 0;
        for (int frame = 0; frame < 300; ++frame) {
            // The test moves the body itself, at 1.4 m/s by about 0.023 m a frame. A foot that
            // stands must make up for this by moving back just as far relative to the body.
            person.SetPosition(person.Position() + Vector3(0, 0, gait.Speed / 60));
            App::RunFrame();
            if (frame < 90) continue; // until the legs have caught up
            // World place of a point on the sole if it is within 4 mm of the ground or below it,
            // otherwise nothing.
            auto standing = [&](Vector3 point) {
                Vector3 place = foot.PointToWorld(point);
                return place.y < 0.004f ? std::optional(place) : std::nullopt;
            };
            std::optional<Vector3> newHeel = standing(Heel), newBall = standing(Ball);
            // Slip is the way a point goes while it is on the ground in two successive frames. The
            // sum runs on when the weight rolls from heel to ball, so it covers the whole stand of
            // the foot.
            if (newHeel && heel) {
                slip += newHeel->z - heel->z;
            } else if (newBall && ball) {
                slip += newBall->z - ball->z;
            } else if (heel || ball) { // up again
                ++steps;
                slip = 0;
            }
            heel = newHeel, ball = newBall;
            // The absolute value is taken of the running sum, so sliding forwards and backwards
            // count alike and a small wobble cancels out.
            worst = std::max(worst, std::abs(slip));
        }
        // Without steps the slip would be 0 and prove nothing. The 210 measured frames are 3.5 s,
        // enough for more than two steps at the slowest gait.
        EXPECT_GT(steps, 2) << gait.Speed;
        EXPECT_LT(worst, gait.MostSlip) << gait.Speed;
        person.DestroyNow();
    }
}

// The game waits for these events, and the levels are built for these distances.
TEST_F(HumanClipsTest, ClipsLeadWhereTheGameExpects) {
    using Told = CharacterAnimatorEvents;

    // A clip to play, the event it must raise (null if it raises none), the way it must carry the
    // body, and the animator layer it is on.
    struct Case {
        const char* Trigger;
        Event<> Told::* Event;
        Vector3 Way;
        const char* Layer = "Base";
    };

    for (const Case& move : {
             Case{"Climb low fence", &Told::ClimbLowFenceEnded, {0, 0, 2.85f}},
             {"Climb high fence", &Told::ClimbHighFenceEnded, {0, 0, 1.3f}},
             {"Climb low box", &Told::ClimbLowBoxEnded, {0, 1.06f, 0.9f}},
             {"Climb high box", &Told::ClimbHighBoxEnded, {0, 1.81f, 0.9f}},
             {"Climb ladder end", &Told::ClimbLadderTopEnded, {0, 0.1f, 0.7f}},
             {"Climb ladder start top down", &Told::ClimbLadderStartTopDownEnded, {0, -0.3f, 0}},
             {"JumpAwaySideLeft", nullptr, {2.5f, 0, 0}},
             {"JumpAwaySideRight", nullptr, {-2.5f, 0, 0}},
             {"JumpAwayBackLeft", nullptr, {0, 0, -1.8f}},
             {"Car exit", nullptr, {}, "Car Light"}, // in place: CharacterInTransport carries the body
             {"Car being thrown", nullptr, {}, "Car Light"},
             {"Attack", &Told::FistsAttacked, {}, "Enemy Melee"},
             {"FarmSwing", &Told::BatEventStarted, {}, "Bat"},
         }) {
        Object& person = Clone(Content::Get<Object>("human"));
        auto& events = person.Add<CharacterAnimatorEvents>();
        auto& animator = person.Get<Animator>();
        // The clips themselves move the body here, so its place at the end is the sum of their
        // root motion.
        animator.UsesRootMotion = true;
        // A clip on a layer without weight would not show, so the layer of this case gets full
        // weight.
        animator.SetLayerWeight(animator.LayerIndex(move.Layer), 1);
        int told = 0;
        // Event is a pointer to a member, so one line can subscribe to a different event in each
        // case. Without one, told stays 0.
        if (move.Event) (events.*move.Event).Subscribe(events, [&] { ++told; });
        animator.SetFloat(ParameterOf("FarmSwingSpeed"), 1);
        animator.SetBool(ParameterOf("FarmSwinging"), true); // the swing loops until it is switched off
        events.BatEventEnded.Subscribe(events, [&] { animator.SetBool(ParameterOf("FarmSwinging"), false); });
        animator.SetTrigger(ParameterOf(move.Trigger));
        // 150 frames are 2.5 s, time for the clip to end and for a second, unwanted event to be
        // noticed.
        for (int i = 0; i < 150; ++i) App::RunFrame();
        EXPECT_EQ(told, move.Event ? 1 : 0) << move.Trigger;
        // The person was cloned without a place and starts at the origin, so its position is the
        // way it has gone.
        EXPECT_LT(Distance(person.Position(), move.Way), 0.01f) << move.Trigger;
        person.DestroyNow();
    }
}

TEST_F(HumanClipsTest, TheLadderIsClimbedByTheStick) {
    Object& person = Clone(Content::Get<Object>("human"));
    auto& animator = person.Get<Animator>();
    animator.UsesRootMotion = true;
    animator.SetBool(ParameterOf("Climb ladder enabled"), true);
    animator.SetTrigger(ParameterOf("Climb ladder start"));
    animator.SetFloat(ParameterOf("Climb ladder up speed"), 1);
    animator.SetFloat(ParameterOf("Climb ladder down speed"), 2);
    // Holds the stick at value for 60 frames, one second, and returns the height gained, so the
    // result reads as metres a second.
    auto climb = [&](float value) {
        animator.SetFloat(ParameterOf("Climb ladder value"), value);
        float before = person.Position().y;
        for (int i = 0; i < 60; ++i) App::RunFrame();
        return person.Position().y - before;
    };
    EXPECT_NEAR(climb(0), 0, 0.001f);
    // Full stick climbs 1.2 m/s times the speed parameter of its direction: up with 1 gives 1.2 m,
    // down with 2 gives -2.4 m. A stick at rest must hold the body still.
    EXPECT_NEAR(climb(1), 1.2f, 0.01f);
    EXPECT_NEAR(climb(-1), -2.4f, 0.01f);
    animator.SetBool(ParameterOf("Climb ladder enabled"), false);
    // Gives the animator a second to leave the ladder. The height returned does not matter here.
    climb(0);
    EXPECT_TRUE(animator.IsInState(0, "Running"));
}

TEST_F(HumanClipsTest, LegsDoNotWhirlWhereSwimmingBeginsAndEnds) {
    for (float pace : {0.0f, 1.0f}) {
        Object& person = Clone(Content::Get<Object>("human"));
        person.Add<Camera>().BendsWorld = true; // bodies that no camera sees take a new pose more rarely
        auto& animator = person.Get<Animator>();
        Object& leg = *person.FindChild("rootBone/hips/legLeft");
        float fastest = 0; // degrees a frame
        // Goes into swimming from different states and out again, because the blends between clips
        // are where a leg could turn the long way round.
        for (const char* next : {"Swim", "Run", "Swim", "Fall", "Swim"}) {
            animator.SetFloat(ParameterOf("Swim value"), pace);
            animator.SetTrigger(ParameterOf(next));
            for (int i = 0; i < 40; ++i) {
                Quaternion before = leg.LocalRotation();
                App::RunFrame();
                // The greatest turn within one frame counts. An average over the 40 frames would
                // hide a short whirl.
                fastest = std::max(fastest, Angle(before, leg.LocalRotation()));
            }
        }
        EXPECT_LT(fastest, 20) << pace;
        person.DestroyNow();
    }
}
