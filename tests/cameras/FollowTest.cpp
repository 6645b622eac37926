/*
 * Checks the camera from its arithmetic up to its behaviour in the running game: following the
 * player, fights, fixed places, scripted looks, anchors and shakes. Most tests give the mover an
 * order, let time pass and compare the camera's pose with one noted before. A look takes the
 * camera and the player's control away until a return has finished, and several tests make sure
 * that this happens even if the routine that asked for it is stopped.
 */
#include "cameras/rig/CameraMover.h"
#include "cameras/scripted/CameraAnchorService.h"
#include "core/geometry/VectorExtensions.h"

#include "support/PlayerStage.h"

namespace Vantor {

namespace {

constexpr float Frame = 1 / 60.0f;

struct FollowTest : PlayerStage {
    void SetUp() override {
        PlayerStage::SetUp();
        Mover().ForceIntro = false;
    }

    static CameraMover& Mover() { return Services::Get<CameraMover>(); }

    static Object& Eye() { return Services::Get<MainCameraService>().CameraTransform(); }

    static float YawOfEye() { return ToEuler(Eye().Rotation()).y; }

    static float FromMe() { return Distance(Eye().Position(), Me().Position()); }

    // Viewport coordinates run from 0 to 1, with 0.5 as the middle of the picture.
    static Vector2 OnScreen() {
        Vector3 place = Services::Get<MainCameraService>().GameplayCamera().WorldToViewportPoint(Me().Position());
        return {place.x, place.y};
    }
};

void ExpectSame(const Pose& a, const Pose& b) {
    EXPECT_LT(Distance(a.Position, b.Position), 0.02f);
    EXPECT_LT(Angle(a.Rotation, b.Rotation), 0.1f);
}

} // namespace

TEST(CameraDataTest, StandsBehindAndAboveWhatItLooksAt) {
    CameraData data{{1, 2, 3}, {0, 5}, 10, 30};
    // At distance 10 and 30 degrees the camera is 10 * sin 30 = 5 above the centre and 10 * cos 30
    // = 8.6603 behind it. The forward vector has length 5, which must not affect the distance.
    EXPECT_LT(Distance(data.GetPosition(), Vector3(1, 7, 3 - 8.6603f)), 0.001f);
    EXPECT_LT(Angle(data.GetRotation() * Vector3(0, 0, 1), data.Center - data.GetPosition()), 0.1f);
    data.HorizontalAngle = 90;
    // At 90 degrees nothing is left of the distance behind, and the camera stands straight above,
    // at 2 + 10 = 12.
    EXPECT_LT(Distance(data.GetPosition(), Vector3(1, 12, 3)), 0.001f);
}

TEST(CameraDataTest, ABlendTurnsTheShorterWay) {
    auto heading = [](float from, float to, float value) {
        CameraData a{.Forward = Rotate({1, 0}, from)}, b{.Forward = Rotate({1, 0}, to)};
        return Heading(ToXZ(CameraData::Lerp(a, b, value).Forward, 0));
    };
    // Halfway from 350 to 10 is 0; blending the plain numbers would give 180 and swing the camera
    // right round.
    EXPECT_NEAR(heading(350, 10, 0.5f), 0, 0.01f);
    EXPECT_NEAR(heading(0, 90, 0.5f), 45, 0.01f);
    // A value above 1 is clamped, so the blend does not run past its end.
    EXPECT_NEAR(heading(0, 90, 1.5f), 90, 0.01f);
}

// The player stays near the middle of the picture, and the camera never jumps.
TEST_F(FollowTest, ThePlayerIsAlwaysInSight) {
    Put({-5, 0, -10});
    Run(4); // it flies in from afar
    EXPECT_NEAR(FromMe(), 10.4f, 0.2f); // it looks at a point above the player
    for (Vector2 stick : {Vector2(0, 1), {0.7f, 0.7f}, {1, 0}, {0, 0}, {0, -1}, {-1, 0}, {1, 0}}) {
        // Steps one frame at a time so that a jump within a single frame is caught, also when the
        // stick is reversed.
        for (int frame = 0; frame < 40; ++frame) {
            Pose before = Eye().GetPose();
            Hold(stick, Frame);
            EXPECT_LT(Distance(before.Position, Eye().Position()), 0.4f);
            EXPECT_LT(Angle(before.Rotation, Eye().Rotation()), 4);
            EXPECT_NEAR(OnScreen().x, 0.5f, 0.1f);
            // The player appears below the middle because the camera looks at a point above him.
            EXPECT_NEAR(OnScreen().y, 0.4f, 0.05f);
        }
    }
}

TEST_F(FollowTest, TheCameraTurnsAfterThePlayer) {
    Mover().ForcePlayerCameraOrientation({Me().Position(), FromEuler({0, 90, 0})});
    Run(Frame);
    EXPECT_NEAR(YawOfEye(), 90, 1);
    // The stick is relative to the picture: with the camera looking east, right means south, and
    // the camera then turns after him.
    Hold({1, 0}, 2); // to the south
    EXPECT_GT(YawOfEye(), 110);
}

TEST_F(FollowTest, AFightIsSeenFromOneSide) {
    Run(4);
    Mover().SetIsAlwaysCombat(true);
    Run(1);
    EXPECT_NEAR(YawOfEye(), 0, 1);
    // The same sideways walk that turned the camera in the test before must leave it alone during
    // a fight.
    Hold({1, 0}, 1);
    EXPECT_NEAR(YawOfEye(), 0, 1);
    EXPECT_GT(FromMe(), 11);
    Mover().SetIsAlwaysCombat(false);
    Run(2);
    EXPECT_LT(FromMe(), 10.6f);
}

TEST_F(FollowTest, HousesAndFixedPlacesTakeTheCameraAndGiveItBack) {
    Mover().StartFixedRotationTargetFollow(Me().GetObject(), FromEuler({0, 180, 0}));
    Run(1.1f);
    EXPECT_NEAR(YawOfEye(), 180, 0.1f);
    Pose place{{0, 10, 0}, FromEuler({30, 90, 0})};
    Mover().StartFixedPlacement(place, 0.5f);
    Run(0.6f);
    ExpectSame(Eye().GetPose(), place);
    // A level gaze never meets the ground. The order is refused as a whole, so the camera stays at
    // the earlier place.
    EXPECT_THROW(Mover().StartFixedPlacement({{0, 10, 0}, {}}, 1), ArgumentError) << "it sees no ground";
    Run(Frame);
    ExpectSame(Eye().GetPose(), place);
    Mover().StartSelfControlledTargetFollow();
    Run(3);
    EXPECT_NEAR(FromMe(), 10.4f, 0.3f);
}

TEST_F(FollowTest, LooksReturnToWhereTheFirstBegan) {
    Run(4);
    Pose before = Eye().GetPose(), there{{5, 9, 5}, FromEuler({40, 20, 0})}, further{{-5, 9, 5}, FromEuler({40, 90, 0})};
    Mover().StartRoutine(Mover().LookGranularRoutine(there, 0.5f, Ease::InOutQuad));
    Run(0.3f);
    EXPECT_FALSE(Mover().IsCameraIntroFinished());
    Units().TakeDamage({nullptr, Me(), 10});
    EXPECT_EQ(Units().GetHealth(Me()), Units().GetMaxHealth(Me())) << "he can't see himself";
    Run(0.3f);
    ExpectSame(Eye().GetPose(), there);
    // A second look starts without a return in between. The pose to return to must remain the one
    // from before the first look, not "there".
    Mover().LookGranularInstant(further);
    Hold({0, 1}, 0.3f);
    ExpectSame(Eye().GetPose(), further);
    EXPECT_LT(Speed(), 0.1f);

    // Releases the stick first; otherwise the player would walk off when control comes back and
    // the camera would not end at its old pose.
    Hold({}, Frame);
    Mover().StartRoutine(Mover().ReturnFromGranularRoutine(0.5f, Ease::InOutQuad));
    Run(0.4f);
    // The look counts as finished only when the return has arrived, not when it begins.
    EXPECT_FALSE(Mover().IsCameraIntroFinished());
    Run(0.2f);
    EXPECT_TRUE(Mover().IsCameraIntroFinished());
    ExpectSame(Eye().GetPose(), before);
    Units().TakeDamage({nullptr, Me(), 10});
    EXPECT_LT(Units().GetHealth(Me()), Units().GetMaxHealth(Me()));
}

TEST_F(FollowTest, AnOrbitKeepsItsDistance) {
    Vector3 middle{0, 0, 5};
    // The camera is 5 above and 5 short of the middle, a distance of the square root of 50, and
    // its pitch of 45 degrees points straight at it.
    Mover().LookGranularInstant({{0, 5, 0}, FromEuler({45, 0, 0})});
    Mover().StartRoutine(Mover().RotateAbout(middle, 90, 0.5f, Ease::OutSine));
    Run(0.6f);
    EXPECT_NEAR(YawOfEye(), 90, 0.1f);
    EXPECT_NEAR(Distance(Eye().Position(), middle), std::sqrt(50.0f), 0.01f);
    Mover().ReturnFromGranularInstant();
    EXPECT_TRUE(Mover().IsCameraIntroFinished());
}

TEST_F(FollowTest, AnAnchorIsShownAndControlGivenBack) {
    auto& anchors = Services::Get<CameraAnchorService>();
    Content::Read("templates/anchor.txt", "{name: anchor, at: [3, 8, 0], turn: [40, 0, 0], CameraAnchor: cam_square}");
    Clone(Content::Get<Object>("anchor"));
    anchors.AddScene(Scenes::Active());
    // An unknown anchor is passed over: the routine ends without taking the camera or the player's
    // control.
    anchors.StartRoutine(anchors.LookGranularRoutine("nowhere"));
    EXPECT_FALSE(anchors.CameraFlying());
    anchors.StartRoutine(anchors.LookGranularRoutine("cam_square"));
    EXPECT_TRUE(anchors.CameraFlying());
    Run(0.9f);
    ExpectSame(Eye().GetPose(), anchors.GetAnchorPlacement("cam_square"));
    Vector3 place = Place();
    Hold({0, 1}, 0.2f);
    EXPECT_LT(Distance(place, Place()), 0.01f);
    RoutineHandle caller = anchors.StartRoutine(anchors.ReturnRoutine());
    Run(0.3f);
    caller.Stop(); // control comes back all the same
    Run(0.6f);
    EXPECT_FALSE(anchors.CameraFlying());
    Hold({0, 1}, 0.2f);
    EXPECT_GT(Distance(place, Place()), 0.2f);
}

TEST_F(FollowTest, AShakeEndsWhereItBegan) {
    Run(4);
    Pose before = Eye().GetPose();
    Mover().ShakeCamera(CameraShakeParameters::Type::BanditDeath);
    Run(0.1f);
    EXPECT_GT(Angle(before.Rotation, Eye().Rotation()), 0.01f);
    // The second shake starts while the first still moves the camera. If it took that shaken pose
    // as its resting place, the camera would end up displaced.
    Mover().ShakeCamera(CameraShakeParameters::Type::Kill);
    Run(0.6f);
    ExpectSame(Eye().GetPose(), before);
    Mover().SetShakesEnabled(false);
    Mover().ShakeCamera(CameraShakeParameters::Type::Kill);
    Run(0.1f);
    ExpectSame(Eye().GetPose(), before);
}

TEST_F(FollowTest, AFinishedLookReturnsAlsoWhenItsCallerIsStopped) {
    Mover().LookGranularInstant({{5, 9, 5}, FromEuler({40, 20, 0})});
    RoutineHandle caller = Mover().StartRoutine(Mover().FinishGranularLookRoutine());
    Run(0.2f);
    // Stopping the caller must not strand the camera: the return is still under way here and
    // completes without it.
    caller.Stop();
    EXPECT_FALSE(Mover().IsCameraIntroFinished());
    Run(2);
    EXPECT_TRUE(Mover().IsCameraIntroFinished());

    Mover().LookGranularInstant({{5, 9, 5}, FromEuler({40, 20, 0})});
    caller = Mover().StartRoutine(Mover().ReturnFromGranularRoutine(0.5f, Ease::InOutQuad));
    Run(0.2f);
    caller.Stop();
    Run(0.5f);
    EXPECT_TRUE(Mover().IsCameraIntroFinished());
    Units().TakeDamage({nullptr, Me(), 10});
    EXPECT_LT(Units().GetHealth(Me()), Units().GetMaxHealth(Me())) << "nothing protects the player any longer";
}

TEST_F(FollowTest, ALookThatBeginsDuringAReturnIsNotEndedByIt) {
    Pose there{{5, 9, 5}, FromEuler({40, 20, 0})};
    Mover().LookGranularInstant({{-5, 9, 5}, there.Rotation});
    Mover().StartRoutine(Mover().ReturnFromGranularRoutine(0.5f, Ease::InOutQuad));
    Run(0.2f);
    // The new look begins 0.2 seconds into a return of 0.5. When the older return would have
    // ended, it must not release the camera that the new look now holds.
    Mover().StartRoutine(Mover().LookGranularRoutine(there, 1, Ease::InOutQuad));
    Run(1.1f);
    EXPECT_FALSE(Mover().IsCameraIntroFinished());
    ExpectSame(Eye().GetPose(), there);
}

} // namespace Vantor
