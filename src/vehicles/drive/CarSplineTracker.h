#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"

namespace Vantor {

class BezierSpline;

// Keeps track of where a traffic car is on its lane.
class CarSplineTracker final : public Owner {
public:
    float CurrentTime = 0; // the place on the spline, 0 to 1
    Vector3 CurrentTangent;

    CarSplineTracker(BezierSpline& spline, Object& carTransform);

    BezierSpline& Spline() const { return *_spline; }

    Vector3 CurrentPoint() const { return _currentSplinePosition; }

    void OnFixedUpdate();

private:
    bool IsAlongSpline(Vector3 splinePosition, Vector3 tangent) const;

    Ref<BezierSpline> _spline;
    Object& _transform;
    Vector3 _currentSplinePosition;
};

} // namespace Vantor
