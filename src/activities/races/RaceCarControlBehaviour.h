#pragma once

#include "city_life/driving/CarControl.h"

#include <span>
#include <vector>

namespace Vantor {

class Car;

// Finds the way along the streets from a car to a target. Without one, the corners are the straight line.
void FindRoadPath(const Car& car, Vector3 target, std::vector<Vector3>& corners);
float GetRoadPathLength(const Car& car, Vector3 target);

// Drives along the streets to a target while a race runs. Each turn is widened at random, so that rivals take different lines.
class MoveByPathState final : public ICarNpcState {
public:
    explicit MoveByPathState(Car& car);

    CarControlTargets GetTargets(float deltaTime) override;
    void SetTargetPoint(Vector3 position, bool withMoveAfterFinish);

    void SetReturnSpeedMultiplier(float value) { _speedMultiplier = value; }

    float GetPathLength() const;

    bool PathCompleted() const { return _pathCompleted; }

    Vector2 GetDirection(Vector3 position) const; // in which the way to the target leads from there

    void PlanAnew();
    bool IsUnderWay() const; // the race runs, and the target is not reached

    // The direction of the nearest segment of the path, turned towards the path by an angle that grows with the car's distance.
    static Vector2 GetPolylineDirection(std::span<const Vector3> corners, Vector3 position);

private:
    static constexpr float MaxDistance = 10; // m
    static constexpr float MinReturningAng = 1, MaxReturningAng = 60; // degrees
    static constexpr float Speed = 14; // m/s
    static constexpr float MoveAfterFinishTime = 1; // s

    void Replan();
    bool HasPassedTarget() const;

    Ref<Car> _car;
    std::vector<Vector3> _corners;
    Vector3 _targetPoint;
    Vector3 _currentCorner, _currentCornerLeftNormal;
    bool _cornerCompleted = true, _pathCompleted = false;
    int _stepsUntilReplan = 0;
    float _moveAfterFinishTimer = 0; // s
    float _speedMultiplier = 1;
};

// How a rival drives in a street race: it follows its path and stops for nothing. Where it is held up, it backs off and tries again, and
// where that fails, it is put back on the road while the player looks away.
class RaceCarControlBehaviour final : public ICarControlBehaviour {
public:
    explicit RaceCarControlBehaviour(Car& car);

    ICarNpcState& CreateStartState() override { return _moveByPathState; }

    void Update(const ICarNpcState&, float elapsed) override;

    ICarNpcState* TrySwitchState(const ICarNpcState&) override { return nullptr; }

    bool TryModifyTargets(CarControlTargets& targets, const ICarNpcState&, float) override;

    void SetTargetPoint(Vector3 position, bool withMoveAfterFinish) { _moveByPathState.SetTargetPoint(position, withMoveAfterFinish); }

    void SetReturnSpeedMultiplier(float value) { _moveByPathState.SetReturnSpeedMultiplier(value); }

    float GetPathLength() const { return _moveByPathState.GetPathLength(); }

    bool PathCompleted() const { return _moveByPathState.PathCompleted(); }

private:
    bool TryPutBackOnRoad();

    Ref<Car> _car;
    MoveByPathState _moveByPathState;
    float _heldUpTime = 0, _backingTime = 0; // s; the second runs down
    Vector3 _heldUpPlace;
    int _tries = 0; // at that place
};

} // namespace Vantor
