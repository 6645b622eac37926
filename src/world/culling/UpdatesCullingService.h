#pragma once

#include "core/services/Services.h"
#include "world/districts/DistrictService.h"
#include "world/rendering/MainCameraService.h"
#include "world/streaming/LevelStreamingDirector.h"

namespace Vantor {

struct UpdatesCullingConfig {
    float Distance = 45; // metres: half the side of the square around the player that is simulated
};

// Says whether a point is near enough to the player to be simulated.
class UpdatesCullingService final : public Owner, public IService {
public:
    UpdatesCullingService();

    float SqrCullingDistance; // not used in this city

    float VisionRange() const { return _distance; }

    bool ShouldBeUpdated(Vector3 worldPoint) const; // near the player, in a district whose part has been loaded
    bool IsInPlayerRange(Vector3 worldPoint, float distance) const; // tests a square; false without a player
    bool IsVisibleToCameraByAngle(Vector3 worldPoint) const; // includes a margin around the view

private:
    float _distance;
    Uses<DistrictService> _districtService;
    Uses<MainCameraService> _mainCameraService;
    Uses<LevelStreamingDirector> _levelStreamingDirector;
};

} // namespace Vantor
