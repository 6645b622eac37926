/*
 * Records where and when an object on a spline was culled, and works out its later place from the
 * time gone by. Simulate reads the record that TryAddPoint stores, so a point has to be added
 * before it is simulated.
 */
#include "transport/spawning/SplineCullObjectMover.h"

namespace Vantor {

void SplineCullObjectMover::TryAddPoint(const IBezierPoint& point, Vector3 position, bool isForwardDirection, double now) {
    BezierSpline* spline = point.TryGetSpline();
    if (spline && !ContainsPointData(point)) UpdateCullData(point, CreateCullData(position, *spline, isForwardDirection, now));
}

SplineCullData SplineCullObjectMover::CreateCullData(
    Vector3 culledPosition, BezierSpline& spline, bool isForwardDirection, double cullTime) {
    float progress = 0;
    spline.FindNearestPointTo(culledPosition, progress);
    return {spline, cullTime, progress, isForwardDirection};
}

SimulatedPlace SplineCullObjectMover::Simulate(const IBezierPoint& point, double now, float speed, int accuracy) const {
    const SplineCullData& data = GetCullData(point);
    const BezierSpline& spline = *data.Spline;
    // With 12 s gone by at 8 m/s the distance is 96 m, or -96 m for an object moving backwards.
    // Progress is a copy, so the record keeps its start.
    float distance = static_cast<float>(now - data.CullTime) * speed, progress = data.CullSplineProgress;
    spline.MoveAlongSpline(progress, data.IsForwardDirection ? distance : -distance, accuracy);
    return {spline.GetPoint(progress), LookRotation(spline.GetTangent(progress)), progress};
}

} // namespace Vantor
