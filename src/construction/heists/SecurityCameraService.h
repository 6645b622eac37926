#pragma once

#include "cameras/buildings/Building.h"
#include "construction/heists/BuildingObjects.h"
#include "construction/heists/SecurityCamera.h"
#include "platform/base/Tables.h"

#include <vector>

namespace Vantor {

// Knows the cameras of each heist building's layout, and runs those that are switched on. HeistService drives it.
class SecurityCameraService {
public:
    explicit SecurityCameraService(const SecurityCameraConfig& config) : _config(config) {}

    void InitBuildingSecurityCameras(const OrderedSet<Ref<Building>>& buildings, BuildingObjectLayerType layerType);
    void TryActivateSecurityCameras(const Building& building);
    void DeactivateSecurityCameras(const Building& building);
    void DeactivateAllSecurityCameras();

    void DetectTarget(const Object& target);
    void MoveCameras(float deltaTime);
    SecurityCameraView* TryGetCameraWithTarget() const; // the first camera that has fully detected the target
    Building* TryGetBuildingBySecurityCamera(const SecurityCameraView& camera) const;

    size_t ActiveCount() const { return _activeCameras.size(); }

private:
    const SecurityCameraConfig& _config;
    OrderedMap<Ref<Building>, std::vector<Ref<SecurityCameraView>>> _buildingCameras;
    OrderedMap<Ref<SecurityCameraView>, SecurityCameraController> _activeCameras;
};

} // namespace Vantor
