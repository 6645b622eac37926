/*
 * Turns the active points below its object into cubic segments and answers queries about places
 * along them. Refresh stores world positions, so a moved point has no effect on the queries until
 * the next Refresh. GetPoint goes through _fakeSpline, and the length, the bounds and the coarse
 * search build on it, while GetPointExact and GetTangent work on the segments that Locate finds.
 */
#include "core/geometry/BezierSpline.h"

#include "platform/math/Bounds.h"

#include <algorithm>
#include <cmath>

namespace Vantor {

void BezierSpline::Refresh() {
    _points.clear();
    GetObject().FindAllDown(_points, Inactive::Include); // its part of the level may still be inactive
    std::erase_if(_points, [](const Ref<BezierPoint>& point) { return !point->IsActiveSelf(); });

    _segments.clear();
    // Four points make 3 segments, or 4 in a loop. A single point gets one segment back to itself,
    // and the min keeps the unsigned count from wrapping below zero when there are no points.
    size_t count = _points.size(), segments = _loop || count == 1 ? count : count - std::min<size_t>(count, 1);
    for (size_t i = 0; i < segments; ++i) {
        const BezierPoint &from = *_points[i], &to = *_points[(i + 1) % count];
        _segments.push_back({from.Position(), from.FollowingPosition(), to.PrecedingPosition(), to.Position()});
    }
    // This comes last, because _fakeSpline is set up from this spline and needs its segments
    // finished.
    _fakeSpline.Init(*this);
}

std::pair<const BezierSpline::Segment&, float> BezierSpline::Locate(float normalizedT) const {
    // Static, because the result holds a reference that outlives the call.
    static const Segment Nowhere{};
    if (_segments.empty()) return {Nowhere, 0.0f};
    // With 4 segments, 0.6 becomes 2.4, which is segment 2 at 0.4. A loop wraps, so -0.25 counts
    // as 0.75, while an open spline clamps.
    float place = Clamp01(_loop ? normalizedT - std::floor(normalizedT) : normalizedT) * static_cast<float>(_segments.size());
    // At exactly 1 an open spline of 4 segments would give index 4; the limit makes it segment 3
    // at fraction 1, its very end.
    size_t i = std::min(static_cast<size_t>(place), _segments.size() - 1);
    return {_segments[i], place - static_cast<float>(i)};
}

Vector3 BezierSpline::GetPointExact(float normalizedT) const {
    auto [segment, t] = Locate(normalizedT);
    float rest = 1 - t;
    // The cubic Bezier weights, which add up to 1: halfway they are 1/8, 3/8, 3/8 and 1/8.
    return segment.From * (rest * rest * rest) + segment.Following * (3 * t * rest * rest) + segment.Preceding * (3 * t * t * rest) +
           segment.To * (t * t * t);
}

Vector3 BezierSpline::GetTangent(float normalizedT) const {
    auto [segment, t] = Locate(normalizedT);
    float rest = 1 - t;
    return (segment.Following - segment.From) * (3 * rest * rest) + (segment.Preceding - segment.Following) * (6 * t * rest) +
           (segment.To - segment.Preceding) * (3 * t * t);
}

int BezierSpline::GetCurrentPoint(float normalizedT) const {
    if (_points.empty()) return 0;
    // An open spline of 4 points gives 1 at 0.5 and the last point, 3, at 1. In a loop of 4
    // points, 1 gives 4, which wraps to the first point.
    return Mod(static_cast<int>(normalizedT * static_cast<float>(_segments.size())), static_cast<int>(_points.size()));
}

void BezierSpline::MoveAlongSpline(float& progress, float distance, int steps) const {
    // The tangent is a derivative within one segment, so the step is divided by their number. A
    // distance of 6 in 2 steps over 3 segments gives 1; at speed 10 the progress grows by 0.1,
    // which is 0.3 of a segment, or about 3 units.
    float step = distance / static_cast<float>(std::max(steps, 1)) / static_cast<float>(std::max<size_t>(_segments.size(), 1));
    for (int i = 0; i < steps; ++i) {
        float speed = GetTangent(progress).Length();
        // Coinciding points give no tangent, so a small fixed step moves past them.
        progress += speed > 1e-5f ? step / speed : 0.001f * static_cast<float>((distance > 0) - (distance < 0));
    }
    // During the steps the progress may leave the range, since Locate wraps or clamps it for
    // itself; only the result is brought back.
    progress = Clamp01(_loop ? progress - std::floor(progress) : progress);
}

Vector3 BezierSpline::FindNearestMyWay(Vector3 position, float& normalizedT) const {
    constexpr int coarsePoints = 100;
    float nearest = INFINITY;
    for (int i = 0; i < coarsePoints; ++i) {
        float t = static_cast<float>(i) / (coarsePoints - 1);
        Vector3 offset = GetPoint(t) - position;
        // Squared distances order the points just as well and need no root. On a tie the earlier
        // point stays.
        if (Dot(offset, offset) >= nearest) continue;
        nearest = Dot(offset, offset);
        normalizedT = t;
    }
    return GetPoint(normalizedT);
}

float BezierSpline::GetLengthApproximately(float startNormalizedT, float endNormalizedT, int accuracy) const {
    // The ends may come in either order. In a loop, 0.9 to 0.1 therefore measures the stretch
    // between them that does not cross the seam.
    auto [start, end] = std::minmax({Clamp01(startNormalizedT), Clamp01(endNormalizedT)});
    int steps = std::clamp(accuracy, 5, 1000);
    float length = 0;
    Vector3 last = GetPoint(start);
    for (int i = 1; i <= steps; ++i) {
        Vector3 next = GetPoint(Lerp(start, end, static_cast<float>(i) / static_cast<float>(steps)));
        // A sum of straight chords, so a bend comes out slightly short, and less so with more
        // steps.
        length += Distance(last, next);
        last = next;
    }
    return length;
}

Box BezierSpline::Bounds() const {
    constexpr int Samples = 100;
    Vector3 least = GetPoint(0) - Vector3(0, 0.5f, 0), most = GetPoint(0) + Vector3(0, 0.5f, 0);
    for (int i = 1; i < Samples; ++i) {
        Vector3 point = GetPoint(static_cast<float>(i) / (Samples - 1));
        least = Least(least, point);
        most = Most(most, point);
    }
    // The box is made of its centre and half its size.
    return {(least + most) / 2, (most - least) / 2};
}

// The other splines must have been refreshed before, because Join searches their stored curves.
// The own Refresh at the end takes in the moved points.
void BezierSpline::Connect() {
    if (_points.empty()) return;
    if (IsInMask(ConnectionType::Start)) Join(*_points.front(), *_connectAtStart, _startTangentCoefficient);
    if (IsInMask(ConnectionType::End)) Join(*_points.back(), *_connectAtEnd, _endTangentCoefficient);
    Refresh();
}

void BezierSpline::Join(BezierPoint& end, const BezierSpline& other, float coefficient) {
    float t = 0;
    Vector3 place = other.FindNearestPointTo(end.Position(), t);
    end.GetObject().SetPosition(place);
    // The point must be in its new place by now, because the world position of the handle is
    // converted relative to it.
    end.SetPrecedingPosition(place - Normalize(other.GetTangent(t)) * coefficient);
}

} // namespace Vantor
