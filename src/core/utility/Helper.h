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

// Waves. The speeds in the configs were tuned by eye to an angle that is converted twice: they are no degrees.
float WaveCos(float time, float average, float amplitude, float angPerSec);
float WaveSin(float time, float average, float amplitude, float angPerSec);

// Segments and lines
Vector2 AngleVec(float ang, float scale = 1); // counter-clockwise from x
float Cross(Vector2 a, Vector2 b);
float CalcPointToLineDistance(Vector2 lineA, Vector2 lineB, Vector2 point); // to the segment
Vector2 CalculateClosestPointOnSegment(Vector2 segmentStart, Vector2 segmentEnd, Vector2 point);
Vector3 CalculateClosestPointOnSegment(Vector3 segmentStart, Vector3 segmentEnd, Vector3 point);
int FindClosestSegmentIndex(std::span<const Vector3> pathPoints, Vector3 point); // that from point i to i + 1; -1: no segment
bool TryFindIntersection(Vector2 a, Vector2 b, Vector2 c, Vector2 d, Vector2& intersection); // ab with cd; their ends don't count
bool IsToRight(Vector2 lineA, Vector2 lineB, Vector2 point);

// The part of a path up to maxLength, with a last point where it was cut. Returns the length cut away.
float CullPath(std::span<const Vector3> points, float maxLength, std::vector<Vector3>& buffer);

// What lies in front: the point is relative to who looks, the angle is that of the whole cone.
bool InCone(Vector2 relativePoint, float distance, float ang, Vector2 forward);
bool InCone(Vector2 relativePoint, float distance, float ang, Vector3 forward);
bool InConeXZ(Vector3 relativePoint, float distance, float ang, Vector3 forward);
bool InRectXZ(Vector3 relativePoint, float distance, float width, Vector3 forward); // forward of length 1

// Chance
float RandomNonInclusive(); // 0 to 1; the 1 itself hardly ever
bool RandomChoose(float probability);

template <class T>
    requires std::is_enum_v<T>
T GetRandomEnum() {
    auto members = MembersOf<T>();
    return members[GameRandom().Below(static_cast<int>(members.size()))].first;
}

// Vectors among the preferences, one key for each axis
Vector3 PreferencesLoad(std::string_view key, Vector3 defaultValue);
void PreferencesSave(std::string_view key, Vector3 value);

// The first place from x on where func holds, ever more finely. False: there is none up to x1, and root is where the search ended.
bool FindRoot(float x, float x1, float step, int depthLeft, const std::function<bool(float)>& func, float& root);

} // namespace Vantor
