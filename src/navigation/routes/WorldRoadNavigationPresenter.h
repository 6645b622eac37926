#pragma once

#include "navigation/guidance/SpritePathView.h"

#include <span>
#include <vector>

namespace Vantor {

// Lays the next 30 m of a route on the road ahead of the player's car. Its owner updates it once a frame.
class WorldRoadNavigationPresenter {
public:
    void Init();
    void Update();
    void SetPath(
        std::span<const Vector3> startOffRoadPoints, std::span<const Vector3> roadPoints, std::span<const Vector3> endOffRoadPoints);

    void SetPathColor(Color color) { _pathView->SetColorRgb(color); }

    void AnimateActivation(bool isActive, float duration);

    // From the car straight to the route a little ahead, then along it.
    static void BuildPathViewPoints(std::span<const Vector3> pathPoints, Vector3 carPosition, std::vector<Vector3>& buffer);

private:
    std::vector<Vector3> _pathPoints;
    std::vector<Vector3> _ahead, _shown; // of this frame; they keep their memory
    Ref<SpritePathView> _pathView;
};

} // namespace Vantor
