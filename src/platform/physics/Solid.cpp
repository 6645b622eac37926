/*
 * Turns a shape or a mesh into geometry at its real size and answers ray and closest-point queries
 * on it. The constructors work the scale into the sizes, so the frame holds only a rotation and a
 * position. They also pick one alternative of a variant, on which MakeShape and the queries then
 * branch. A sphere is kept as a capsule whose two ends coincide.
 */
#include "platform/physics/Solid.h"

#include "platform/view/Mesh.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace Vantor::Platform {

namespace {

constexpr float HullMargin = 0.01f; // how far the library keeps things off a convex piece

Vector3 Abs(Vector3 v) { return {std::abs(v.x), std::abs(v.y), std::abs(v.z)}; }

float Largest(Vector3 v) { return std::max({v.x, v.y, v.z}); }

} // namespace

Box BoundsOf(const Box& box, const btTransform& place) {
    const btMatrix3x3& turn = place.getBasis();
    // A row of the rotation tells how much each local axis adds to one world axis; absolute values
    // pick the farthest corner. Half sizes (2, 1, 1) turned 90 degrees about y become (1, 1, 2).
    auto reach = [&](int axis) { return Dot(Abs(From(turn[axis])), box.HalfSize); };
    return {From(place * To(box.Center)), {reach(0), reach(1), reach(2)}};
}

Solid::Solid(const Shape& shape, Vector3 center, Vector3 scale) {
    // The ends keep the sign of the scale, so a mirrored shape moves to the other side, while
    // sizes use its absolute value.
    Vector3 size = Abs(scale), from = shape.From * scale, to = shape.To * scale;
    _frame = btTransform(btQuaternion::getIdentity(), To(center * scale + (from + to) / 2));
    if (shape.Is == Shape::Kind::Box) {
        _is = BoxSolid{Abs(to - from) / 2};
        _bounds = {{}, Abs(to - from) / 2};
        return;
    }
    // The library's capsules stand upright in their frame.
    Vector3 along = to - from;
    // With scale (2, 3, 1) and radius 0.5, an upright capsule gets radius 1 from x and z, and a
    // sphere gets 1.5 from the largest axis.
    float half = along.Length() / 2, radius = shape.Radius * (half > 0 ? std::max(size.x, size.z) : Largest(size));
    // A sphere has no direction to turn to and keeps the identity.
    if (half > 0) _frame.setRotation(To(FromTo(WorldUp, along)));
    _is = CapsuleSolid{{0, -half, 0}, {0, half, 0}, radius};
    _bounds = {{}, {radius, radius + half, radius}};
}

Solid::Solid(const std::shared_ptr<const Mesh>& mesh, bool isConvex, Vector3 center, Vector3 scale)
    : _frame(btQuaternion::getIdentity(), To(center * scale)) {
    if (isConvex) {
        HullSolid hull{HullOf(mesh, scale)};
        // The bounds must be taken before the hull is moved from. Unlike those of a box or
        // capsule, they may be centered away from the frame's origin.
        _bounds = BoxAround(hull.Shape->Points);
        _is = std::move(hull);
    } else {
        auto sheet = SheetOf(mesh, scale);
        _bounds = BoxAround(sheet->Points());
        _is = std::move(sheet);
    }
}

std::unique_ptr<btCollisionShape> Solid::MakeShape() const {
    if (auto* sheet = std::get_if<std::shared_ptr<const TriangleSheet>>(&_is)) return (*sheet)->MakeShape();
    if (auto* box = std::get_if<BoxSolid>(&_is)) return std::make_unique<btBoxShape>(To(box->HalfSize));
    if (auto* capsule = std::get_if<CapsuleSolid>(&_is)) {
        if (capsule->From == capsule->To) return std::make_unique<btSphereShape>(capsule->Radius);
        // The library's height runs between the centers of the two round ends, without the radii.
        return std::make_unique<btCapsuleShape>(capsule->Radius, capsule->To.y - capsule->From.y);
    }
    auto hull = std::make_unique<btConvexHullShape>();
    // Passing false puts off the bounds, which are then computed once for all points.
    for (Vector3 point : std::get_if<HullSolid>(&_is)->Shape->Points) hull->addPoint(To(point), false);
    hull->recalcLocalAabb();
    hull->setMargin(HullMargin);
    return hull;
}

std::optional<Impact> Solid::CastRay(Vector3 from, Vector3 direction, float length) const {
    if (auto* box = std::get_if<BoxSolid>(&_is)) return box->CastRay(from, direction, length);
    if (auto* capsule = std::get_if<CapsuleSolid>(&_is)) return capsule->CastRay(from, direction, length);
    if (auto* hull = std::get_if<HullSolid>(&_is)) return hull->CastRay(from, direction, length);

    std::optional<Impact> nearest;
    std::get_if<std::shared_ptr<const TriangleSheet>>(&_is)->get()->EachAlongRay(
        from, from + direction * length, [&](const TriangleSolid& triangle) {
            // Each hit shortens the ray for the triangles after it: after a hit at 3 on a ray of
            // 10, only hits up to 3 count.
            std::optional<Impact> impact = triangle.CastRay(from, direction, nearest ? nearest->Distance : length);
            if (impact) nearest = impact;
        });
    return nearest;
}

Vector3 Solid::Closest(Vector3 point) const {
    if (auto* box = std::get_if<BoxSolid>(&_is)) return box->Closest(point);
    if (auto* capsule = std::get_if<CapsuleSolid>(&_is)) return capsule->Closest(point);
    if (auto* hull = std::get_if<HullSolid>(&_is)) return hull->Closest(point);

    Vector3 closest = point;
    float least = std::numeric_limits<float>::infinity();
    // The box covers the whole mesh, so the cost grows with its number of triangles. A mesh
    // without triangles gives the point back.
    EachTriangle(_bounds.Center - _bounds.HalfSize, _bounds.Center + _bounds.HalfSize, [&](const TriangleSolid& triangle) {
        Vector3 candidate = triangle.Closest(point);
        float square = Dot(point - candidate, point - candidate);
        if (square < least) {
            least = square;
            closest = candidate;
        }
    });
    return closest;
}

} // namespace Vantor::Platform
