#pragma once

#include "city_life/driving/LineCarControlTargetsProvider.h"
#include "vehicles/body/Car.h"

#include <algorithm>
#include <vector>

namespace Vantor {

// Drives past whatever blocks the lane, along a short path on the road. Also holds the anger timer, which fills while the car is
// blocked and starts this state.
class DriveThroughObstacleState final : public ICarNpcState {
public:
    DriveThroughObstacleState(const DriveThroughObstacleConfig& config, const LineCarControlTargetsConfig& lineConfig, Car& car)
        : _config(config), _targetsProvider(lineConfig), _car(car) {}

    void Start() override;
    CarControlTargets GetTargets(float deltaTime) override;
    void Stop() override;

    // Chooses the way from where the car stands now; call it before the state starts. False if there is none past the obstacle.
    bool Plan();
    bool HasOncomingTraffic() const; // on the chosen way
    bool HasLeftLane() const;
    bool HasRoomBehind() const;

    void ChangeAngerTimer(float delta) { _angerTimer = std::clamp(_angerTimer + delta, 0.0f, _config.AngerTimeMax); }

    bool IsAngry() const { return _angerTimer >= _config.AngerTimeMax; }

    bool IsFinished() const;

private:
    bool TrySetDrivePath(Vector3 start, Vector3 target);
    bool HasRoomOnPath() const;
    bool HasRoomOnRoad(Vector3 position) const; // for the whole width of the car

    const DriveThroughObstacleConfig& _config;
    TargetPointCarControllerTargetsProvider _targetsProvider;
    Ref<Car> _car;
    std::vector<Vector3> _currentPath;
    size_t _currentPathPoint = 0;
    float _angerTimer = 0; // s
    double _startTime = 0;
};

} // namespace Vantor
