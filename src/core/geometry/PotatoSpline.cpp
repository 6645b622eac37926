/*
 * Samples a spline at even steps of its parameter and answers all later queries from those
 * samples. Init must run again when the spline changes, as no link to it is kept. The searches
 * first pick the closest sample, then refine on the segments beside it, so the result is a point
 * on the baked polyline and not on the exact curve.
 */
#include "core/geometry/PotatoSpline.h"

#include "core/geometry/BezierSpline.h"

#include <algorithm>
#include <limits>

namespace Vantor {

void PotatoSpline::Init(const BezierSpline& spline) {
    // Cleared before the check, so an empty spline also removes an earlier bake.
    _bakedPoints.clear();
    if (spline.Points().empty()) return;
    for (int i = 0; i < BakedPointsCount; ++i) _bakedPoints.push_back(spline.GetPointExact(static_cast<float>(i) / BakedPointsSegments));
}

Vector3 PotatoSpline::GetPoint(float t) const {
    if (_bakedPoints.empty()) return {};
    float place = Clamp01(t) * BakedPointsSegments;
    // At t = 1 the place is 199, which has no following point; the limit of 198 makes the blend
    // end fully on the last one.
    int i = std::min(static_cast<int>(place), BakedPointsSegments - 1);
    return Lerp(_bakedPoints[i], _bakedPoints[i + 1], place - static_cast<float>(i));
}

Vector3 PotatoSpline::FindNearest(Vector3 point, float& nearestT) const { return FindNearestAmong(point, 0, BakedPointsCount, nearestT); }

// Near the ends the whole spline is searched, because a loop continues at its other end.
Vector3 PotatoSpline::FindNearestAround(Vector3 point, float tBefore, float& nearestT) const {
    constexpr int reach = 6;
    int middle = static_cast<int>(Clamp01(tBefore) * BakedPointsSegments);
    // Guards the array bounds too: the window around 100 covers 94 to 106, and a middle below 6 or
    // above 193 would not fit.
    if (middle < reach || middle + reach >= BakedPointsCount) return FindNearest(point, nearestT);
    return FindNearestAmong(point, middle - reach, 2 * reach + 1, nearestT);
}

Vector3 PotatoSpline::FindNearestAmong(Vector3 point, int first, int count, float& nearestT) const {
    nearestT = 0;
    if (_bakedPoints.empty()) return {};

    int nearest = 0;
    float nearestSqrDistance = std::numeric_limits<float>::max();
    for (int i = first; i < first + count; ++i) {
        Vector3 offset = _bakedPoints[i] - point;
        if (float sqrDistance = Dot(offset, offset); sqrDistance < nearestSqrDistance) {
            nearestSqrDistance = sqrDistance;
            nearest = i;
        }
    }
    Vector3 found = _bakedPoints[nearest];
    nearestT = static_cast<float>(nearest) / BakedPointsSegments;

    // The nearest position may lie between that point and a neighbour.
    for (int i = std::max(nearest - 1, 0); i <= std::min(nearest, BakedPointsSegments - 1); ++i) {
        Vector3 from = _bakedPoints[i], way = _bakedPoints[i + 1] - from;
        // The share of the segment at which the point projects onto it, clamped so that the result
        // stays between its two ends.
        float part = Clamp01(Dot(point - from, way) / Dot(way, way));
        Vector3 between = from + way * part, offset = between - point;
        if (float sqrDistance = Dot(offset, offset); sqrDistance < nearestSqrDistance) {
            nearestSqrDistance = sqrDistance;
            found = between;
            // Index and share together give the parameter: a quarter into segment 50 is 50.25 /
            // 199.
            nearestT = (static_cast<float>(i) + part) / BakedPointsSegments;
        }
    }
    return found;
}

} // namespace Vantor
