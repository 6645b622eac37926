/*
 * Reacts to a change of the tracked building once, then adjusts the walls in every frame spent
 * inside, since the camera can turn without the building changing.
 */
#include "cameras/buildings/BuildingVisibilityUpdater.h"

#include "cameras/weather/CameraFxService.h"
#include "world/rendering/MainCameraService.h"

namespace Vantor {

void BuildingVisibilityUpdater::Update() {
    Building* entered = _enteredBuildingTracker.EnteredBuilding();
    if (entered != _buildingUncovered.Get()) {
        auto& effects = Services::Get<CameraFxService>(); // it does not rain in houses
        // The old building is covered before the new one is uncovered. Going directly from house
        // to house runs both branches, so the effects end up stopped.
        if (_buildingUncovered) {
            _buildingUncovered->Visibility().SetUncovered(false);
            effects.StartAllFx();
        }
        if (entered) {
            entered->Visibility().SetUncovered(true);
            effects.StopAllFx();
        }
        _buildingUncovered = entered;
    }
    if (!entered) return;
    Quaternion look = Services::Get<MainCameraService>().CameraTransform().Rotation();
    entered->Visibility().UpdateWallGroupsVisibilityByAngle(ToEuler(look).y);
}

} // namespace Vantor
