/*
 * Follows the car along its spline in each physics step. The place found in one step decides how
 * the next one searches: a car still close to it and in line with the spline gets the fast search,
 * any other car FindNearestMyWay.
 */
#include "vehicles/drive/CarSplineTracker.h"

#include "core/geometry/BezierSpline.h"

namespace Vantor {

CarSplineTracker::CarSplineTracker(BezierSpline& spline, Object& carTransform) : _spline(spline), _transform(carTransform) {}

void CarSplineTracker::OnFixedUpdate() {
    Scope scope("CarSplineTracker.OnFixedUpdate");
    if (!_spline) return;
    Vector3 position = _transform.Position();
    // The point and tangent tested here are still those of the last step.
    if (IsAlongSpline(_currentSplinePosition, _spline->GetTangent(CurrentTime)))
        _currentSplinePosition = _spline->FindNearestPointFast(position, CurrentTime, CurrentTime);
    else
        _currentSplinePosition = _spline->FindNearestMyWay(position, CurrentTime);
    CurrentTangent = _spline->GetTangent(CurrentTime);
}

// Either direction of travel counts.
bool CarSplineTracker::IsAlongSpline(Vector3 splinePosition, Vector3 tangent) const {
    constexpr float maxDistance = 1.5f, maxAngle = 20;
    if (Distance(_transform.Position(), splinePosition) > maxDistance) return false;
    float angle = Angle(tangent, _transform.Forward());
    // With maxAngle at 20, angles of 0 to 20 and 160 to 180 pass, while a car across the lane at
    // 90 fails.
    return angle <= maxAngle || angle >= 180 - maxAngle;
}

} // namespace Vantor
