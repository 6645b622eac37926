/*
 * A two-component vector for ground positions that converts implicitly from the plane and world
 * vectors and back to the latter. Going through it drops the height, so a world vector that makes
 * the round trip returns with y at 0. The operations are plain component arithmetic without range
 * checks, and they return new values, except Normalize, which changes the vector in place.
 */
#pragma once

#include "core/Core.h"
#include "platform/base/Text.h"
#include "platform/math/Math.h"

#include <cmath>
#include <limits>
#include <string>

namespace Vantor {

// A position on the ground, without height. `up` is the world's forward.
struct Vector2z {
    float x = 0, z = 0;

    // Only declared here, because the type is still incomplete inside its own body; the values
    // follow after the struct.
    static const Vector2z zero, one, up, down, left, right, positiveInfinity, negativeInfinity;

    constexpr Vector2z() = default;

    constexpr Vector2z(float x, float z) : x(x), z(z) {}

    // The plane's y becomes z.
    constexpr Vector2z(Vector2 v) : x(v.x), z(v.y) {}

    constexpr Vector2z(Vector3 v) : x(v.x), z(v.z) {}

    constexpr operator Vector3() const { return {x, 0, z}; }

    // Enough for comparing lengths, without the cost of a root.
    constexpr float sqrMagnitude() const { return x * x + z * z; }

    float magnitude() const { return std::sqrt(sqrMagnitude()); }

    void Normalize() { *this = normalized(); } // a zero vector gives NaN

    Vector2z normalized() const { return {x / magnitude(), z / magnitude()}; }

    std::string ToString() const { return Format("({0:F1}, {1:F1})", x, z); }

    // The format goes into both places: "F2" builds "({0:F2}, {1:F2})".
    std::string ToString(const std::string& format) const { return Format("({0:" + format + "}, {1:" + format + "})", x, z); }

    // The share is not clamped: from 0 to 10, a share of 1.5 gives 15.
    static constexpr Vector2z Lerp(Vector2z a, Vector2z b, float t) { return b * t + a * (1 - t); }

    static constexpr float Dot(Vector2z a, Vector2z b) { return a.x * b.x + a.z * b.z; }

    // Positive when b lies counter-clockwise from a, with x to the right and z up: right and up
    // give 1.
    static constexpr float Cross(Vector2z a, Vector2z b) { return a.x * b.z - a.z * b.x; }

    friend constexpr Vector2z operator+(Vector2z a, Vector2z b) { return {a.x + b.x, a.z + b.z}; }

    friend constexpr Vector2z operator-(Vector2z a, Vector2z b) { return {a.x - b.x, a.z - b.z}; }

    friend constexpr Vector2z operator-(Vector2z a) { return {-a.x, -a.z}; }

    friend constexpr Vector2z operator*(Vector2z a, Vector2z b) { return {a.x * b.x, a.z * b.z}; }

    // Divides component by component, so a zero in b gives infinity or NaN there.
    friend constexpr Vector2z operator/(Vector2z a, Vector2z b) { return {a.x / b.x, a.z / b.z}; }

    friend constexpr Vector2z operator*(Vector2z a, float d) { return {a.x * d, a.z * d}; }

    friend constexpr Vector2z operator*(float d, Vector2z a) { return a * d; }

    friend constexpr Vector2z operator/(Vector2z a, float d) { return {a.x / d, a.z / d}; }

    // Compares exactly, without tolerance, so results of different calculations may differ by
    // rounding.
    friend constexpr bool operator==(Vector2z, Vector2z) = default;
};

inline constexpr Vector2z Vector2z::zero{0, 0}, Vector2z::one{1, 1}, Vector2z::up{0, 1}, Vector2z::down{0, -1}, Vector2z::left{-1, 0},
    Vector2z::right{1, 0}, Vector2z::positiveInfinity{INFINITY, INFINITY}, Vector2z::negativeInfinity{-INFINITY, -INFINITY};

} // namespace Vantor
