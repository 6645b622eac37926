/*
 * Plays small camera tours through CameraPresentationService and checks that the player gets
 * control back, whether the tour runs out or is stopped. The fixture reads the templates, makes
 * copies and hands the active scene to the service, on which the tests start routines. Progress is
 * seen from outside: where the main camera stands, whether the player can walk, what ForceIntro
 * says and how many errors there are.
 */
#include "cameras/rig/CameraMover.h"
#include "cameras/scripted/CameraPresentationService.h"

#include "support/PlayerStage.h"

namespace Vantor {

namespace {

const auto MissesItsEffect = testing::ElementsAre(testing::HasSubstr("PlayParticlesPresentationCommand.ParticleSystem"));

struct PresentationTest : PlayerStage {
    void SetUp() override {
        PlayerStage::SetUp();
        Mover().ForceIntro = false;
        Problems problems = Content::Read("templates/presentation.txt", R"(
            {name: tour, CameraPresentationObject: {id: tour,
                startCommands: [PlayParticlesPresentationCommand {}, ShowBlackStripesCommand true],
                cameraPresentationData: [{Point: first, FlyDuration: 1, Commands: [DelayPresentationCommand 60]}, {Point: second, FlyDuration: 1, FollowPoint: true}],
                finalCommands: [ShowBlackStripesCommand false]},
            children: [{name: first, at: [0, 9, 0], turn: [40, 90, 0]}, {name: second, at: [5, 9, 0], turn: [40, 0, 0]}]}
            {name: nothing, CameraPresentationObject: nothing})");
        EXPECT_THAT(problems.Texts(), MissesItsEffect); // so the command fails
        Tour = Clone(Content::Get<Object>("tour"));
        Clone(Content::Get<Object>("nothing"));
        // Comes after both copies are made, so that they exist when the service gets the scene.
        Presentations().AddScene(Scenes::Active());
    }

    static CameraMover& Mover() { return Services::Get<CameraMover>(); }

    static CameraPresentationService& Presentations() { return Services::Get<CameraPresentationService>(); }

    static bool IsAt(const Object& place) {
        return Distance(Services::Get<MainCameraService>().CameraTransform().Position(), place.Position()) < 0.01f;
    }

    // Moves the player as it measures: a short stretch without input, then 0.2 of input, which
    // must carry him more than 0.2 away.
    bool CanWalk() {
        Vector3 place = Place();
        Hold({}, 0.05f);
        Hold({0, 1}, 0.2f);
        return Distance(place, Place()) > 0.2f;
    }

    Ref<Object> Tour;
};

} // namespace

TEST_F(PresentationTest, GoesFromPointToPointAndGivesAllBack) {
    RoutineHandle playing = Presentations().StartRoutine(Presentations().PlayPresentationRoutine("tour"));
    EXPECT_FALSE(CanWalk());
    ASSERT_TRUE(RunUntil([&] { return IsAt(*Tour->FindChild("first")); }, 5));
    // Allows 1, as much as the FlyDuration of second, so the camera must not linger at first.
    ASSERT_TRUE(RunUntil([&] { return IsAt(*Tour->FindChild("second")); }, 1));
    // Second has FollowPoint, so the camera must go along when the point moves after its arrival.
    Tour->FindChild("second")->SetPosition({6, 9, 0});
    Run(0.1f);
    EXPECT_TRUE(IsAt(*Tour->FindChild("second")));
    ASSERT_TRUE(RunUntil([&] { return !playing.IsRunning(); }, 5));
    // The command without its effect gives an error but must not fail the whole routine.
    EXPECT_FALSE(playing.HasFailed());
    Run(1); // the black screen fades
    EXPECT_TRUE(CanWalk());
    EXPECT_FALSE(Mover().ForceIntro);
    EXPECT_EQ(Errors.size(), 1) << "the effect that is missing";
}

TEST_F(PresentationTest, StoppedInTheMiddleItGivesAllBack) {
    RoutineHandle playing = Presentations().StartRoutine(Presentations().PlayPresentationRoutine("tour"));
    Run(1.5f);
    EXPECT_FALSE(CanWalk());
    EXPECT_TRUE(Mover().ForceIntro);
    playing.Stop();
    EXPECT_TRUE(CanWalk());
    EXPECT_FALSE(Mover().ForceIntro);
    // An unknown id throws from the call itself, while a presentation without data gives a routine
    // that has failed as soon as it is started.
    EXPECT_THROW(static_cast<void>(Presentations().PlayPresentationRoutine("nowhere")), KeyNotFound);
    EXPECT_TRUE(Presentations().StartRoutine(Presentations().PlayPresentationRoutine("nothing")).HasFailed());
}

TEST_F(PresentationTest, ItsWaypointCommandsRunWhileItsPartSleeps) {
    Problems problems = Content::Read("templates/asleep.txt", R"({name: asleep, CameraPresentationObject: {id: asleep,
        cameraPresentationData: [{Point: ., FlyDuration: 1, Commands: [PlayParticlesPresentationCommand {}]}]}})");
    EXPECT_THAT(problems.Texts(), MissesItsEffect);
    auto& presentation = Clone(Content::Get<CameraPresentationObject>("asleep"));
    presentation.SetActive(false);
    // The routine runs on the service, since the presentation itself is switched off.
    Presentations().StartRoutine(presentation.PlayRoutine());
    Run(3);
    EXPECT_EQ(Errors.size(), 1) << "the command has run, and misses its effect";
}

} // namespace Vantor
