/*
 * Flies the camera to anchors, poses or positions through the CameraMover, and back to the player
 * or the car. An ordinary look waits until the player is alive, then keeps two Undo handles: one
 * for the player's lost control, one for the streaming request at the looked-at place.
 * FlyBackRoutine releases both after the flight and clears the flying flag, so a look stays in
 * force until a return has run to its end.
 */
#include "cameras/scripted/CameraAnchorService.h"

#include "cameras/rig/CameraMover.h"
#include "core/services/Services.h"
#include "player/hub/PlayerService.h"
#include "transport/seats/CharacterTransportService.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"
#include "units/character/Player.h"
#include "units/model/CharacterUnitService.h"
#include "world/sound/SoundService.h"
#include "world/streaming/LevelStreamingService.h"
#include "world/streaming/SceneRootsProvider.h"

namespace Vantor {

static constexpr float FlightTime = 0.8f, QuickFlightTime = 0.1f; // seconds

static CameraMover& Mover() { return Services::Get<CameraMover>(); }

void CameraAnchorService::AddScene(Scene scene) {
    for (CameraAnchor* anchor : FindAllPlaced<CameraAnchor>(scene)) _anchorsById.Add(anchor->Id(), anchor);
}

Pose CameraAnchorService::GetAnchorPlacement(std::string_view id) const { return _anchorsById.Get(id)->GetObject().GetPose(); }

bool CameraAnchorService::CanStartMagnifierLook() const {
    return !Services::Get<CharacterUnitService>().IsDead(Services::Get<PlayerService>().Player());
}

// Looks

static Routine UntilAlive() {
    auto& service = Services::Get<CameraAnchorService>();
    if (!service.CanStartMagnifierLook()) co_await Until([&service] { return service.CanStartMagnifierLook(); });
}

// The point of the ground in the middle of the picture.
static Vector3 FindLookedAt(Pose camera) {
    constexpr float flattest = 0.2f; // a look along the ground ends nowhere
    Vector3 ahead = camera.Rotation * Vector3(0, 0, 1);
    // From height 10 with ahead.y = -0.5 the result lies 20 units along the look, at height 0.
    // Looks flatter than about 11.5 degrees below the horizon give the camera's own position
    // instead.
    return ahead.y > -flattest ? camera.Position : camera.Position - ahead * (camera.Position.y / ahead.y);
}

Routine CameraAnchorService::LookGranularRoutine(Pose pose) {
    co_await UntilAlive();
    _shownParts = Services::Get<LevelStreamingService>().AddWorldPointRequest(FindLookedAt(pose)); // it may be far from the player
    _heldPlayer = Services::Get<PlayerService>().Disable(); // in a car, which takes no input during the look, the player stays seated
    Services::Get<SoundService>().PlayCameraFlight();
    co_await Mover().LookGranularRoutine(pose, FlightTime, Ease::InOutQuad);
}

// Not a coroutine itself: the id is resolved during the call, so the text behind the view need not
// live until the routine runs. An unknown id gives an empty routine.
Routine CameraAnchorService::LookGranularRoutine(std::string_view id) {
    return _anchorsById.Contains(id) ? LookAtRoutine(GetAnchorPlacement(id)) : Routine();
}

Routine CameraAnchorService::LookAtRoutine(Pose pose) {
    // Set before the wait for a living player, so CameraFlying is already true while the flight is
    // still pending.
    _cameraFlying = true;
    co_await LookGranularRoutine(pose);
}

Routine CameraAnchorService::LookAtRoutine(Vector3 position) {
    co_await LookAtRoutine(Mover().CalculateGranularTargetLookPlacement(position));
}

// Unlike the ordinary look, this one does not wait for a living player, requests no streaming and
// plays no sound.
Routine CameraAnchorService::LookAtRoutineQuickly(Pose cameraEnd) {
    _cameraFlying = true;
    _heldPlayer = Services::Get<PlayerService>().Disable();
    co_await Mover().LookGranularRoutine(cameraEnd, QuickFlightTime, Ease::InOutQuad);
}

// The strings are taken by value because the coroutine reads the tag again after its waits, when
// the caller's own may be gone.
Routine CameraAnchorService::MagnifierLookRoutine(std::string id, std::string overheadTag) {
    co_await LookGranularRoutine(GetAnchorPlacement(id));
    co_await ReturnFromMagnifierLookRoutine(overheadTag);
}

Routine CameraAnchorService::MagnifierLookRoutine(Vector3 position, std::string overheadTag) {
    co_await LookGranularRoutine(Mover().CalculateGranularTargetLookPlacement(position));
    co_await ReturnFromMagnifierLookRoutine(overheadTag);
}

// Returns

Routine CameraAnchorService::ReturnFromMagnifierLookRoutine(std::string overheadTag) {
    {
        auto& overheads = UISystem::Get<UIOverheadSystem>();
        // Declared in the inner block so that the widgets are hidden again before the flight back
        // starts.
        Undo hides;
        if (!overheadTag.empty()) {
            overheads.SetShowingCameraIntroOverheadTag(overheadTag, true);
            hides = Undo([&overheads, overheadTag] { overheads.SetShowingCameraIntroOverheadTag(overheadTag, false); });
        }
        co_await Seconds(MagnifierLookDuration);
    }
    co_await ReturnRoutine();
}

void CameraAnchorService::ForceInstantCombat() { Mover().ForceInstantCombat(); }

// A return is the service's own routine: stopped with its caller, it would leave the player without control.
Routine CameraAnchorService::ReturnRoutine() {
    co_await StartRoutine([this]() -> Routine {
        co_await UntilAlive();
        co_await FlyBackRoutine(FlightTime);
    });
}

Routine CameraAnchorService::ReturnQuicklyRoutine() { co_await StartRoutine(FlyBackRoutine(QuickFlightTime)); }

// Whether to return to the car or to the player is decided when the flight back begins, not when
// the look did.
Routine CameraAnchorService::FlyBackRoutine(float seconds) {
    if (IsPlayerInCar())
        co_await Mover().ReturnFromGranularToCarRoutine(seconds, Ease::InOutQuad);
    else
        co_await Mover().ReturnFromGranularToPlayerRoutine(seconds, Ease::InOutQuad);
    // Released only after the flight, so that the player gets control back once the camera has
    // arrived.
    _heldPlayer.Now();
    _shownParts.Now();
    _cameraFlying = false;
}

} // namespace Vantor
