/*
 * Vector helpers for stick input, ground distance tests and fans of directions. The fan functions
 * build on each other: the allocating one checks the count and calls the buffered one, which turns
 * the starting direction back by half the angle and lets the generator fill the buffer.
 */
#include "core/geometry/VectorExtensions.h"

#include "platform/base/Log.h"

#include <cmath>

namespace Vantor {

Vector2 ClampLength(Vector2 vector, float minLength, float maxLength) {
    // With limits of 0.2 and 0.8, a length of 0.5 becomes 0.5, and 0.8 or more becomes 1. The
    // limits must differ.
    return Normalize(vector) * Clamp01((vector.Length() - minLength) / (maxLength - minLength));
}

bool IsInSquareXZ(Vector3 position, Vector3 transformPosition, Vector2 squareSize) {
    return std::abs(position.x - transformPosition.x) <= squareSize.x && std::abs(position.z - transformPosition.z) <= squareSize.y;
}

bool InDistanceSmart(Vector3 a, Vector3 b, float distance, float distanceSqr) {
    Vector3 way = b - a;
    if (way.x > distance || way.y > distance || way.z > distance) return false; // most are far away
    // Strict, so a point exactly at the distance is outside.
    return Dot(way, way) < distanceSqr;
}

Vector2 Rotate(Vector2 v, float angle) {
    float cosine = std::cos(angle * ToRadians), sine = std::sin(angle * ToRadians);
    return {v.x * cosine - v.y * sine, v.y * cosine + v.x * sine};
}

std::vector<Vector3> SpreadToYAngledDirections(Vector3 mainDirection, int directions, float angle) {
    if (directions < 1) throw ArgumentError("A fan of no directions");
    std::vector<Vector3> fan;
    SpreadToYAngledDirectionsNonAlloc(mainDirection, directions, angle, fan);
    return fan;
}

void SpreadToYAngledDirectionsNonAlloc(Vector3 mainDirection, int directions, float angle, std::vector<Vector3>& buffer) {
    // Three directions over 90 degrees start at -45 and end at 45; a single one stays on the main
    // direction.
    Vector3 first = directions < 2 ? mainDirection : AngleAxis(-angle / 2, WorldUp) * mainDirection;
    GenerateYAngleVectorsNonAlloc(first, directions, angle, buffer);
}

void GenerateYAngleVectorsNonAlloc(Vector3 mainDirection, int directions, float angle, std::vector<Vector3>& buffer) {
    buffer.assign(1, mainDirection);
    for (int i = 1; i < directions; ++i) {
        // The divisor cannot be zero, as the loop runs only from two directions on.
        buffer.push_back(AngleAxis(angle * (static_cast<float>(i) / static_cast<float>(directions - 1)), WorldUp) * mainDirection);
    }
}

} // namespace Vantor
