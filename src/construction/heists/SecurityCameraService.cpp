/*
 * Maps each building to its cameras and keeps a controller for each camera that is switched on.
 * The building lists must be filled first, since switching a building on or off looks its cameras
 * up there and does nothing for an unknown one. Detection and movement then run over the active
 * controllers alone, and each move obeys the result of the latest DetectTarget.
 */
#include "construction/heists/SecurityCameraService.h"

namespace Vantor {

// Replaces the lists but leaves active cameras running. Those whose building drops out can then be
// switched off only by DeactivateAllSecurityCameras.
void SecurityCameraService::InitBuildingSecurityCameras(const OrderedSet<Ref<Building>>& buildings, BuildingObjectLayerType layerType) {
    _buildingCameras.clear();
    for (const Ref<Building>& building : buildings)
        _buildingCameras[building] = building->GetObject().Get<BuildingObjects>().GetCurrentSecurityCameras(layerType);
}

void SecurityCameraService::TryActivateSecurityCameras(const Building& building) {
    const auto* cameras = _buildingCameras.Find(building);
    if (!cameras) return;
    for (const auto& camera : *cameras) {
        camera->Show();
        // Comes before the controller is made, because its detector takes the circle's scale set
        // here as the resting size.
        camera->SetWatching(true);
        // A camera that is already active keeps its controller, and with it its progress and place
        // on the path.
        if (!_activeCameras.Contains(camera)) _activeCameras.Add(camera, SecurityCameraController(*camera, _config));
    }
}

// Drops the controllers, so a later activation starts again from the first point. The camera
// models stay shown.
void SecurityCameraService::DeactivateSecurityCameras(const Building& building) {
    const auto* cameras = _buildingCameras.Find(building);
    if (!cameras) return;
    for (const auto& camera : *cameras)
        if (_activeCameras.Remove(camera)) camera->SetWatching(false);
}

void SecurityCameraService::DeactivateAllSecurityCameras() {
    for (const auto& [camera, controller] : _activeCameras) camera->SetWatching(false);
    _activeCameras.clear();
}

void SecurityCameraService::DetectTarget(const Object& target) {
    for (auto& [camera, controller] : _activeCameras) controller.UpdateDetection(target);
}

void SecurityCameraService::MoveCameras(float deltaTime) {
    for (auto& [camera, controller] : _activeCameras) controller.TryMoveCamera(deltaTime);
}

SecurityCameraView* SecurityCameraService::TryGetCameraWithTarget() const {
    for (const auto& [camera, controller] : _activeCameras)
        if (controller.IsBusted()) return camera.Get();
    return nullptr;
}

// Compares by address over all listed cameras, so it also finds the building of a camera that is
// switched off.
Building* SecurityCameraService::TryGetBuildingBySecurityCamera(const SecurityCameraView& camera) const {
    for (const auto& [building, cameras] : _buildingCameras)
        if (Contains(cameras, &camera, &Ref<SecurityCameraView>::Get)) return building.Get();
    return nullptr;
}

} // namespace Vantor
