#pragma once

#include <array>
#include <cmath>
#include <concepts>
#include <cstdint>
#include <utility>
#include <vector>

namespace Vantor::Platform {

// Units are metres and degrees; X is right, Y up, Z forward.

struct Vector2 {
    float x = 0, y = 0;

    constexpr Vector2() = default;

    explicit constexpr Vector2(float both) : x(both), y(both) {}

    constexpr Vector2(float x, float y) : x(x), y(y) {}

    float Length() const { return std::sqrt(x * x + y * y); }

    friend constexpr bool operator==(Vector2, Vector2) = default;
};

struct Vector3 {
    float x = 0, y = 0, z = 0;

    constexpr Vector3() = default;

    explicit constexpr Vector3(float all) : x(all), y(all), z(all) {}

    constexpr Vector3(float x, float y, float z) : x(x), y(y), z(z) {}

    float Length() const { return std::sqrt(x * x + y * y + z * z); }

    friend constexpr bool operator==(Vector3, Vector3) = default;
};

template <class V>
concept Vector = std::same_as<V, Vector2> || std::same_as<V, Vector3>;

constexpr Vector2 operator+(Vector2 a, Vector2 b) { return {a.x + b.x, a.y + b.y}; }

constexpr Vector3 operator+(Vector3 a, Vector3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }

constexpr Vector2 operator-(Vector2 a, Vector2 b) { return {a.x - b.x, a.y - b.y}; }

constexpr Vector3 operator-(Vector3 a, Vector3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }

constexpr Vector2 operator-(Vector2 v) { return {-v.x, -v.y}; }

constexpr Vector3 operator-(Vector3 v) { return {-v.x, -v.y, -v.z}; }

constexpr Vector2 operator*(Vector2 a, Vector2 b) { return {a.x * b.x, a.y * b.y}; }

constexpr Vector3 operator*(Vector3 a, Vector3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }

template <Vector V> constexpr V operator*(V v, float factor) { return v * V(factor); }

template <Vector V> constexpr V operator*(float factor, V v) { return v * V(factor); }

constexpr Vector2 operator/(Vector2 v, float divisor) { return {v.x / divisor, v.y / divisor}; }

constexpr Vector3 operator/(Vector3 v, float divisor) { return {v.x / divisor, v.y / divisor, v.z / divisor}; }

template <Vector V> constexpr V& operator+=(V& a, V b) { return a = a + b; }

template <Vector V> constexpr V& operator-=(V& a, V b) { return a = a - b; }

template <Vector V> constexpr V& operator*=(V& v, float factor) { return v = v * factor; }

template <Vector V> constexpr V& operator/=(V& v, float divisor) { return v = v / divisor; }

inline constexpr float ToRadians = 0.017453292f, ToDegrees = 57.29578f;
inline constexpr Vector3 WorldUp{0, 1, 0};

constexpr float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }

constexpr float Dot(Vector3 a, Vector3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }

constexpr Vector3 Cross(Vector3 a, Vector3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }

template <Vector V> float Distance(V a, V b) { return (a - b).Length(); }

constexpr Vector3 Flat(Vector3 v) { return {v.x, 0, v.z}; } // without its height

constexpr bool Near(Vector3 a, Vector3 b) { return Dot(a - b, a - b) < 1e-10f; }

// A vector that is nearly zero becomes zero.
template <Vector V> V Normalize(V v) {
    float length = v.Length();
    return length > 1e-5f ? v / length : V();
}

float Angle(Vector3 a, Vector3 b); // 0 to 180; 0 when one of them is zero
float SignedAngle(Vector3 from, Vector3 to, Vector3 axis);
float Yaw(Vector3 direction); // degrees from forward, clockwise seen from above
float Heading(Vector3 direction); // degrees from right, counter-clockwise

struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1; // the identity

    friend constexpr bool operator==(Quaternion, Quaternion) = default;
};

constexpr Quaternion operator*(Quaternion outer, Quaternion inner) {
    const auto& [x, y, z, w] = outer;
    return {w * inner.x + x * inner.w + y * inner.z - z * inner.y, w * inner.y + y * inner.w + z * inner.x - x * inner.z,
        w * inner.z + z * inner.w + x * inner.y - y * inner.x, w * inner.w - x * inner.x - y * inner.y - z * inner.z};
}

constexpr Vector3 operator*(Quaternion rotation, Vector3 v) {
    Vector3 axis{rotation.x, rotation.y, rotation.z};
    Vector3 twice = Cross(axis, v) * 2;
    return v + twice * rotation.w + Cross(axis, twice);
}

constexpr Quaternion Inverse(Quaternion rotation) { return {-rotation.x, -rotation.y, -rotation.z, rotation.w}; }

Quaternion FromEuler(Vector3 angles); // turns about z first, then x, then y
Vector3 ToEuler(Quaternion rotation); // each from 0 up to 360
Quaternion AngleAxis(float angle, Vector3 axis);
std::pair<float, Vector3> ToAngleAxis(Quaternion rotation); // the angle from 0 to 360
Quaternion LookRotation(Vector3 forward, Vector3 up = WorldUp); // the identity if forward is zero
Quaternion FromTo(Vector3 from, Vector3 to); // by the shortest arc
float Angle(Quaternion a, Quaternion b); // 0 to 180
Quaternion Slerp(Quaternion a, Quaternion b, float t); // at an even speed
Quaternion Blend(Quaternion a, Quaternion b, float t); // normalized lerp: cheaper, a little faster in the middle
Quaternion TurnTowards(Quaternion from, Quaternion to, float mostDegrees); // never overshoots

float ShorterTurn(float fromYaw, float toYaw); // -180 to 180
float TurnTowards(float fromYaw, float toYaw, float most);

constexpr float Clamp01(float value) { return value > 0 ? value < 1 ? value : 1 : 0; } // NaN gives 0

// The inverse of Lerp, clamped: 0 at `from`, 1 at `to`, and 0 if the two are equal.
constexpr float ShareBetween(float from, float to, float value) { return from == to ? 0 : Clamp01((value - from) / (to - from)); }

template <Vector V> constexpr V ClosestOnSegment(V from, V to, V point) {
    V along = to - from;
    float square = Dot(along, along);
    return square > 0 ? from + along * Clamp01(Dot(point - from, along) / square) : from;
}

constexpr float Lerp(float a, float b, float t) { return a + (b - a) * t; } // not clamped

template <Vector V> constexpr V Lerp(V a, V b, float t) { return a + (b - a) * t; }

float MoveTowards(float from, float to, float step); // never overshoots
Vector3 MoveTowards(Vector3 from, Vector3 to, float step);

float RoundEven(float value); // halves go to the even neighbour
int ToInt(double value); // truncates; values out of range give INT_MIN

constexpr int Mod(int value, int divisor) { // never negative
    int rest = value % divisor;
    return rest < 0 ? rest + (divisor < 0 ? -divisor : divisor) : rest;
}

struct Color {
    float r = 0, g = 0, b = 0, a = 1;

    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }

    constexpr Color Shaded(float factor) const { return {r * factor, g * factor, b * factor, a}; }

    friend constexpr bool operator==(Color, Color) = default;
};

constexpr Color Lerp(Color a, Color b, float t) { return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)}; }

uint32_t Packed(Color color); // a byte each: red the lowest, then green, blue, alpha
Vector3 ToHsv(Color color); // hue, saturation, value, each 0 to 1
Color FromHsv(Vector3 hsv);

struct Pose {
    Vector3 Position{};
    Quaternion Rotation{};
};

struct Ray {
    Vector3 From, Direction;
};

struct Box {
    Vector3 Center, HalfSize;
};

struct Rect {
    Vector2 Min, Size;

    constexpr bool Contains(Vector2 point) const {
        return point.x >= Min.x && point.y >= Min.y && point.x < Min.x + Size.x && point.y < Min.y + Size.y;
    }
};

// Column-major, as the graphics card reads it. The default is all zeros.
struct Matrix4 {
    std::array<float, 16> Columns{};

    Vector3 Point(Vector3 point) const; // divided by the fourth coordinate, for projections
    Matrix4 Inverse() const; // all zeros if it is singular
};

Matrix4 operator*(const Matrix4& outer, const Matrix4& inner);

struct CurveKey {
    float Time = 0, Value = 0, InSlope = 0, OutSlope = 0; // an infinite slope holds the value up to the next key
};

// A smooth curve through its keys, constant before the first and after the last.
struct Curve {
    std::vector<CurveKey> Keys;

    float At(float time) const;
    float EndTime() const;
};

struct Gradient {
    std::vector<std::pair<float, Color>> Keys;

    Color At(float fraction) const;
};

} // namespace Vantor::Platform
