#pragma once

#include "core/Core.h"
#include "platform/base/Log.h"
#include "platform/base/Random.h"
#include "platform/data/Enums.h"
#include "platform/math/Math.h"

#include <functional>
#include <span>
#include <string_view>
#include <vector>

namespace Vantor {

// Waves. The angle is converted twice, and the configs were tuned to that, so `angPerSec` is not really in degrees.
float WaveCos(float time, float average, float amplitude, float angPerSec); // not used in this city
float WaveSin(float time, float average, float amplitude, float angPerSec); // not used in this city

// Segments and lines
Vector2 AngleVec(float ang, float scale = 1); // counter-clockwise from x
float Cross(Vector2 a, Vector2 b);
float CalcPointToLineDistance(Vector2 lineA, Vector2 lineB, Vector2 point); // to the segment
Vector2 CalculateClosestPointOnSegment(Vector2 segmentStart, Vector2 segmentEnd, Vector2 point);
Vector3 CalculateClosestPointOnSegment(Vector3 segmentStart, Vector3 segmentEnd, Vector3 point);
int FindClosestSegmentIndex(std::span<const Vector3> pathPoints, Vector3 point); // segment i runs from point i to i + 1; -1 if none
bool TryFindIntersection(Vector2 a, Vector2 b, Vector2 c, Vector2 d, Vector2& intersection); // of ab and cd, excluding their ends
bool IsToRight(Vector2 lineA, Vector2 lineB, Vector2 point);

// The part of a path up to maxLength, with a last point where it was cut. Returns the length cut away.
float CullPath(std::span<const Vector3> points, float maxLength, std::vector<Vector3>& buffer);

// Tests for the area in front. The point is relative to the viewer, and the angle is that of the whole cone.
bool InCone(Vector2 relativePoint, float distance, float ang, Vector2 forward); // not used in this city
bool InCone(Vector2 relativePoint, float distance, float ang, Vector3 forward); // not used in this city
bool InConeXZ(Vector3 relativePoint, float distance, float ang, Vector3 forward);
bool InRectXZ(Vector3 relativePoint, float distance, float width, Vector3 forward); // forward must be a unit vector

// Chance
float RandomNonInclusive(); // 0 to 1, almost never exactly 1
bool RandomChoose(float probability);

template <class T>
    requires std::is_enum_v<T>
T GetRandomEnum() { // not used in this city
    auto members = MembersOf<T>();
    return members[GameRandom().Below(static_cast<int>(members.size()))].first;
}

// Store a vector in the preferences, with one key for each axis.
Vector3 PreferencesLoad(std::string_view key, Vector3 defaultValue); // not used in this city
void PreferencesSave(std::string_view key, Vector3 value); // not used in this city

// Finds the first value from x to x1 at which func holds, refining the step. Returns false if there is none; root is then where the search
// ended.
bool FindRoot(float x, float x1, float step, int depthLeft, const Function<bool(float)>& func, float& root); // not used in this city

} // namespace Vantor
