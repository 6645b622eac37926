#pragma once

#include "platform/math/Bounds.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <optional>
#include <vector>

// Rays, points and moving spheres against single solids, each around its own origin. No library here: these are asked hundreds of times
// a step, and their answers are exact.
namespace Vantor::Platform {

struct Impact {
    float Distance = 0; // along the way
    Vector3 Normal; // unit length, against the way
};

struct Triangle {
    Vector3 A, B, C;
};

// A convex piece: its corners, the triangles between them, and where each of those looks.
struct Hull {
    std::vector<Vector3> Points, Normals;
    std::vector<Triangle> Faces;
};

struct BoxSolid {
    Vector3 HalfSize;
    std::optional<Impact> CastRay(Vector3 from, Vector3 direction, float length) const; // from inside: none
    Vector3 Closest(Vector3 point) const; // a point inside is its own
    float NearestPart(Vector3 from, Vector3 to) const; // of a line, 0 to 1: where it comes nearest
};

struct CapsuleSolid { // a sphere, where both ends are one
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

// Surfaces that a moving shape presses in less than this do not stop it: it may slide along what it rests on.
inline constexpr float Skin = 0.001f;

// Where a sphere first touches. If that is at its start, the distance tells how deep: 0 or less.
// The distance to a convex thing has no dents along a line, so stepping to where its slope would meet zero never steps too far.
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
        if (approach < 1e-6f) return {}; // it slides along
        if (gap < closeEnough * approach) {
            float back = std::min(Skin / approach, std::sqrt(2 * radius * Skin)); // to where it first touched: on an edge that is near
            return Impact{std::max(way - back, Skin / 100), normal};
        }
        way += gap / approach;
        if (way > length) return {};
    }
    return {};
}

} // namespace Vantor::Platform
