#pragma once

#include "core/geometry/BezierSpline.h"
#include "platform/base/Tables.h"

namespace Vantor {

// A spawn point whose walker or car follows a spline.
struct IBezierPoint {
    virtual ~IBezierPoint() = default;
    virtual BezierSpline* TryGetSpline() const = 0;
};

// Where a culled object was on its spline, and when.
struct SplineCullData {
    Ref<BezierSpline> Spline;
    double CullTime = 0; // game time, s
    float CullSplineProgress = 0;
    bool IsForwardDirection = true;
};

struct SimulatedPlace {
    Vector3 Position;
    Quaternion Rotation; // along the spline, also when moving backwards
    float Progress = 0;
};

// Moves culled citizens and cars on along their splines. Nothing is ticked: a place is computed from the time when it is asked for.
class SplineCullObjectMover {
public:
    // Does nothing for a point that has no spline or is simulated already.
    void TryAddPoint(const IBezierPoint& point, Vector3 position, bool isForwardDirection, double now);
    static SplineCullData CreateCullData(Vector3 culledPosition, BezierSpline& spline, bool isForwardDirection, double cullTime);

    const SplineCullData* TryGetCullData(const IBezierPoint& point) const { return _splineCullData.Find(&point); }

    const SplineCullData& GetCullData(const IBezierPoint& point) const { return _splineCullData.Get(&point); }

    void UpdateCullData(const IBezierPoint& point, const SplineCullData& data) { _splineCullData[&point] = data; }

    bool RemovePoint(const IBezierPoint& point) { return _splineCullData.Remove(&point); }

    bool ContainsPointData(const IBezierPoint& point) const { return _splineCullData.Contains(&point); }

    void ClearPoints() { _splineCullData.clear(); } // not used in this city

    // Speed in m/s, accuracy in sub-steps. The record stays as it is: callers store a newer one from time to time.
    SimulatedPlace Simulate(const IBezierPoint& point, double now, float speed, int accuracy) const;

private:
    OrderedMap<const IBezierPoint*, SplineCullData> _splineCullData; // points live as long as the level
};

} // namespace Vantor
