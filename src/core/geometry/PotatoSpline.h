#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

#include <vector>

namespace Vantor {

class BezierSpline;

// A spline baked into 200 points: cheap enough for every car to query in every physics step.
class PotatoSpline {
public:
    void Init(const BezierSpline& spline);

    // Before Init, every query returns the world's origin.
    Vector3 GetPoint(float t) const;
    Vector3 FindNearest(Vector3 point, float& nearestT) const;
    Vector3 FindNearestAround(Vector3 point, float tBefore, float& nearestT) const; // looks only a few points each way

private:
    static constexpr int BakedPointsCount = 200, BakedPointsSegments = BakedPointsCount - 1;

    Vector3 FindNearestAmong(Vector3 point, int first, int count, float& nearestT) const;

    std::vector<Vector3> _bakedPoints;
};

} // namespace Vantor
