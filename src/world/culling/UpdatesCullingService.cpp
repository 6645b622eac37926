#include "world/culling/UpdatesCullingService.h"

#include "core/geometry/VectorExtensions.h"
#include "platform/data/Content.h"

namespace Vantor {

UpdatesCullingService::UpdatesCullingService() : _distance(Content::Only<UpdatesCullingConfig>().Distance) {
    SqrCullingDistance = _distance * _distance;
}

bool UpdatesCullingService::ShouldBeUpdated(Vector3 worldPoint) const {
    return IsInPlayerRange(worldPoint, _distance) && _districtService->IsPointInUnlockedDistrictView(worldPoint);
}

bool UpdatesCullingService::IsInPlayerRange(Vector3 worldPoint, float distance) const {
    std::optional<Vector3> player = _levelStreamingDirector->PlayerPosition();
    return player && IsInSquareXZ(worldPoint, *player, Vector2(distance));
}

bool UpdatesCullingService::IsVisibleToCameraByAngle(Vector3 worldPoint) const {
    constexpr float beside = 1.3f;
    const Object& camera = _mainCameraService->CameraTransform();
    return Angle(camera.Forward(), worldPoint - camera.Position()) <= _mainCameraService->GameplayCamera().FieldOfView() / 2 * beside;
}

} // namespace Vantor
