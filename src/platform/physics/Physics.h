#pragma once

#include "platform/base/Ref.h"
#include "platform/math/Math.h"

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>

namespace Vantor::Platform {

class Collider;
using LayerMask = uint32_t; // one bit a layer

struct PhysicsSettings {
    Vector3 Gravity{0, -9.81f, 0};
    std::array<LayerMask, 32> Meets{}; // row a, bit b: layers a and b touch
    LayerMask Solid = 0; // moving bodies never pass through these layers, at any speed
    LayerMask Footing = 0; // what people stand and cars drive on
};

struct PhysicsMaterial {
    std::string Id;
    float Friction = 0.5f, Bounce = 0;
};

// The shape of a query or collider, around its own center.
class Shape {
public:
    enum class Kind : uint8_t { Sphere, Box, Capsule };

    static Shape Sphere(float radius) { return {Kind::Sphere, {}, {}, radius}; }

    static Shape Box(Vector3 halfSize) { return {Kind::Box, -halfSize, halfSize}; }

    static Shape Capsule(Vector3 from, Vector3 to, float radius) { return {Kind::Capsule, from, to, radius}; } // relative to the center

    friend bool operator==(const Shape&, const Shape&) = default;

    // Internal to the platform. From and To are two corners of a box, or the ends of a capsule.
    Kind Is = Kind::Sphere;
    Vector3 From, To;
    float Radius = 0;
};

enum class Triggers : uint8_t { Hit, Skip };

struct Hit {
    Vector3 Point, Normal; // the normal faces the cast's origin
    float Distance = 0;
    Ref<Collider> What;
    template <class T> T* Find() const; // like Collider::Find; null if the collider is destroyed
};

// Physics queries. They see the poses of the last step and everything placed since. A ray does not hit a collider that contains its start;
// triangle meshes are hit from both sides. Directions need not be normalized; a zero direction finds nothing.
struct Physics {
    static void SetUp(const PhysicsSettings& settings);
    static const PhysicsSettings& Settings();

    static std::optional<Hit> CastRay(const Ray& ray, float length, LayerMask layers, Triggers triggers = Triggers::Hit);
    static std::span<Hit> CastRayAll(
        const Ray& ray, float length, LayerMask layers, std::span<Hit> buffer, Triggers triggers = Triggers::Hit);

    // Sweep skips colliders that touch the shape at its start; SweepAll reports them at distance 0.
    static std::optional<Hit> Sweep(
        const Shape& shape, const Pose& start, Vector3 direction, float length, LayerMask layers, Triggers triggers = Triggers::Hit);
    static std::span<Hit> SweepAll(const Shape& shape, const Pose& start, Vector3 direction, float length, LayerMask layers,
        std::span<Hit> buffer, Triggers triggers = Triggers::Hit);

    static std::span<Ref<Collider>> Overlap(
        const Shape& shape, const Pose& place, LayerMask layers, std::span<Ref<Collider>> buffer, Triggers triggers = Triggers::Hit);
    static bool Touches(const Shape& shape, const Pose& place, LayerMask layers, Triggers triggers = Triggers::Hit);

    static float GroundBelow(Vector3 feet, float radius, float reach, LayerMask layers); // the distance to walkable ground, at most reach

    static void IgnorePair(Collider& a, Collider& b, bool ignored); // lasts until undone, also while they are disabled
};

} // namespace Vantor::Platform
