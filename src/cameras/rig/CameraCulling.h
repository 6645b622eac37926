#pragma once

#include "core/utility/GameplayCameraWrapper.h"

#include <optional>

namespace Vantor {

// Sets the gameplay camera's view distance. It also culls with a slightly wider frustum, so that objects at the edge are ready when the
// camera turns.
class CameraCulling {
public:
    struct CustomCullingMatrixConfig {
        float AspectExtra = 0.125f;
        float VerticalFovExtra = 5; // degrees
    };

    bool IsCustomCullingMatrixEnabled = true; // set by the quality level
    bool IsCustomCullingMatrixDebugEnabled = true; // set by the developer menu
    CustomCullingMatrixConfig MatrixConfig;

    void LateUpdate(GameplayCameraWrapper& camera) const; // once a frame
    std::optional<Matrix4> TryCalculateCustomCullingMatrix(const Camera& camera) const; // also for the cameras of cinematics

    void SetCameraFarPlane(GameplayCameraWrapper& camera, float distance);
    // FarRendered is drawn up to farDistance, other layers up to generalDistance.
    void SetCameraFarPlaneByLayer(GameplayCameraWrapper& camera, float farDistance, float generalDistance);

    // For wide views from above. Call them in pairs.
    void IncreaseClipPlane(GameplayCameraWrapper& camera);
    void DecreaseClipPlane(GameplayCameraWrapper& camera);

private:
    float _clipCoefficient = 1; // also scales a far plane that is set between the two calls
};

} // namespace Vantor
