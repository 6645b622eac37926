#pragma once

#include "world/culling/UpdatesCullingService.h"

#include <ranges>

namespace Vantor {

// Chooses a spawn point that the player is unlikely to see.
class SpawnPointFinder {
public:
    SpawnPointFinder(const UpdatesCullingService& updatesCullingService, Object& cameraTransform)
        : _updatesCullingService(updatesCullingService), _cameraTransform(cameraTransform) {}

    // The farthest point that the camera does not see, or the farthest of all if it sees them all. Takes a list of references to IPoint.
    template <std::ranges::random_access_range List> int GetBestPointToSpawnIndex(const List& points) const {
        if (std::ranges::size(points) < 2) return 0;
        int best = 0;
        std::pair<bool, float> bestScore{false, -1}; // prefers unseen points, then far ones
        for (int i = 0; i < std::ranges::ssize(points); ++i) {
            Vector3 position = points[i]->Position();
            std::pair score{!_updatesCullingService.IsVisibleToCameraByAngle(position), GetSqrDistanceToCamera(position)};
            if (score <= bestScore) continue;
            best = i;
            bestScore = score;
        }
        return best;
    }

    float GetSqrDistanceToCamera(Vector3 position) const {
        Vector3 offset = position - _cameraTransform->Position();
        return Dot(offset, offset);
    }

private:
    const UpdatesCullingService& _updatesCullingService;
    Ref<Object> _cameraTransform;
};

} // namespace Vantor
