/*
 * Finds where a path crosses a road tile and lays points along the tile's curve that fits best.
 * FindPathIntersections records crossings with a side and path ends without one; AddPoints takes
 * the first and last record of this tile and picks a curve by the sides where it can, by distance
 * otherwise. Only the ground plane counts for the crossings.
 */
#include "navigation/routes/RoadNavigationElement.h"

#include "core/geometry/VectorExtensions.h"
#include "core/utility/Helper.h"

#include <algorithm>
#include <cmath>

namespace Vantor {

std::array<Vector2, 4> RoadNavigationElement::CalculateQuadPoints() const {
    std::array<Vector2, 4> corners{{{-1, -1}, {-1, 1}, {1, 1}, {1, -1}}};
    // With half extents (4, 6) and a middle at (1, 0), the corner (-1, 1) becomes (-3, 6) before
    // the tile's own position and rotation apply.
    for (Vector2& corner : corners) corner = ToXZ(GetObject().PointToWorld(ToXZ(_shift + corner * _size, 0)));
    return corners;
}

void RoadNavigationElement::FindPathIntersections(std::span<const Vector3> pathPoints, std::vector<Intersection>& buffer) const {
    if (pathPoints.size() < 2) return;
    std::array<Vector2, 4> quad = CalculateQuadPoints();
    // The corners run clockwise, so a point inside lies to the right of all four edges. The last
    // point of a four-point path gets place 3, the very end of segment 2.
    auto addEnd = [&](size_t index) {
        Vector2 point = ToXZ(pathPoints[index]);
        for (int edge = 0; edge < 4; ++edge)
            if (!IsToRight(quad[edge], quad[(edge + 1) % 4], point)) return;
        buffer.push_back({this, point, static_cast<float>(index), std::nullopt});
    };
    addEnd(0);
    for (size_t segment = 0; segment + 1 < pathPoints.size(); ++segment) {
        Vector2 start = ToXZ(pathPoints[segment]), end = ToXZ(pathPoints[segment + 1]), crossing;
        // A segment without length has no direction, and would divide by zero below.
        if (start == end) continue;
        for (int edge = 0; edge < 4; ++edge) {
            if (!TryFindIntersection(start, end, quad[edge], quad[(edge + 1) % 4], crossing)) continue;
            // A crossing 3 m along a 4 m segment with index 2 gets place 2.75.
            float place = static_cast<float>(segment) + Distance(crossing, start) / Distance(end, start);
            buffer.push_back({this, crossing, place, static_cast<RoadNavigationElementSide>(edge)});
        }
    }
    addEnd(pathPoints.size() - 1);
}

void RoadNavigationElement::AddPoints(std::span<const Intersection> intersections, std::vector<Vector3>& buffer) const {
    if (intersections.size() < 2) return;
    EvaluationPlan plan = CalculateEvaluationPlan(intersections.front(), intersections.back());
    if (!plan.Variant) return;
    const BezierSpline& spline = *plan.Variant->Spline;
    int count = plan.Variant->EvaluationCount;
    for (int i = 0; i < count; ++i) {
        // Five points lie at 0, 0.25, 0.5, 0.75 and 1 of the way from StartT to EndT, which may
        // run backwards. A single one lies at StartT.
        float t = Lerp(plan.StartT, plan.EndT, static_cast<float>(i) / static_cast<float>(std::max(count - 1, 1)));
        buffer.push_back(SetY(spline.GetPoint(t), spline.GetPoint(0).y));
    }
}

RoadNavigationElement::EvaluationPlan RoadNavigationElement::CalculateEvaluationPlan(
    const Intersection& enter, const Intersection& exit) const {
    EvaluationPlan plan;
    if (enter.Side && exit.Side) plan = PlanBetweenSides(*enter.Side, *exit.Side);
    if (!plan.Variant && exit.Side) {
        // Planned from the exit back to the entry, so the two ends are swapped to make the points
        // run in the path's direction.
        plan = PlanFromSide(*exit.Side, enter.Position);
        std::swap(plan.StartT, plan.EndT);
    }
    if (!plan.Variant && enter.Side) plan = PlanFromSide(*enter.Side, exit.Position);
    return plan.Variant ? plan : PlanNearest(enter.Position, exit.Position);
}

RoadNavigationElement::EvaluationPlan RoadNavigationElement::PlanBetweenSides(
    RoadNavigationElementSide enter, RoadNavigationElementSide exit) const {
    for (const BezierPath& variant : _variants) {
        if (variant.EnterSide == enter && variant.ExitSide == exit) return {&variant, 0, 1};
        if (variant.EnterSide == exit && variant.ExitSide == enter) return {&variant, 1, 0};
    }
    return {};
}

// The spline's nearest point, seen from above, and its place on the spline.
static std::pair<Vector2, float> CalculateClosestSplineT(Vector2 position, const BezierSpline& spline) {
    float t = 0;
    Vector3 nearest = spline.FindNearestPointTo(ToXZ(position, spline.GetPoint(0).y), t);
    return {ToXZ(nearest), t};
}

// Of the curves that end on that side, the one that comes nearest to the point.
RoadNavigationElement::EvaluationPlan RoadNavigationElement::PlanFromSide(RoadNavigationElementSide side, Vector2 to) const {
    EvaluationPlan plan;
    float least = INFINITY;
    for (const BezierPath& variant : _variants) {
        if (variant.EnterSide != side && variant.ExitSide != side) continue;
        auto [nearest, t] = CalculateClosestSplineT(to, *variant.Spline);
        if (Distance(nearest, to) >= least) continue;
        least = Distance(nearest, to);
        plan = {&variant, variant.EnterSide == side ? 0.0f : 1.0f, t};
    }
    return plan;
}

RoadNavigationElement::EvaluationPlan RoadNavigationElement::PlanNearest(Vector2 enter, Vector2 exit) const {
    if (_variants.empty()) return {};
    const BezierPath& best = *std::ranges::min_element(_variants, {}, [&](const BezierPath& variant) {
        Vector2 a = ToXZ(variant.Spline->GetPoint(0)), b = ToXZ(variant.Spline->GetPoint(1));
        // A curve may be followed either way. For a path from x = 9 to 1 and a curve from 0 to 10,
        // the swap gives a cost of 1 + 1 instead of 9 + 9.
        if (Dot(exit - enter, b - a) < 0) std::swap(a, b);
        return Distance(a, enter) + Distance(b, exit);
    });
    return {&best, CalculateClosestSplineT(enter, *best.Spline).second, CalculateClosestSplineT(exit, *best.Spline).second};
}

} // namespace Vantor
