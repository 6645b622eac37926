#pragma once

#include "city_life/driving/CarControl.h"
#include "city_life/driving/DrivingConfigs.h"

namespace Vantor {

class CarSplineTracker;

// The heading that brings a car back onto a line that lies `toTheLeft` metres to its left. It deviates from the line's tangent by
// `minAngle` degrees on the line, and by up to `maxAngle` at `maxDistance` metres and beyond.
Vector2 SteerBackToLine(Vector2 tangent, float toTheLeft, float maxDistance, float minAngle, float maxAngle);

// Keeps a car on a line: along it at cruising speed, slower before a turn, or back onto it.
class LineCarControlTargetsProvider {
public:
    explicit LineCarControlTargetsProvider(const LineCarControlTargetsConfig& config) : _config(config) {}

    virtual ~LineCarControlTargetsProvider() = default;

    CarControlTargets CalculateControlTargets(Vector3 carPosition) const;

protected:
    virtual bool IsRough() const = 0;
    virtual Vector3 GetPosition() const = 0; // the point of the line next to the car
    virtual Vector3 GetTangent(Vector3 carPosition, float shift) const = 0; // `shift` metres further along the line

private:
    bool TurnIsNear(Vector3 carPosition, Vector3 tangent) const;

    const LineCarControlTargetsConfig& _config;
};

// The line is the car's lane.
class SplineCarControlTargetsProvider final : public LineCarControlTargetsProvider {
public:
    SplineCarControlTargetsProvider(const LineCarControlTargetsConfig& config, CarSplineTracker* splineTracker);

    bool HasTracker() const { return static_cast<bool>(_splineTracker); }

private:
    bool IsRough() const override;
    Vector3 GetPosition() const override;
    Vector3 GetTangent(Vector3 carPosition, float shift) const override;

    Ref<CarSplineTracker> _splineTracker;
};

// The line runs from the car to one point.
class TargetPointCarControllerTargetsProvider final : public LineCarControlTargetsProvider {
public:
    using LineCarControlTargetsProvider::LineCarControlTargetsProvider;

    void SetPoint(Vector3 point) { _targetPoint = point; }

private:
    bool IsRough() const override { return false; }

    Vector3 GetPosition() const override { return _targetPoint; }

    Vector3 GetTangent(Vector3 carPosition, float) const override { return Normalize(Flat(_targetPoint - carPosition)); }

    Vector3 _targetPoint;
};

} // namespace Vantor
