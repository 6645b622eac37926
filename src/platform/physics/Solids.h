#pragma once

#include "platform/math/Bounds.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <optional>
#include <vector>

// Ray, point and sphere queries against single solids, each in its own frame. They run hundreds of times a step, so we compute them exactly
// and without the library.
namespace Vantor::Platform {

struct Impact {
    float Distance = 0; // along the cast
    Vector3 Normal; // unit length, facing the cast
};

struct Triangle {
    Vector3 A, B, C;
};

// A convex hull: its corners, its triangles and their normals.
struct Hull {
    std::vector<Vector3> Points, Normals;
    std::vector<Triangle> Faces;
};

struct BoxSolid {
    Vector3 HalfSize;
    std::optional<Impact> CastRay(Vector3 from, Vector3 direction, float length) const; // a ray from inside hits nothing
    Vector3 Closest(Vector3 point) const; // a point inside is returned unchanged
    float NearestPart(Vector3 from, Vector3 to) const; // the fraction of a segment, 0 to 1, that is nearest to the box
};

struct CapsuleSolid { // a sphere if both ends are equal
    Vector3 From, To;
    float Radius = 0;
    std::optional<Impact> CastRay(Vector3 from, Vector3 direction, float length) const;
    Vector3 Closest(Vector3 point) const;
};

struct HullSolid {
    std::shared_ptr<const Hull> Shape;
    std::optional<Impact> CastRay(Vector3 from, Vector3 direction, float length) const;
    Vector3 Closest(Vector3 point) const;
};

struct TriangleSolid {
    Triangle Corners;
    std::optional<Impact> CastRay(Vector3 from, Vector3 direction, float length) const; // from both sides
    Vector3 Closest(Vector3 point) const;
};

// A moving shape ignores penetration of less than this, in metres, so that it can slide along what it rests on.
inline constexpr float Skin = 0.001f;

// Finds where a moving sphere first touches a solid. If it touches at the start, the distance is minus the depth.
// The distance to a convex solid is a convex function along a line, so these Newton steps never overshoot.
template <class Solid> std::optional<Impact> SweepSphere(const Solid& solid, Vector3 from, float radius, Vector3 direction, float length) {
    constexpr float closeEnough = 0.0001f;
    float way = 0;
    for (int i = 0; i < 32; ++i) {
        Vector3 center = from + direction * way;
        Vector3 apart = center - solid.Closest(center);
        float distance = apart.Length();
        float gap = distance - radius + Skin;
        Vector3 normal = distance > 0 ? apart / distance : -direction;
        float approach = -Dot(normal, direction);
        if (way == 0 && gap < closeEnough) return Impact{std::min(distance - radius, 0.0f), normal};
        if (approach < 1e-6f) return {}; // moving parallel or away
        if (gap < closeEnough * approach) {
            float back = std::min(Skin / approach, std::sqrt(2 * radius * Skin)); // takes the skin back out; limited for grazing hits
            return Impact{std::max(way - back, Skin / 100), normal};
        }
        way += gap / approach;
        if (way > length) return {};
    }
    return {};
}

} // namespace Vantor::Platform
