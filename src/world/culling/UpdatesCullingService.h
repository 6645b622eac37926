#pragma once

#include "core/services/Services.h"
#include "world/districts/DistrictService.h"
#include "world/rendering/MainCameraService.h"
#include "world/streaming/LevelStreamingDirector.h"

namespace Vantor {

struct UpdatesCullingConfig {
    float Distance = 45; // metres: half the side of the square around the player in which the city lives
};

// Tells whoever simulates much what is worth it.
class UpdatesCullingService final : public Owner, public IService {
public:
    UpdatesCullingService();

    float SqrCullingDistance;

    float VisionRange() const { return _distance; }

    bool ShouldBeUpdated(Vector3 worldPoint) const; // near the player, in a district that has been there
    bool IsInPlayerRange(Vector3 worldPoint, float distance) const; // a square; without a player nothing is
    bool IsVisibleToCameraByAngle(Vector3 worldPoint) const; // or a little beside the picture

private:
    float _distance;
    Uses<DistrictService> _districtService;
    Uses<MainCameraService> _mainCameraService;
    Uses<LevelStreamingDirector> _levelStreamingDirector;
};

} // namespace Vantor
