#pragma once

#include "navigation/guidance/SpritePathView.h"

namespace Vantor {

struct PrisonEscapePathConfig {
    const SpritePathView* PathViewPrefab = nullptr;
    float MaxLength = 30; // m that are seen
    Curve MoveDeltaPredictCurve; // how far it runs ahead of the car, m, at its speed in m/s
    Gradient ColorByFollowAccuracy; // 1: he keeps to the way
    Curve DirectionFollowAccuracy; // of the angle between car and way, degrees
    Curve DistanceFollowAccuracy; // of the way's distance, m
};

// Shows the driver of an escape where to go: a line that leaves his car ahead, bends back to the way, and tells by its color how well he
// keeps to it.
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
    std::vector<Vector3> _route; // as it was when he set off
    std::vector<Vector3> _points, _smooth, _seen; // of this frame
};

} // namespace Vantor
