/*
 * Renders the minimap layers into an image for the minimap widget and moves their camera along
 * with the gameplay camera's base. Update sets the pose, farther away the faster the player's car
 * goes. SetActive only stores a flag, which reaches the camera with the next RefreshActive.
 */
#include "cameras/rig/MinimapCameraController.h"

#include "cameras/rig/CameraConfig.h"
#include "core/services/Services.h"
#include "core/utility/Layers.h"
#include "hud/minimap/MinimapPlan.h"
#include "hud/minimap/UIMinimap.h"
#include "transport/seats/CharacterTransportService.h"
#include "transport/service/TransportService.h"
#include "ui/root/UISystem.h"

namespace Vantor {

MinimapCameraController::MinimapCameraController(const MinimapCameraConfig& config, Camera& camera, Object& normalCameraBase)
    : _config(config), _camera(camera), _normalCameraBase(normalCameraBase) {
    camera.Background = config.BackgroundColor;
    camera.Layers = MaskOf(Layer::Minimap, Layer::MinimapEdge);
    camera.SetTarget(std::make_shared<RenderImage>(256, 256));
    UISystem::Get<UIMinimap>().SetPicture(camera.Target());
    CreateMinimapPlan();
}

void MinimapCameraController::RefreshActive() { _camera->SetActive(_isActive && UISystem::Get<UIMinimap>().IsSeen()); }

void MinimapCameraController::Update() {
    // Stretches the camera's offset, from 1 on foot to 1 + MaxK at MaxCarSpeed and above. With
    // MaxK 0.6, half that speed gives 1.3, and driving backwards counts the same.
    float zoom = 1;
    if (Car* car = Services::Get<CharacterTransportService>().TryGetPlayerCar())
        zoom += _config.MaxK * Clamp01(std::abs(Services::Get<TransportService>().GetForwardSpeed(*car)) / _config.MaxCarSpeed);
    // Only the yaw follows the gameplay camera; the tilt stays as configured.
    Quaternion rotation = FromEuler({_config.HorizontalAngle, ToEuler(_normalCameraBase->Rotation()).y, 0});
    Vector3 shift(0, _config.UpDistance, -_config.BackDistance);
    _camera->GetObject().SetPose({_normalCameraBase->Position() + rotation * shift * zoom, rotation});
}

Vector2 MinimapCameraController::FromPositionToViewPort(Vector3 position) const {
    Vector3 place = _camera->WorldToViewport(position);
    return {place.x, place.y};
}

} // namespace Vantor
