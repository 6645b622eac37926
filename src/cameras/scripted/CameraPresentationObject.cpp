/*
 * Plays a scripted camera flight between two black screens. The start commands run in the dark,
 * the camera then visits the waypoints in order, and the final commands run in the dark again. The
 * player, the car, the streamed place and the mover are each held by a local Undo, so that they
 * are given back however the routine ends.
 */
#include "cameras/scripted/CameraPresentationObject.h"

#include "cameras/rig/CameraMover.h"
#include "cameras/scripted/CameraPresentationService.h"
#include "core/services/Services.h"
#include "platform/time/Clock.h"
#include "platform/tweens/Tween.h"
#include "player/hub/PlayerService.h"
#include "transport/seats/CharacterTransportService.h"
#include "units/character/Player.h"
#include "vehicles/body/Car.h"
#include "world/levels/LoadingViewService.h"
#include "world/streaming/LevelStreamingService.h"

namespace Vantor {

// A failing command is only logged, so that the presentation still lifts its black screen.
Routine CameraPresentationObject::PlayCommands(const PresentationCommands* commands) {
    for (const auto& command : *commands) {
        try {
            co_await command->Execute();
        } catch (const std::exception& error) {
            LogError(error.what());
        }
    }
}

Routine CameraPresentationObject::PlayRoutine() {
    if (_cameraPresentationData.empty()) throw InvalidOperation(_id + " leads nowhere");
    auto& screen = Services::Get<LoadingViewService>();
    auto& mover = Services::Get<CameraMover>();
    auto& player = Services::Get<PlayerService>();
    Undo parts = Services::Get<LevelStreamingService>().AddWorldPointRequest(_cameraPresentationData.front().Point->Position());
    Ref<Car> car = Services::Get<CharacterTransportService>().TryGetTransport(player.Player());
    Undo heldPlayer = player.Disable();
    if (car) car->DisableBase(Car::DisableType::WithFullStop);
    // On foot the car is empty, and there is nothing to stop or to release.
    Undo heldCar([car] {
        if (car) car->EnableBase();
    });
    co_await screen.ShowBlackScreenRoutine();
    // Set only once the screen is black, so that the change of camera is not seen.
    mover.ForceIntro = true;
    Undo camera([&mover] {
        // If the routine ends in the middle of a flight, its tweens would go on moving the camera
        // base after the mover has it back.
        KillTweens(Services::Get<CameraSceneSetup>().NormalCameraBase());
        mover.ForceIntro = false;
    });
    co_await PlayCommands(&_startCommands);
    co_await screen.HideBlackScreenRoutine();

    for (const CameraPresentationData& waypoint : _cameraPresentationData) co_await FlyRoutine(&waypoint);

    co_await screen.ShowBlackScreenRoutine();
    co_await PlayCommands(&_finalCommands);
    // Has to happen before the screen clears, or the player would see the camera jump back.
    camera.Now();
    co_await screen.HideBlackScreenRoutine();
}

Routine CameraPresentationObject::FlyRoutine(const CameraPresentationData* waypoint) {
    Object& camera = Services::Get<CameraSceneSetup>().NormalCameraBase();
    // Started without waiting, so the commands run alongside the delay and the flight and may
    // outlast them.
    Services::Get<CameraPresentationService>().StartRoutine(PlayCommands(&waypoint->Commands)); // this object's part may be inactive
    if (waypoint->Delay > 0) co_await Seconds(waypoint->Delay);
    if (waypoint->FollowPoint) {
        for (float passed = 0; passed < waypoint->FlyDuration; co_await NextFrame()) {
            passed += Clock::Delta();
            // Copies the pose each frame, so the camera rides along with a point that moves.
            camera.SetPose(waypoint->Point->GetPose());
        }
        co_return;
    }
    Ease ease = waypoint->IsStraightFly ? Ease::Linear : Ease::InOutSine;
    MoveTo(camera, waypoint->Point->Position(), waypoint->FlyDuration).With(ease);
    // Both tweens last equally long, so waiting for the turn covers the move too.
    co_await TurnTo(camera, waypoint->Point->Rotation(), waypoint->FlyDuration).With(ease);
}

} // namespace Vantor
