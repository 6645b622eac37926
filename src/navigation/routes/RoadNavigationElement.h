#pragma once

#include "core/geometry/BezierSpline.h"

#include <array>
#include <optional>
#include <span>
#include <vector>

namespace Vantor {

enum class RoadNavigationElementSide : uint8_t { Left, Up, Right, Down }; // -x, +z, +x, -z of the element

class RoadNavigationElement;

// Where a path enters, leaves, begins in or ends in a road tile.
struct RoadNavigationElementIntersection {
    const RoadNavigationElement* Element = nullptr;
    Vector2 Position;
    float PathSegmentPlace = 0; // the index of the path's segment, plus the fraction along it
    std::optional<RoadNavigationElementSide> Side; // empty if the point is inside the tile
};

// A road tile: a rectangle with the curves that a route may take through it.
class RoadNavigationElement final : public Component {
public:
    using Intersection = RoadNavigationElementIntersection;

    struct BezierPath {
        Ref<BezierSpline> Spline;
        RoadNavigationElementSide EnterSide{}, ExitSide{}; // at the spline's start and end
        int EvaluationCount = 2; // points laid along it
    };

    void FindPathIntersections(std::span<const Vector3> pathPoints, std::vector<Intersection>& buffer) const; // appends
    void AddPoints(std::span<const Intersection> intersections, std::vector<Vector3>& buffer) const; // this tile's crossings, in order

    static void Describe(Describer<RoadNavigationElement>& type) {
        type.Fields<&RoadNavigationElement::_variants, &RoadNavigationElement::_size, &RoadNavigationElement::_shift>();
    }

private:
    struct EvaluationPlan {
        const BezierPath* Variant = nullptr;
        float StartT = 0, EndT = 0;
    };

    std::array<Vector2, 4> CalculateQuadPoints() const; // clockwise; edge i lies on side i
    EvaluationPlan CalculateEvaluationPlan(const Intersection& enter, const Intersection& exit) const;
    EvaluationPlan PlanBetweenSides(RoadNavigationElementSide enter, RoadNavigationElementSide exit) const;
    EvaluationPlan PlanFromSide(RoadNavigationElementSide side, Vector2 to) const;
    EvaluationPlan PlanNearest(Vector2 enter, Vector2 exit) const;

    std::vector<BezierPath> _variants;
    Vector2 _size, _shift; // m along its own x and z: half extents, and where their middle lies
};

} // namespace Vantor
