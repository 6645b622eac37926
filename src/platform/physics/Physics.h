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

struct PhysicsSettings { // row a, bit b of Meets: layers a and b touch
    Vector3 Gravity{0, -9.81f, 0};
    std::array<std::string_view, 32> LayerNames{};
    std::array<LayerMask, 32> Meets{};
    LayerMask Solid = 0, Footing = 0;
};

struct PhysicsMaterial {
    std::string Id;
    float Friction = 0.5f, Bounce = 0;
};

class Shape {
public: // of a query or a collider
    static Shape Sphere(float radius);
    static Shape Box(Vector3 halfSize);
    static Shape Capsule(Vector3 from, Vector3 to, float radius); // ends relative to the center
};
enum class Triggers : uint8_t { Hit, Skip };

struct Hit {
    Vector3 Point, Normal;
    float Distance = 0;
    Ref<Collider> What;
    template <class T> T* Find() const; // the car, character or node it belongs to; gone by now: none
};

struct Physics {
    static void SetUp(const PhysicsSettings& settings);
    static std::optional<Hit> CastRay(const Ray& ray, float length, LayerMask layers, Triggers triggers = Triggers::Hit);
    static std::span<Hit> CastRayAll(
        const Ray& ray, float length, LayerMask layers, std::span<Hit> buffer, Triggers triggers = Triggers::Hit);
    static std::optional<Hit> Sweep(
        const Shape& shape, const Pose& start, Vector3 direction, float length, LayerMask layers, Triggers triggers = Triggers::Hit);
    static std::span<Hit> SweepAll(const Shape& shape, const Pose& start, Vector3 direction, float length, LayerMask layers,
        std::span<Hit> buffer, Triggers triggers = Triggers::Hit);
    static std::span<Ref<Collider>> Overlap(
        const Shape& shape, const Pose& place, LayerMask layers, std::span<Ref<Collider>> buffer, Triggers triggers = Triggers::Hit);
    static bool Touches(const Shape& shape, const Pose& place, LayerMask layers, Triggers triggers = Triggers::Hit);
    static float GroundBelow(Vector3 feet, float radius, float reach, LayerMask layers); // to the nearest face that carries; none: reach
    static void IgnorePair(Collider& a, Collider& b, bool ignored);
};

} // namespace Vantor::Platform
