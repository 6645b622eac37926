/*
 * Carries a district into a new lock state and shows the change on the way. A request first marks
 * its district as running, then takes one of two paths: a capture sets the state and waits for the
 * respect refresh, while an opening sets the state between a camera flight out and one back. The
 * mark lasts as long as the routine, so two changes of one district cannot overlap, while
 * different districts do not block each other.
 */
#include "economy/progression/DistrictUnlockService.h"

#include "cameras/rig/CameraMover.h"
#include "core/services/Services.h"
#include "economy/progression/RespectService.h"
#include "world/sound/SoundService.h"

namespace Vantor {

// If the district's part is not loaded, the state changes without a camera flight.
Routine DistrictUnlockService::ChangeStateRoutine(DistrictState state) {
    if (state.DistrictLockState == DistrictLockState::Locked) co_return;
    // Held until the coroutine ends, so the mark also goes when an awaited step throws.
    Undo running = MarkRunning(state.DistrictId);
    DistrictView* view = _districtService->GetDistrictById(state.DistrictId);
    if (state.DistrictLockState == DistrictLockState::Captured)
        co_await ChangeToCapturedStateRoutine(state.DistrictId);
    else if (view)
        co_await ChangeToAvailableStateRoutine(*view);
    else
        _districtService->SetState(state.DistrictId, DistrictLockState::Available);
}

Undo DistrictUnlockService::MarkRunning(const std::string& districtId) {
    if (!_running.Add(districtId)) throw OutOfRange("view: " + districtId + " is changing hands already");
    // The id is captured as a copy, because the caller's string may be gone when the undo runs.
    return Undo([this, districtId] { _running.Remove(districtId); });
}

Routine DistrictUnlockService::ChangeToAvailableStateRoutine(Ref<DistrictView> view) {
    constexpr float flightTime = 0.375f; // seconds
    std::optional<Pose> look = view->UnlockCamera();
    auto& camera = Services::Get<CameraMover>();
    if (look) {
        camera.IncreaseClipPlane();
        Services::Get<SoundService>().PlayCameraFlight();
        co_await camera.LookGranularRoutine(*look, flightTime, Ease::InOutSine);
    }
    // Comes after the first flight, so the camera is already looking at the place when the state
    // changes.
    _districtService->SetState(view->DistrictId(), DistrictLockState::Available);
    if (look) {
        Services::Get<SoundService>().PlayCameraFlight();
        co_await camera.FinishGranularLookRoutine();
        camera.DecreaseClipPlane();
    }
}

Routine DistrictUnlockService::ChangeToCapturedStateRoutine(std::string districtId) {
    _districtService->SetState(districtId, DistrictLockState::Captured);
    co_await Services::Get<RespectService>().RefreshRespectRoutine();
}

} // namespace Vantor
