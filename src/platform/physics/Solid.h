#pragma once

#include "platform/physics/MeshSolids.h"
#include "platform/physics/Physics.h"

#include <memory>
#include <optional>
#include <variant>

namespace Vantor::Platform {

Box BoundsOf(const Box& box, const btTransform& place); // along the world's axes

// The geometry of one collider, or of a query, at its real size and in a frame of its own.
class Solid {
public:
    explicit Solid(const Shape& shape, Vector3 center = {}, Vector3 scale = Vector3(1));
    Solid(const std::shared_ptr<const Mesh>& mesh, bool isConvex, Vector3 center, Vector3 scale);

    const btTransform& Frame() const { return _frame; } // relative to its object, or to a query's center

    const Box& LocalBounds() const { return _bounds; } // in its frame

    Box BoundsAt(const btTransform& place) const { return BoundsOf(_bounds, place); }

    bool IsSheet() const { return std::holds_alternative<std::shared_ptr<const TriangleSheet>>(_is); }

    const CapsuleSolid* AsCapsule() const { return std::get_if<CapsuleSolid>(&_is); } // spheres too

    const BoxSolid* AsBox() const { return std::get_if<BoxSolid>(&_is); }

    std::unique_ptr<btCollisionShape> MakeShape() const; // must not outlive the solid

    // This and the following queries work in the solid's frame. A ray from inside hits nothing.
    std::optional<Impact> CastRay(Vector3 from, Vector3 direction, float length) const;
    Vector3 Closest(Vector3 point) const; // a point inside is returned unchanged

    // Calls take(impact) for a moving sphere's first touch: once, or for a triangle mesh once for each triangle.
    template <class F> void SweepSphere(Vector3 from, float radius, Vector3 direction, float length, F&& take) const {
        auto sweep = [&](const auto& solid) {
            if (std::optional<Impact> impact = Platform::SweepSphere(solid, from, radius, direction, length)) take(*impact);
        };
        if (auto* sheet = std::get_if<std::shared_ptr<const TriangleSheet>>(&_is)) {
            Vector3 to = from + direction * length, around(radius);
            (*sheet)->EachTriangle(Least(from, to) - around, Most(from, to) + around, sweep);
        } else if (auto* capsule = std::get_if<CapsuleSolid>(&_is))
            sweep(*capsule);
        else if (auto* box = std::get_if<BoxSolid>(&_is))
            sweep(*box);
        else
            sweep(*std::get_if<HullSolid>(&_is));
    }

    template <class F> void EachTriangle(Vector3 least, Vector3 most, F&& visit) const { // triangle meshes only
        (*std::get_if<std::shared_ptr<const TriangleSheet>>(&_is))->EachTriangle(least, most, visit);
    }

private:
    std::variant<CapsuleSolid, BoxSolid, HullSolid, std::shared_ptr<const TriangleSheet>> _is;
    btTransform _frame;
    Box _bounds;
};

} // namespace Vantor::Platform
