#pragma once

#include "navigation/guidance/SpritePathView.h"

#include <vector>

namespace Vantor {

struct PrisonEscapePathConfig {
    const SpritePathView* PathViewPrefab = nullptr;
    float MaxLength = 30; // m of the line that are visible
    Curve MoveDeltaPredictCurve; // m that the line leads ahead of the car, by the car's speed in m/s
    Gradient ColorByFollowAccuracy; // 1: the car is exactly on the route
    Curve DirectionFollowAccuracy; // accuracy by the angle between car and route, in degrees
    Curve DistanceFollowAccuracy; // accuracy by the distance from the route, in m
};

// Draws the guide line of an escape. The line starts ahead of the car and bends back to the route; its color shows how closely the player
// follows the route.
class PrisonEscapePathUpdater final : public Owner {
public:
    PrisonEscapePathUpdater(Component& playerCar, const Object& escapeAnchor, const PrisonEscapePathConfig& config)
        : _playerCar(playerCar), _escapeAnchor(escapeAnchor), _config(config) {}

    void Run(); // until the car is gone
    void Stop();

private:
    Routine UpdateRoutine();
    bool FindRoute();
    void UpdatePathView(SpritePathView& view, float speed);
    void UpdatePathPoints(float speed);
    float CalculateFollowAccuracy() const;

    Ref<Component> _playerCar;
    Ref<const Object> _escapeAnchor;
    const PrisonEscapePathConfig& _config;
    RoutineHandle _updateRoutine;
    std::vector<Vector3> _route; // found once, at the start
    std::vector<Vector3> _points, _smooth, _seen; // buffers, refilled every frame
};

} // namespace Vantor
