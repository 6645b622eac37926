/*
 * Turns the car's place relative to a line into a heading and a speed. Near the line the car
 * follows the tangent some way ahead and slows for turns; further off it steers back at an angle
 * that grows with the distance. The spline version needs a tracker for everything but IsRough, so
 * callers check HasTracker first.
 */
#include "city_life/driving/LineCarControlTargetsProvider.h"

#include "core/geometry/BezierSpline.h"
#include "core/geometry/VectorExtensions.h"
#include "vehicles/drive/CarSplineTracker.h"

#include <cmath>

namespace Vantor {

Vector2 SteerBackToLine(Vector2 tangent, float toTheLeft, float maxDistance, float minAngle, float maxAngle) {
    float nearness = 1 - Clamp01(std::abs(toTheLeft) / maxDistance);
    // Squaring makes the angle rise quickly near the line. With limits of 1 and 60 degrees over 10
    // m, 5 m off gives 45.25 degrees, and 10 m or more gives 60.
    float angle = Lerp(minAngle, maxAngle, 1 - nearness * nearness);
    return Rotate(tangent, toTheLeft >= 0 ? angle : -angle);
}

CarControlTargets LineCarControlTargetsProvider::CalculateControlTargets(Vector3 carPosition) const {
    Vector3 tangent = Flat(GetTangent(carPosition, 0));
    float toTheLeft = Dot(Normalize(Ortho(ToXZ(tangent))), ToXZ(GetPosition() - carPosition)); // m from the car to the line
    if (std::abs(toTheLeft) < _config.InSplineDistance) {
        float speed = TurnIsNear(carPosition, tangent) ? _config.TurnSpeed * (IsRough() ? 0.75f : 1) : _config.StandardSpeed;
        return {ToXZ(GetTangent(carPosition, _config.TangentPickDistance)), speed};
    }
    constexpr float farOff = 10, steepest = 60; // m, degrees
    return {SteerBackToLine(ToXZ(tangent), toTheLeft, farOff, IsRough() ? 5 : 1, steepest), _config.ReturnSpeed};
}

bool LineCarControlTargetsProvider::TurnIsNear(Vector3 carPosition, Vector3 tangent) const {
    constexpr int samples = 10;
    for (int i = samples - 1; i > 0; --i) { // far to near: a turn appears at the far end first
        // With DistanceToTurn at 20 the samples lie at 18, 16 and so on down to 2 m.
        Vector3 ahead = GetTangent(carPosition, _config.DistanceToTurn * static_cast<float>(i) / samples);
        if (Angle(Flat(ahead), tangent) > _config.TurnAngleThreshold) return true;
    }
    return false;
}

SplineCarControlTargetsProvider::SplineCarControlTargetsProvider(const LineCarControlTargetsConfig& config, CarSplineTracker* splineTracker)
    : LineCarControlTargetsProvider(config), _splineTracker(splineTracker) {}

bool SplineCarControlTargetsProvider::IsRough() const { return _splineTracker && _splineTracker->Spline().RoughTurn(); }

Vector3 SplineCarControlTargetsProvider::GetPosition() const { return _splineTracker->CurrentPoint(); }

Vector3 SplineCarControlTargetsProvider::GetTangent(Vector3, float shift) const {
    if (shift < 0.001f) return _splineTracker->CurrentTangent;
    const BezierSpline& spline = _splineTracker->Spline();
    // The look ahead moves a local copy, so the tracker's own progress stays as it is.
    float progress = _splineTracker->CurrentTime;
    spline.MoveAlongSpline(progress, shift, 3);
    return spline.GetTangent(progress);
}

} // namespace Vantor
