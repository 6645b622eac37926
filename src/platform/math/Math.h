#pragma once

#include <array>
#include <concepts>
#include <utility>
#include <vector>

namespace Vantor::Platform {

struct Vector2 {
    float x = 0, y = 0;
    float Length() const;
    friend constexpr bool operator==(Vector2, Vector2) = default;
    constexpr Vector2() = default;

    explicit constexpr Vector2(float both) : x(both), y(both) {}

    constexpr Vector2(float x, float y) : x(x), y(y) {}
};

struct Vector3 {
    float x = 0, y = 0, z = 0;
    float Length() const;
    friend constexpr bool operator==(Vector3, Vector3) = default;
    constexpr Vector3() = default;

    explicit constexpr Vector3(float all) : x(all), y(all), z(all) {}

    constexpr Vector3(float x, float y, float z) : x(x), y(y), z(z) {}
};

struct Color {
    float r = 0, g = 0, b = 0, a = 1;
    Color WithAlpha(float alpha) const;
    Color Shaded(float factor) const;
    friend constexpr bool operator==(Color, Color) = default;
};
template <class V>
concept Vector = std::same_as<V, Vector2> || std::same_as<V, Vector3>;
template <Vector V> V operator+(V a, V b);
template <Vector V> V operator-(V a, V b);
template <Vector V> V operator-(V v);
template <Vector V> V operator*(V a, V b);
template <Vector V> V operator*(V v, float factor);
template <Vector V> V operator*(float factor, V v);
template <Vector V> V operator/(V v, float divisor);
template <Vector V> V& operator+=(V& a, V b);
template <Vector V> V& operator-=(V& a, V b);
template <Vector V> V& operator*=(V& v, float factor);
template <Vector V> V& operator/=(V& v, float divisor);

struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;
    friend constexpr bool operator==(Quaternion, Quaternion) = default;
}; // a new one: no turn

Quaternion operator*(Quaternion outer, Quaternion inner);
Vector3 operator*(Quaternion rotation, Vector3 v);
Quaternion Inverse(Quaternion rotation);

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
    bool Contains(Vector2 point) const;
};

struct Matrix4 {
    std::array<float, 16> Columns{};
    Vector3 Point(Vector3 point) const;
    Matrix4 Inverse() const;
};

Matrix4 operator*(const Matrix4& outer, const Matrix4& inner);

struct CurveKey {
    float Time = 0, Value = 0, InSlope = 0, OutSlope = 0;
};

struct Curve {
    std::vector<CurveKey> Keys;
    float At(float time) const;
    float EndTime() const;
};

struct Gradient {
    std::vector<std::pair<float, Color>> Keys;
    Color At(float fraction) const;
};

inline constexpr float ToRadians = 0.017453292f, ToDegrees = 57.29578f;
inline constexpr Vector3 WorldUp{0, 1, 0};
Vector2 Normalize(Vector2 v);
Vector3 Normalize(Vector3 v);
Vector3 Flat(Vector3 v); // zero stays zero; Flat: without its height
float Dot(Vector2 a, Vector2 b);
float Dot(Vector3 a, Vector3 b);
Vector3 Cross(Vector3 a, Vector3 b);
float Distance(Vector2 a, Vector2 b);
float Distance(Vector3 a, Vector3 b);
bool Near(Vector3 a, Vector3 b);
float Angle(Vector3 a, Vector3 b);
float Angle(Quaternion a, Quaternion b);
float SignedAngle(Vector3 from, Vector3 to, Vector3 axis);
float Yaw(Vector3 direction);
float Heading(Vector3 direction); // atan2(x, z), clockwise from above; atan2(z, x), counter-clockwise
Quaternion FromEuler(Vector3 angles);
Vector3 ToEuler(Quaternion r);
Quaternion AngleAxis(float angle, Vector3 axis);
std::pair<float, Vector3> ToAngleAxis(Quaternion r);
Quaternion LookRotation(Vector3 forward, Vector3 up = WorldUp);
Quaternion FromTo(Vector3 from, Vector3 to);
Quaternion Slerp(Quaternion a, Quaternion b, float t);
Quaternion Blend(Quaternion a, Quaternion b, float t);
float Clamp01(float value);
float Lerp(float a, float b, float t);
Vector2 Lerp(Vector2 a, Vector2 b, float t);
Vector3 Lerp(Vector3 a, Vector3 b, float t);
Color Lerp(Color a, Color b, float t);
float MoveTowards(float from, float to, float step);
Vector3 MoveTowards(Vector3 from, Vector3 to, float step);
float ShorterTurn(float fromYaw, float toYaw);
float TurnTowards(float fromYaw, float toYaw, float most);
Quaternion TurnTowards(Quaternion from, Quaternion to, float most); // the first: -180 to 180
float RoundEven(float value);
int ToInt(double value);
int Mod(int value, int divisor);
Vector3 ToHsv(Color color);
Color FromHsv(Vector3 hsv);

} // namespace Vantor::Platform
