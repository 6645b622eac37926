/*
 * Puts the player at chosen spots, holds the stick, lets frames pass and checks which movement
 * state the service then reports. The stick keeps its value after Hold returns, so a later Run
 * goes on moving the player until another Hold releases it. Stick x drives along world x and stick
 * y along world z. States that switch off the collider or enable the agent have to restore both
 * when they end, and several tests check this along with the position.
 */
#include "app/life/PlayerLifeLoop.h"
#include "platform/animation/Animator.h"
#include "platform/navigation/NavAgent.h"
#include "player/farming/PlayerHauler.h"
#include "player/movement/AutoRunState.h"
#include "player/movement/ClimbStates.h"
#include "player/movement/FallState.h"
#include "player/movement/RunState.h"
#include "player/movement/SwimState.h"

#include "support/PlayerStage.h"

using namespace Vantor;

namespace {

class MovementTest : public PlayerStage {
    // Sloping ground for the waterline test, which enters the water by running along -z from z =
    // -19.
    std::string MoreThings() const override {
        return "{name: beach, layer: Ground, at: [0, -1.72, -24], turn: [-20, 0, 0], Collider: {Box: [10, 0.5, 14]}}";
    }
};

TEST_F(MovementTest, RunsAtFullSpeedOrNotAtAll) {
    // The first entry spells out std::pair because the list's type is deduced from it; the braces
    // after it merely convert. A stick of 0.03 counts as released, while 0.3 already gives the
    // full 5.5, so no walking speed lies between.
    for (auto [stick, speed] : {std::pair(Vector2(0.03f, 0), 0.0f), {{0.3f, 0}, 5.5f}, {{0, -1}, 5.5f}, {{}, 0.0f}}) {
        Hold(stick, 0.3f);
        EXPECT_NEAR(Speed(), speed, 0.001f) << stick.x << ", " << stick.y;
    }
    // The last stick that moved the player was (0, -1), and the released stick of the final case
    // must not turn it.
    EXPECT_LT(Dot(Me().GetObject().Forward(), {0, 0, 1}), -0.99f); // faces the running direction
    Vector3 place = Place();
    Run(1);
    EXPECT_LT(Distance(Place(), place), 0.001f);
}

TEST_F(MovementTest, APushOverridesTheStickUntilItFades) {
    Hold({1, 0}, 0.3f);
    // The push goes along z and the stick along x, so the x velocity shows how much of the stick's
    // run is left.
    auto speedAfter = [](float push) {
        Service().SetAdditionalVelocity({0, 0, push});
        Run(0.04f);
        return Me().PhysicsBody()->Velocity().x;
    };
    // With the stick fully held, a push of 1 costs nothing, 3 leaves half of 5.5 and 6 leaves
    // nothing.
    EXPECT_NEAR(speedAfter(1), 5.5f, 0.01f);
    EXPECT_NEAR(speedAfter(3), 2.75f, 0.01f);
    EXPECT_NEAR(speedAfter(6), 0, 0.01f);
    // No call clears the push; passing time alone has to give the stick its full speed back.
    Run(1.5f);
    EXPECT_NEAR(Speed(), 5.5f, 0.1f);

    Service().EnableCarryState();
    EXPECT_NEAR(speedAfter(6), 3, 0.01f); // a carrying player is not pushed
    Service().DisableCarryState();
}

TEST_F(MovementTest, FallsOnlyFromWhatIsNoStep) {
    // Both runs are put at height 1 and end at 0, so the total height does not decide whether the
    // player falls, only the way down does.
    for (auto [z, falls] : {std::pair(0.0f, false), {10.0f, true}}) {
        Put({-10, 1, z});
        bool hasFallen = false;
        Hold({1, 0}, 0);
        // The state is sampled after each frame because a fall is over before the loop ends, and
        // both cases finish in RunState.
        for (int i = 0; i < 60; ++i) {
            App::RunFrame();
            hasFallen |= Service().IsInMovementState<FallState>();
        }
        EXPECT_EQ(hasFallen, falls) << z;
        EXPECT_TRUE(Service().IsInMovementState<RunState>());
        EXPECT_NEAR(Place().y, 0, 0.001f);
        Hold({}, 0.3f);
    }
}

TEST_F(MovementTest, DrownsWhenTheAirIsGone) {
    Run(3.1f); // the first breath
    Put({25, 1, 0});
    ASSERT_TRUE(RunUntilIn<SwimState>());
    EXPECT_FALSE(Me().GameplayCollider().IsEnabled());
    // The air lasts more than 19 seconds. RunUntil stops at the first loss, so 90 means a single
    // hit of 10, and the 70 found 2.1 seconds later means two more hits, about one a second.
    Run(19);
    EXPECT_EQ(Units().GetHealth(Me()), 100);
    ASSERT_TRUE(RunUntil([] { return Units().GetHealth(Me()) < 100; }, 3));
    EXPECT_EQ(Units().GetHealth(Me()), 90);
    Run(2.1f);
    EXPECT_EQ(Units().GetHealth(Me()), 70);
    Hold({-1, 0}, 3); // ashore
    EXPECT_TRUE(Service().IsInMovementState<RunState>());
    EXPECT_TRUE(Me().GameplayCollider().IsEnabled());
    EXPECT_NEAR(Place().y, 0, 0.001f);
}

TEST_F(MovementTest, SwimmingAndWadingDoNotAlternateAtTheWaterline) {
    Put({0, 0, -19});
    Hold({0, -1}, 0);
    ASSERT_TRUE(RunUntilIn<SwimState>());
    // Each stroke reverses the last one, so the player stays near the depth where swimming began.
    // If one depth both started and ended a swim, these strokes could flip the state back and
    // forth.
    for (int stroke = 0; stroke < 20; ++stroke) {
        Hold({0, stroke % 2 ? -1.0f : 1.0f}, 0.1f);
        EXPECT_TRUE(Service().IsInMovementState<SwimState>()) << stroke;
    }
    Hold({0, 1}, 0);
    ASSERT_TRUE(RunUntilIn<RunState>());
    // Sideways strokes keep the player at about the depth where it has just left the water, the
    // same check from the wading side.
    for (int stroke = 0; stroke < 20; ++stroke) {
        Hold({stroke % 2 ? -1.0f : 1.0f, 0}, 0.1f);
        EXPECT_TRUE(Service().IsInMovementState<RunState>()) << stroke;
    }
}

TEST_F(MovementTest, ClimbsOntoABox) {
    Put({0, 0, 4});
    Hold({0, 1}, 0);
    // The interface accepts whichever climb the box starts; the box's top then lies at about 1.05.
    ASSERT_TRUE(RunUntilIn<IClimbState>());
    EXPECT_FALSE(Me().GameplayCollider().IsEnabled());
    ASSERT_TRUE(RunUntilIn<RunState>());
    EXPECT_TRUE(Me().GameplayCollider().IsEnabled());
    EXPECT_NEAR(Place().y, 1.05f, 0.05f);
}

// Brushing along a wall sets the body spinning. Nothing collides with a vault, so one that curves can end behind that wall.
TEST_F(MovementTest, AVaultGoesStraightOverTheFenceEvenWhenTheBodySpins) {
    Clone(Content::Get<Object>("hedge"), Pose{{0, 0, -8}});
    Put({0, 0, -12});
    Hold({0, 1}, 0);
    // The loop is written out because the spin has to be set again before each frame. The 120
    // frames bound it if no vault starts.
    for (int frame = 0; frame < 120 && !Service().IsInMovementState<ClimbLowFenceState>(); ++frame) {
        Me().PhysicsBody()->SetSpin({0, 2, 0});
        App::RunFrame();
    }
    ASSERT_TRUE(Service().IsInMovementState<ClimbLowFenceState>());
    // The hedge stands at z = -8, so landing beyond -7.5 means it was crossed, and x must still be
    // what it was at take-off.
    float x = Place().x;
    ASSERT_TRUE(RunUntilIn<RunState>());
    EXPECT_GT(Place().z, -7.5f);
    EXPECT_NEAR(Place().x, x, 0.05f);
}

TEST_F(MovementTest, TheCornerOfABoxIsNotClimbed) {
    // Starts 0.9 to the side of where ClimbsOntoABox starts, so the run meets the box at its edge.
    Put({0.9f, 0, 4});
    Hold({0, 1}, 1);
    EXPECT_TRUE(Service().IsInMovementState<RunState>());
}

// However a climb ends, root motion is off afterwards and the collider is on.
TEST_F(MovementTest, EveryClimbEnds) {
    auto& animator = Me().Animator().GetObject().Get<Platform::Animator>();
    // Calling this also advances time by 0.1 seconds. Besides the state, it wants the body's
    // interpolation back at Blend.
    auto isFree = [&] {
        Run(0.1f); // past any delayed change
        return Service().IsInMovementState<RunState>() && !animator.UsesRootMotion && Me().GameplayCollider().IsEnabled() &&
               Me().PhysicsBody()->GetInterpolation() == Interpolation::Blend;
    };

    Put({10, 0, 3});
    Hold({0, 1}, 0);
    ASSERT_TRUE(RunUntilIn<ClimbLadderState>());
    Hold({0, -1}, 0); // off again at once
    ASSERT_TRUE(RunUntilIn<RunState>());
    EXPECT_TRUE(isFree());

    Hold({0, 1}, 0);
    ASSERT_TRUE(RunUntilIn<ClimbLadderState>());
    // Death interrupts the climb here, and the check waits until the revival is over.
    Units().TakeDamage({.Receiver = Me(), .Damage = 1000});
    Hold({}, 0.1f);
    ASSERT_TRUE(RunUntil([] { return !Services::Get<PlayerLifeLoop>().IsReviving(); }));
    EXPECT_TRUE(isFree());

    Put({0, 0, 4});
    Hold({0, 1}, 0);
    ASSERT_TRUE(RunUntilIn<ClimbLowBoxState>());
    animator.Play("Running"); // the clip's end event never comes
    Hold({}, 5);
    EXPECT_TRUE(isFree());

    Hold({0, 1}, 0);
    ASSERT_TRUE(RunUntilIn<ClimbLowBoxState>());
    Hold({}, 0.7f); // half way up
    // Being moved elsewhere must end the climb, and nothing left of it may carry the player away
    // from the new place.
    Put({5, 0, 0});
    EXPECT_TRUE(isFree());
    EXPECT_LT(Distance(Place(), {5, 0, 0}), 0.01f);
}

TEST_F(MovementTest, RunsByItselfUntilItIsThereOrThePlayerTakesOver) {
    std::string told;
    // The outcome is cleared before each start, so what is read later belongs to runs from then
    // on. A maxTime of 0 sets no limit: the first run uses it and may take up to 3 seconds.
    auto runTo = [&](Vector3 place, bool canBeStopped = true, float maxTime = 0) {
        told = "";
        AutoRunContext run{.TargetPosition = place, .OnSuccess = [&] { told = "there"; }, .OnFailure = [&] { told = "given up"; }};
        Service().ToAutoRunToTarget(run, canBeStopped, maxTime);
    };
    runTo({-6, 0, -6});
    Run(1);
    EXPECT_GT(Place().Length(), 4);
    Run(2);
    EXPECT_EQ(told, "there");
    EXPECT_LT(Distance(Place(), {-6, 0, -6}), 1.5f);

    // The stick is already held when the run starts and does not stop it at once: the run still
    // goes on after 0.45 seconds and has given up by 0.65.
    Hold({1, 0}, 0);
    runTo({-6, 0, 6});
    Run(0.45f);
    EXPECT_EQ(told, "");
    Run(0.2f);
    EXPECT_EQ(told, "given up");
    // The same held stick cannot stop this run. At 0.7 seconds it is past the point where the last
    // one gave up, and only the limit of 0.8 ends it.
    runTo({10, 0, -10}, false, 0.8f);
    Run(0.7f);
    EXPECT_EQ(told, "");
    Run(0.2f);
    EXPECT_EQ(told, "given up");
    Hold({}, 0.3f);
    runTo({10, 0, -10});
    EXPECT_EQ(told, "");
    // With no time limit set, this run still gives up within 0.1 seconds, and the agent must not
    // stay enabled.
    runTo({150, 0, -15});
    Run(0.1f);
    EXPECT_EQ(told, "given up");
    EXPECT_FALSE(Me().Agent()->IsEnabled());
}

TEST_F(MovementTest, WaitsAtTheDoorOfACar) {
    Object& door = Object::Create("door", {{-6, 0, -6}});
    bool isThere = false;
    AutoRunContext run{.RunTarget = door, .NearEnterDistance = 0.7f, .OnSuccess = [&] { isThere = true; }};
    Service().ToAutoRunToCar(run);
    ASSERT_TRUE(RunUntil([&] { return isThere; }, 5));
    // Reaching the door calls OnSuccess but does not leave the state; the player waits there until
    // something else ends it, here Disable.
    EXPECT_TRUE(Service().IsInMovementState<AutoRunToCarState>());
    Undo held = Service().Disable();
    EXPECT_TRUE(Service().IsInMovementState<RunState>());
    held.Now();

    bool hasFailed = false;
    run.OnFailure = [&] { hasFailed = true; };
    door.SetPosition({10, 0, 0});
    Service().ToAutoRunToCar(run);
    Run(0.2f);
    // The door vanishes in mid-run, which has to end the run as a failure instead of leaving the
    // player in it.
    door.Destroy();
    Run(0.1f);
    EXPECT_TRUE(hasFailed);
    EXPECT_TRUE(Service().IsInMovementState<RunState>());
}

TEST_F(MovementTest, ALoadThatArrivesOnTheWayDoesNotEndTheRunToACar) {
    Service().ToAutoRunToCar({.RunTarget = Object::Create("door", {{-6, 0, -6}}), .NearEnterDistance = 0.7f});
    // Taking a load would normally lead to carrying, but the car run keeps its state. The load
    // takes effect only after FromEnterToRun, when CarryState follows.
    Service().Hauler().TakeHaulingItem(ResourceType::Wheel, Object::Create("wheel"));
    Run(1);
    EXPECT_TRUE(Service().Hauler().IsHauling());
    EXPECT_TRUE(Service().IsInMovementState<AutoRunToCarState>());
    Service().FromEnterToRun();
    Run(0.1f);
    EXPECT_TRUE(Service().IsInMovementState<CarryState>());
}

TEST_F(MovementTest, ADisabledPlayerStandsStill) {
    Hold({1, 0}, 0.3f);
    Undo held = Service().Disable();
    Run(0.1f);
    Vector3 place = Place();
    { Undo another = Service().Disable(); }
    // The inner Disable has ended with its block, yet the outer one still holds: the player is
    // freed only when the last of them is undone.
    Run(0.5f);
    EXPECT_LT(Distance(Place(), place), 0.001f);
    EXPECT_FALSE(Me().IsEnabled());
    held.Now();
    // The stick was held all along, so the run resumes without new input.
    Run(0.3f);
    EXPECT_NEAR(Speed(), 5.5f, 0.001f);
}

} // namespace
