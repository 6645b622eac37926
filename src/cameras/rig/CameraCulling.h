#pragma once

#include "core/utility/GameplayCameraWrapper.h"

#include <optional>

namespace Vantor {

// How far the gameplay camera sees, and a little more than it shows: what stands just beside the picture is ready when it turns.
class CameraCulling {
public:
    struct CustomCullingMatrixConfig {
        float AspectExtra = 0.125f;
        float VerticalFovExtra = 5; // degrees
    };

    bool IsCustomCullingMatrixEnabled = true; // by the quality
    bool IsCustomCullingMatrixDebugEnabled = true; // by the developer menu
    CustomCullingMatrixConfig MatrixConfig;

    void LateUpdate(GameplayCameraWrapper& camera) const; // once a frame
    std::optional<Matrix4> TryCalculateCustomCullingMatrix(const Camera& camera) const; // also for the cameras of cinematics

    void SetCameraFarPlane(GameplayCameraWrapper& camera, float distance);
    void SetCameraFarPlaneByLayer(
        GameplayCameraWrapper& camera, float farDistance, float generalDistance); // only FarRendered up to the first

    // For wide views from above; in pairs.
    void IncreaseClipPlane(GameplayCameraWrapper& camera);
    void DecreaseClipPlane(GameplayCameraWrapper& camera);

private:
    float _clipCoefficient = 1; // also of a far plane that the quality sets meanwhile
};

} // namespace Vantor
