/*
 * Compares the tracker's building with the one remembered from the last change and restarts the
 * camera follow only when they differ. Walking straight from one building into another also
 * restarts it, with the new rotation.
 */
#include "cameras/buildings/BuildingCameraController.h"

#include "cameras/rig/CameraMover.h"

namespace Vantor {

void BuildingCameraController::Update() {
    Building* entered = _enteredBuildingTracker.EnteredBuilding();
    if (entered == _trackedBuilding.Get()) return;
    _trackedBuilding = entered;
    auto& camera = Services::Get<CameraMover>();
    if (entered)
        camera.StartFixedRotationTargetFollow(_followed, entered->GetObject().Rotation() * AngleAxis(180, WorldUp));
    else
        camera.StartSelfControlledTargetFollow();
}

} // namespace Vantor
