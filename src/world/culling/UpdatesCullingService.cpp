/*
 * Decides from the player's place, the unlocked districts and the camera's angles whether
 * something at a point is worth updating. The distance comes from the config once, at
 * construction.
 */
#include "world/culling/UpdatesCullingService.h"

#include "core/geometry/VectorExtensions.h"
#include "platform/content/Content.h"

#include <cmath>

namespace Vantor {

UpdatesCullingService::UpdatesCullingService() : _distance(Content::Only<UpdatesCullingConfig>().Distance) {
    SqrCullingDistance = _distance * _distance;
}

bool UpdatesCullingService::ShouldBeUpdated(Vector3 worldPoint) const {
    return IsInPlayerRange(worldPoint, _distance) && _districtService->IsPointInUnlockedDistrictView(worldPoint);
}

bool UpdatesCullingService::IsInPlayerRange(Vector3 worldPoint, float distance) const {
    // Without a player position nothing is in range, so ShouldBeUpdated is false everywhere.
    std::optional<Vector3> player = _levelStreamingDirector->PlayerPosition();
    return player && IsInSquareXZ(worldPoint, *player, Vector2(distance));
}

// Upwards and sideways apart: a phone's picture is more than twice as wide as it is high.
bool UpdatesCullingService::IsVisibleToCameraByAngle(Vector3 worldPoint) const {
    constexpr float margin = 0.3f; // of the half angle upwards
    const GameplayCameraWrapper& camera = _mainCameraService->GameplayCamera();
    const Object& eye = camera.CameraTransform();
    Vector3 place = Inverse(eye.Rotation()) * (worldPoint - eye.Position());
    // Widths scale with the tangent, not the angle: 60 degrees of view and an aspect of 2 give 30
    // upwards and 49.1 sideways.
    float upwards = camera.FieldOfView() / 2 * ToRadians, sideways = std::atan(std::tan(upwards) * camera.Aspect());
    // With those numbers the limits are 39 and 58.1 degrees. Points behind the camera have a
    // negative z, so their angles exceed 90 degrees.
    return std::atan2(std::abs(place.y), place.z) <= upwards * (1 + margin) &&
           std::atan2(std::abs(place.x), place.z) <= sideways + upwards * margin;
}

} // namespace Vantor
