#pragma once

#include "core/Core.h"
#include "core/geometry/Vector2z.h"
#include "platform/math/Math.h"

#include <vector>

namespace Vantor {

// One component replaced, raised or multiplied

constexpr Vector3 Set(Vector3 obj, Vector2 v) { return {v.x, v.y, obj.z}; }

constexpr Vector3 Set(Vector3 obj, Vector2z v) { return {v.x, obj.y, v.z}; }

constexpr Vector3 Set(Vector3, Vector2 v, float z) { return {v.x, v.y, z}; }

constexpr Vector2 SetX(Vector2 obj, float xVal) { return {xVal, obj.y}; }

constexpr Vector2 SetY(Vector2 obj, float yVal) { return {obj.x, yVal}; }

constexpr Vector3 SetZ(Vector2 obj, float zVal) { return {obj.x, obj.y, zVal}; }

constexpr Vector3 SetX(Vector3 obj, float value) { return {value, obj.y, obj.z}; }

constexpr Vector3 SetY(Vector3 obj, float value) { return {obj.x, value, obj.z}; }

constexpr Vector3 SetZ(Vector3 obj, float value) { return {obj.x, obj.y, value}; }

template <Vector V> constexpr V IncX(V obj, float value) { return SetX(obj, obj.x + value); } // not used in this city

template <Vector V> constexpr V IncY(V obj, float value) { return SetY(obj, obj.y + value); }

constexpr Vector3 IncZ(Vector3 obj, float value) { return SetZ(obj, obj.z + value); } // not used in this city

template <Vector V> constexpr V MultX(V v, float val) { return SetX(v, v.x * val); } // not used in this city

template <Vector V> constexpr V MultY(V v, float val) { return SetY(v, v.y * val); } // not used in this city

constexpr Vector3 MultZ(Vector3 v, float val) { return SetZ(v, v.z * val); } // not used in this city

constexpr Vector3 LerpPerComponent(Vector3 a, Vector3 b, Vector3 t) { // not used in this city
    return a + (b - a) * Vector3(Clamp01(t.x), Clamp01(t.y), Clamp01(t.z));
}

// Lengths. A zero vector stays zero.

template <Vector V> V SetLength(V v, float length) {
    float old = v.Length();
    return old > 1e-5f ? v * (length / old) : v;
}

template <Vector V> V IncLength(V v, float added) { return SetLength(v, v.Length() + added); } // not used in this city

template <Vector V> V ClampLength(V v, float length) { return Dot(v, v) > length * length ? SetLength(v, length) : v; }

Vector2 ClampLength(Vector2 vector, float minLength, float maxLength); // maps lengths between the two to 0 to 1, as for a stick

// The ground: x and z of the world are x and y of the plane

constexpr Vector2 ToXZ(Vector3 v) { return {v.x, v.z}; }

constexpr Vector3 ToXZ(Vector2 v, float height) { return {v.x, height, v.y}; }

constexpr Rect ToXZ(const Box& box) { return {ToXZ(box.Center - box.HalfSize), ToXZ(box.HalfSize * 2)}; }

constexpr Vector2 ToVector2(Vector2z v) { return {v.x, v.z}; } // not used in this city

bool IsInSquareXZ(Vector3 position, Vector3 transformPosition, Vector2 squareSize); // half sizes; the edge counts
// Not used in this city.
bool InDistanceSmart(Vector3 a, Vector3 b, float distance, float distanceSqr); // the caller passes the square too, to save a root
Vector2 Rotate(Vector2 v, float angle); // counter-clockwise: the opposite of a yaw

constexpr Vector2 Ortho(Vector2 v) { return {-v.y, v.x}; }

constexpr bool IsInRange(Vector2 vector2, float value) { return vector2.x <= value && value <= vector2.y; }

// Fans of directions: Spread centers them on the main direction, Generate runs from it to the angle.

std::vector<Vector3> SpreadToYAngledDirections(Vector3 mainDirection, int directions, float angle); // not used in this city
void SpreadToYAngledDirectionsNonAlloc(Vector3 mainDirection, int directions, float angle, std::vector<Vector3>& buffer);
void GenerateYAngleVectorsNonAlloc(Vector3 mainDirection, int directions, float angle, std::vector<Vector3>& buffer);

} // namespace Vantor
