#pragma once

#include "core/services/Services.h"
#include "navigation/routes/RoadNavigationElement.h"
#include "world/streaming/SceneReceivers.h"

#include <vector>

namespace Vantor {

// A route in its three parts.
struct RoadNavigationPathBuildResult final : Owner {
    std::vector<Vector3> StartOffRoadPoints, RoadPoints, EndOffRoadPoints;
};

// Finds the way between two places: to the road, along the curves of the road tiles, and from the road to the destination.
class RoadNavigationService final : public Owner, public IService, public ISceneReceiver {
public:
    void AddScene(Scene scene) override;

    Routine BuildPath(Vector3 from, Vector3 to, Ref<RoadNavigationPathBuildResult> result); // spread over a few frames

    // Where two tiles overlap, moves the first tile's exit to the second tile's entry. The list is in path order.
    static void ResolveDifferentElementOverlaps(std::vector<RoadNavigationElementIntersection>& intersections);
    static void MergeClosePoints(std::vector<Vector3>& buffer);

private:
    std::vector<Ref<RoadNavigationElement>> _navigationElements;
};

} // namespace Vantor
