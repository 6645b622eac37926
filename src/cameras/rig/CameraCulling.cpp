/*
 * Controls how far the gameplay camera sees and with which frustum it culls. The late update
 * installs a widened culling matrix, or resets it when either enable flag is off. The far plane
 * methods share _clipCoefficient, which the increase and decrease calls switch between 5 and 1.
 */
#include "cameras/rig/CameraCulling.h"

#include "core/utility/Layers.h"

namespace Vantor {

static constexpr float WideView = 5; // factor of the view distance

void CameraCulling::LateUpdate(GameplayCameraWrapper& camera) const {
    if (std::optional<Matrix4> matrix = TryCalculateCustomCullingMatrix(camera.CameraTransform().Get<Camera>()))
        camera.SetCullingMatrix(*matrix);
    else
        camera.ResetCullingMatrix();
}

std::optional<Matrix4> CameraCulling::TryCalculateCustomCullingMatrix(const Camera& camera) const {
    if (!IsCustomCullingMatrixEnabled || !IsCustomCullingMatrixDebugEnabled) return {};
    return Perspective(camera.FieldOfView + MatrixConfig.VerticalFovExtra, camera.Aspect() + MatrixConfig.AspectExtra, camera.NearPlane,
               camera.FarPlane) *
           camera.WorldToCamera();
}

void CameraCulling::SetCameraFarPlane(GameplayCameraWrapper& camera, float distance) {
    camera.SetFarClipPlane(_clipCoefficient * distance);
    camera.SetLayerCullDistances({});
}

void CameraCulling::SetCameraFarPlaneByLayer(GameplayCameraWrapper& camera, float farDistance, float generalDistance) {
    camera.SetFarClipPlane(_clipCoefficient * farDistance);
    std::array<float, 32> distances;
    distances.fill(generalDistance);
    // Zero leaves this layer without a distance of its own, so it is drawn up to the far plane set
    // above.
    distances[static_cast<size_t>(Layer::FarRendered)] = 0;
    camera.SetLayerCullDistances(distances);
}

void CameraCulling::IncreaseClipPlane(GameplayCameraWrapper& camera) {
    _clipCoefficient = WideView;
    // Multiplies whatever plane is set now: 300 becomes 1500. A second call in a row would
    // multiply it again.
    camera.SetFarClipPlane(camera.FarClipPlane() * WideView);
}

void CameraCulling::DecreaseClipPlane(GameplayCameraWrapper& camera) {
    _clipCoefficient = 1;
    camera.SetFarClipPlane(camera.FarClipPlane() / WideView);
}

} // namespace Vantor
