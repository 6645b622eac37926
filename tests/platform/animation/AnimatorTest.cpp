/*
 * Plays small clips written as text through an Animator and checks its states, events, root
 * motion, layers and clocks. The fixture reads one figure, four clips and the controller person
 * before each test; a test then sets parameters, lets time pass with Run or Advance, and looks at
 * the state or at what the Listener on the same object heard. Heard empties the list as it reads
 * it, so a check sees what came since the one before. The expected results follow from the lengths
 * and event times in that text, so a change there shifts many of them.
 */
#include "People.h"

#include "platform/base/Log.h"

using namespace Vantor::Platform;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class AnimatorTest : public AnimationTest {
protected:
    AnimatorTest() {
        // Climbing needs both its trigger and Mode 2, and returns to Still through Then when its
        // clip ends. Arms starts with weight 0, so a test must raise the weight before that layer
        // is seen or heard. The clip swing does not loop while still does, which decides how soon
        // Swinging and Aiming can be left.
        Read(R"(
{name: figure, children: [{name: armLeft}, {name: armRight}, {name: head}]}
AnimationClip {Id: still, Body: figure, Length: 2, Loops: true, Poses: [{Time: 0, arm: 0, head: 0}]}
AnimationClip {Id: run, Body: figure, Length: 0.6, Loops: true, Poses: [{Time: 0, arm: 40}],
    Events: [{Time: 0.1, Method: Step, Argument: left}, {Time: 0.4, Method: Step, Argument: right}]}
AnimationClip {Id: climb, Body: figure, Length: 1, Poses: [{Time: 0, armRight: [60, 20]}],
    Events: [{Time: 0.3, Method: Hit}, {Time: 1, Method: End}], Root: [{Time: 0.2}, {Time: 1, Position: [1, 2, 3], Yaw: 90}]}
AnimationClip {Id: swing, Body: figure, Length: 0.5, Poses: [{Time: 0, armRight: 90}], Events: [{Time: 0.25, Method: Hit}, {Time: 0.5, Method: End}]}
AnimationController {Id: person, Triggers: [Run, Fall, Climb, Swing, Dodge], Bools: [Swinging, Aiming, Mirrored], Ints: [Mode], Floats: [Speed], Layers: [
    {Name: Base, States: [
        {Name: Still, Clip: still},
        {Name: Running, Clips: [{At: 0, Clip: still}, {At: 1, Clip: run}], MixedBy: Speed, On: Run},
        {Name: Climbing, Clip: climb, On: [Climb, "Mode = 2"], Then: Still, MirroredBy: Mirrored},
    ]},
    {Name: Arms, Weight: 0, States: [
        {Name: Free},
        {Name: Swinging, Clip: swing, While: Swinging, Fade: 0},
        {Name: Aiming, Clip: still, While: Aiming, Fade: 0},
    ]},
]}
)");
    }

    static ParameterId Of(const char* name) { return ParameterOf(name); }
};

} // namespace

TEST_F(AnimatorTest, TriggersWaitUntilAStateTakesThem) {
    Animator& animator = Add("person");
    Run(0.1f);
    EXPECT_TRUE(animator.IsInState(0, "Still"));
    animator.SetTrigger(Of("Run"));
    // One frame is enough to take the trigger, so it reads false while the fade is still going on.
    // The 12 frames of Run(0.2f) outlast the fade.
    App::RunFrame();
    EXPECT_TRUE(animator.IsInTransition(0));
    EXPECT_TRUE(animator.IsInState(0, "Still")); // the old one, while it fades
    EXPECT_FALSE(animator.Bool(Of("Run")));
    Run(0.2f);
    EXPECT_TRUE(animator.IsInState(0, "Running"));
    EXPECT_FALSE(animator.IsInTransition(0));

    animator.SetTrigger(Of("Run")); // already running: the trigger is consumed without a restart
    App::RunFrame();
    EXPECT_FALSE(animator.Bool(Of("Run")));
    EXPECT_FALSE(animator.IsInTransition(0));

    // A trigger whose second condition fails stays set instead of being lost. Once Mode is 2, 1.5
    // s pass in two parts: after 0.5 s the climb is under way, and after the rest its 1 s is over
    // and Then has led back to Still. Mode is still 2 by then, but the trigger is used up, so no
    // second climb begins.
    animator.SetTrigger(Of("Climb"));
    Run(0.2f);
    EXPECT_TRUE(animator.Bool(Of("Climb"))); // waits for the mode
    animator.SetInt(Of("Mode"), 2);
    Run(0.5f);
    EXPECT_TRUE(animator.IsInState(0, "Climbing"));
    Run(1);
    EXPECT_TRUE(animator.IsInState(0, "Still"));

    // No state waits for Dodge, so no change of state would take it here; ResetTrigger has to.
    animator.SetTrigger(Of("Dodge"));
    animator.ResetTrigger(Of("Dodge"));
    EXPECT_FALSE(animator.Bool(Of("Dodge")));
    EXPECT_THROW(animator.SetTrigger(Of("Fly")), KeyNotFound);
    // An unknown layer name gives -1, and the calls that take a layer accept that number: the
    // weight set is ignored and reads as 0. An unknown parameter throws instead, as Fly does
    // above.
    EXPECT_EQ(animator.LayerIndex("Legs"), -1);
    animator.SetLayerWeight(-1, 1);
    EXPECT_EQ(animator.LayerWeight(-1), 0);
    EXPECT_FALSE(animator.IsInState(-1, "Still"));
}

TEST_F(AnimatorTest, AClipThatEndsIsPlayedToItsEnd) {
    Animator& animator = Add("person");
    int arms = animator.LayerIndex("Arms");
    animator.SetBool(Of("Swinging"), true);
    Run(0.3f);
    EXPECT_THAT(Heard(animator), IsEmpty()); // the layer's weight is 0
    // The swing counts from here and not from when Swinging was set: within 0.8 s come Hit at
    // 0.25, End at 0.5 and Hit again at 0.75.
    animator.SetLayerWeight(arms, 1);
    Run(0.8f);
    EXPECT_THAT(Heard(animator), ElementsAre("hit", "end", "hit"));
    // The swing is now 0.3 s into its second turn. Its condition is gone, but it is left only at
    // its end, 0.2 s away: after 0.1 s it still plays, after 0.4 s End was heard and Aiming has
    // taken over.
    animator.SetBool(Of("Swinging"), false);
    animator.SetBool(Of("Aiming"), true);
    Run(0.1f);
    EXPECT_TRUE(animator.IsInState(arms, "Swinging"));
    Run(0.3f);
    EXPECT_THAT(Heard(animator), ElementsAre("end"));
    EXPECT_TRUE(animator.IsInState(arms, "Aiming"));
    // The clip of Aiming loops, so there is no end to wait for: 0.2 s are enough to leave it
    // although it lasts 2 s.
    animator.SetBool(Of("Aiming"), false);
    Run(0.2f);
    EXPECT_TRUE(animator.IsInState(arms, "Free"));
}

TEST_F(AnimatorTest, EachEventComesOnceAndTheWayIsTheSameWhateverAFrameLasts) {
    for (float rate : {60.0f, 20.0f, 3.0f}) {
        Animator& animator = Add("person");
        animator.UsesRootMotion = true;
        animator.GetObject().SetRotation(FromEuler({0, 90, 0}));
        animator.Play("Climbing");
        // The count rounds up past the climb's 1 s, for example to 29 frames at rate 20 and 5 at
        // rate 3. At rate 3 a step is a third of a second, so Hit at 0.3 s falls inside the first
        // step and must not be skipped.
        for (int i = 0; i < int(rate * 1.4f) + 1; ++i) animator.Advance(1 / rate);
        EXPECT_THAT(Heard(animator), ElementsAre("hit", "end")) << rate;
        Vector3 place = animator.GetObject().Position();
        // The object starts with yaw 90, so the clip's way (1, 2, 3) is turned with it: 3 ahead
        // becomes x = 3 and 1 to the right becomes z = -1. The clip's own yaw of 90 is added,
        // which makes 180.
        EXPECT_LT(Distance(place, Vector3(3, 2, -1)), 1e-3f) << rate; // ahead is east
        EXPECT_LT(Angle(animator.GetObject().Rotation(), FromEuler({0, 180, 0})), 0.1f) << rate;

        animator.SetFloat(Of("Speed"), 1);
        animator.Play("Running");
        // In 4/3 s the 0.6 s loop passes its steps at 0.1, 0.4, 0.7, 1.0 and 1.3 s, five in all.
        // With Speed at 1 the mix consists of run alone, so its length is not changed by the still
        // clip.
        for (int i = 0; i < int(rate * 4 / 3 + 0.5f); ++i) animator.Advance(1 / rate);
        EXPECT_EQ(Heard(animator).size(), 5u) << rate;
        animator.GetObject().DestroyNow();
    }
}

TEST_F(AnimatorTest, RootMotionGoesToWhoListens) {
    Animator& animator = Add("person");
    animator.Play("Climbing");
    Run(0.5f);
    EXPECT_EQ(animator.GetObject().Position(), Vector3()); // root motion is off
    Vector3 way;
    animator.UsesRootMotion = true;
    // With a subscriber the object itself stays where it is, and the movement arrives as deltas to
    // be summed. The whole way (1, 2, 3) is about 3.7 long, and the half second that is left of
    // the climb must bring more than 1 of it.
    animator.RootMoved.Subscribe(animator, [&](const RootMotion& motion) { way += motion.DeltaPosition; });
    Run(0.6f);
    EXPECT_EQ(animator.GetObject().Position(), Vector3());
    EXPECT_GT(way.Length(), 1);
}

TEST_F(AnimatorTest, LayersMoveOnlyWhatTheirClipsName) {
    Object& body = Clone(Content::Get<Object>("figure"));
    auto& animator = body.Add<Animator>();
    animator.SetController(&Content::Get<AnimationController>("person"));
    animator.SetFloat(Of("Speed"), 0.5f);
    animator.Play("Running");
    // The rotation is inverted so that a lifted arm gives a positive angle that can be compared
    // with the number in the clip.
    auto lifted = [&](const char* bone) { return ToEuler(Inverse(body.FindChild(bone)->LocalRotation())).x; };
    EXPECT_NEAR(lifted("armLeft"), 20, 0.1f); // half of 40
    animator.SetLayerWeight(1, 1);
    // No frame runs before the checks, so Play itself has to write the pose. The clip swing names
    // armRight alone, and armLeft therefore keeps the 20 of the layer below.
    animator.Play("Swinging", 1);
    EXPECT_NEAR(lifted("armLeft"), 20, 0.1f);
    EXPECT_NEAR(lifted("armRight"), 90, 0.1f);
    animator.SetLayerWeight(1, 0);
    animator.SetBool(Of("Mirrored"), true);
    animator.Play("Climbing");
    EXPECT_GT(lifted("armLeft"), 50); // mirrored

    // Clips are replaced by their Id while the state stays the same. Advance(0) writes the new
    // pose without letting time pass; run gives both arms 40, so mirroring makes no difference. A
    // null clip takes the replacement back.
    animator.ReplaceClip("climb", &Content::Get<AnimationClip>("run"));
    animator.Advance(0);
    EXPECT_NEAR(lifted("armRight"), 40, 0.1f);
    EXPECT_EQ(animator.Replaced().size(), 1u);
    animator.ReplaceClip("climb", nullptr);
    EXPECT_TRUE(animator.Replaced().empty());
}

TEST_F(AnimatorTest, AClipMaySwitchOnAnotherAnimator) {
    Read(R"(
AnimationClip {Id: nod, Body: figure, Length: 1, Poses: [{Time: 0, head: 30}]}
AnimationClip {Id: wake, Body: figure, Length: 1, Poses: [{Time: 0, arm: 50}], Tracks: [{Path: rider, Property: active, Value: [[0, 1]]}]}
AnimationController {Id: nodding, Layers: [{Name: Base, States: [{Name: Nodding, Clip: nod}]}]}
AnimationController {Id: waking, Layers: [{Name: Base, States: [{Name: Free}, {Name: Waking, Clip: wake}]}]}
)");
    auto add = [](const char* controller, Object* parent) -> Animator& {
        auto& animator = Clone(Content::Get<Object>("figure"), parent).Add<Animator>();
        animator.SetController(&Content::Get<AnimationController>(controller));
        return animator;
    };
    Animator& animator = add("waking", nullptr);
    Animator& rider = add("nodding", &animator.GetObject());
    // The track in wake finds its target by the path rider, so the name must be set before Waking
    // plays.
    rider.GetObject().SetName("rider");
    rider.SetActive(false);
    animator.Play("Waking");
    EXPECT_TRUE(rider.IsActiveInTree());
    EXPECT_EQ(animator.GetObject().FindChild("head")->LocalRotation(), Quaternion()); // each has its own pose
    EXPECT_NE(rider.GetObject().FindChild("head")->LocalRotation(), Quaternion());
}

TEST_F(AnimatorTest, SomeKeepTheirStateWhileTheyAreOff) {
    for (bool keeps : {false, true}) {
        Animator& animator = Add("person");
        animator.KeepsStateWhenOff = keeps;
        animator.Play("Running");
        animator.SetActive(false);
        // Parameters can be set while the animator is off, but the value lasts only if the state
        // is kept; otherwise switching on starts again with the first state and Speed 0. A trigger
        // is dropped in both cases.
        animator.SetFloat(Of("Speed"), 1);
        animator.SetTrigger(Of("Climb"));
        EXPECT_FALSE(animator.Bool(Of("Climb"))); // dropped
        animator.SetActive(true);
        App::RunFrame();
        EXPECT_EQ(animator.IsInState(0, "Running"), keeps);
        EXPECT_EQ(animator.Float(Of("Speed")), keeps ? 1 : 0);
        animator.Rebind();
        EXPECT_TRUE(animator.IsInState(0, "Still"));
    }
}

TEST_F(AnimatorTest, EachRunsOnItsClock) {
    Animator &scaled = Add("person"), &real = Add("person"), &stepped = Add("person");
    real.RunsOn = AnimationClock::Unscaled;
    stepped.RunsOn = AnimationClock::PhysicsStep;
    Clock::SetScale(0);
    App::RunFrame();
    for (Animator* animator : {&scaled, &real, &stepped}) {
        animator->SetFloat(Of("Speed"), 1);
        animator->Play("Running");
    }
    // 0.3 s pass the step at 0.1 but not the one at 0.4. At scale 0 only the unscaled animator
    // gets there; the others stand still and hear the same step once the scale is 1.
    Run(0.3f);
    EXPECT_THAT(Heard(scaled), IsEmpty());
    EXPECT_THAT(Heard(stepped), IsEmpty());
    EXPECT_THAT(Heard(real), ElementsAre("step left"));
    Clock::SetScale(1);
    Run(0.3f);
    EXPECT_THAT(Heard(scaled), ElementsAre("step left"));
    EXPECT_THAT(Heard(stepped), ElementsAre("step left"));
}

TEST_F(AnimatorTest, EventsMayEndTheirAnimator) {
    Animator& animator = Add("person");
    Ref<Animator> kept = animator;
    animator.UsesRootMotion = true;
    // The handler destroys the object whose animator is just raising the event, so Advance must
    // cope with its own end. The Ref turns false once the animator is gone.
    animator.RootMoved.Subscribe(animator, [&] { animator.GetObject().Destroy(); });
    animator.Play("Climbing");
    Run(0.1f);
    EXPECT_FALSE(kept);
}
