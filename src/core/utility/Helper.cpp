/*
 * Collects geometry, chance, preference and root-finding helpers. They keep no state of their own;
 * random draws and saved values go through GameRandom and Preferences. The signed Cross underlies
 * the line distance, side and intersection tests.
 */
#include "core/utility/Helper.h"

#include "platform/data/Preferences.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace Vantor {

float WaveCos(float time, float average, float amplitude, float angPerSec) {
    return average + amplitude * std::cos(angPerSec * ToDegrees * time);
}

float WaveSin(float time, float average, float amplitude, float angPerSec) {
    return average + amplitude * std::sin(angPerSec * ToDegrees * time);
}

// Segments and lines

Vector2 AngleVec(float ang, float scale) { return Vector2(std::cos(ang * ToRadians), std::sin(ang * ToRadians)) * scale; }

// Positive if b lies counterclockwise from a: (1, 0) and (0, 1) give 1.
float Cross(Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; }

float CalcPointToLineDistance(Vector2 lineA, Vector2 lineB, Vector2 point) {
    Vector2 direction = Normalize(lineB - lineA);
    float along = Dot(point - lineA, direction);
    if (along > Distance(lineA, lineB)) return Distance(lineB, point);
    if (along < 0) return Distance(lineA, point);
    // A zero direction comes from two equal ends, where the cross product would give 0 for any
    // point.
    return direction == Vector2() ? Distance(lineA, point) : std::abs(Cross(direction, point - lineA));
}

Vector2 CalculateClosestPointOnSegment(Vector2 segmentStart, Vector2 segmentEnd, Vector2 point) {
    return ClosestOnSegment(segmentStart, segmentEnd, point);
}

Vector3 CalculateClosestPointOnSegment(Vector3 segmentStart, Vector3 segmentEnd, Vector3 point) {
    return ClosestOnSegment(segmentStart, segmentEnd, point);
}

int FindClosestSegmentIndex(std::span<const Vector3> pathPoints, Vector3 point) {
    int closest = -1;
    float least = std::numeric_limits<float>::infinity();
    for (size_t i = 0; i + 1 < pathPoints.size(); ++i) {
        Vector3 away = point - CalculateClosestPointOnSegment(pathPoints[i], pathPoints[i + 1], point);
        // Squared distances are enough for comparing. At a shared corner the earlier segment wins,
        // and fewer than two points leave -1.
        if (Dot(away, away) >= least) continue;
        least = Dot(away, away);
        closest = static_cast<int>(i);
    }
    return closest;
}

static bool IsBetween(Vector2 start, Vector2 end, Vector2 pointOnLine) {
    float along = Dot(pointOnLine - start, Normalize(end - start));
    return along > 0 && along < Distance(start, end);
}

bool TryFindIntersection(Vector2 a, Vector2 b, Vector2 c, Vector2 d, Vector2& intersection) {
    Vector2 ab = b - a, cd = d - c;
    intersection = {};
    float determinant = Cross(ab, cd);
    if (std::abs(determinant) < 1e-6f) return false; // parallel
    // Solves both line equations at once: the diagonals (0, 0)-(2, 2) and (0, 2)-(2, 0) give (1,
    // 1). The point stays set even if it lies outside a segment and the result is false.
    intersection = (ab * Cross(c, d) - cd * Cross(a, b)) / determinant;
    return IsBetween(a, b, intersection) && IsBetween(c, d, intersection);
}

bool IsToRight(Vector2 lineA, Vector2 lineB, Vector2 point) { return Cross(point - lineA, lineB - lineA) > 0; }

// Copies the path up to maxLength into the buffer and returns the length left out. Points at 0, 4
// and 10 with a maxLength of 6 give 0, 4, 6 and return 4. The points must not lie in the buffer,
// which is cleared first.
float CullPath(std::span<const Vector3> points, float maxLength, std::vector<Vector3>& buffer) {
    constexpr float LeastLength = 0.01f;
    buffer.clear();
    if (points.empty()) return 0;
    buffer.push_back(points[0]);

    float cutAway = 0;
    size_t next = 1;
    while (next < points.size() && maxLength > LeastLength) {
        Vector3 from = points[next - 1], to = points[next++];
        // Two equal points divide by zero; the infinity clamps to 1 and the point is kept.
        float length = Distance(from, to), part = Clamp01(maxLength / length);
        buffer.push_back(part < 1 ? Lerp(from, to, part) : to);
        maxLength -= length * part;
        if (part == 1) continue;
        cutAway = Distance(buffer.back(), to);
        break;
    }
    for (; next < points.size(); ++next) cutAway += Distance(points[next - 1], points[next]);
    return cutAway;
}

// Areas in front

bool InCone(Vector2 relativePoint, float distance, float ang, Vector2 forward) {
    return InCone(relativePoint, distance, ang, Vector3(forward.x, forward.y, 0));
}

bool InCone(Vector2 relativePoint, float distance, float ang, Vector3 forward) {
    // ang is the whole opening: 90 accepts less than 45 degrees to either side.
    return relativePoint.Length() <= distance && Angle(Vector3(relativePoint.x, relativePoint.y, 0), forward) < ang / 2;
}

bool InConeXZ(Vector3 relativePoint, float distance, float ang, Vector3 forward) {
    return Flat(relativePoint).Length() <= distance && Angle(Flat(relativePoint), Flat(forward)) < ang / 2;
}

bool InRectXZ(Vector3 relativePoint, float distance, float width, Vector3 forward) {
    float along = Dot(Flat(relativePoint), forward);
    if (along < 0 || along > distance) return false;
    // With a flat forward of length 1 this is the sideways distance.
    return std::abs(relativePoint.z * forward.x - relativePoint.x * forward.z) <= width / 2;
}

// Chance

float RandomNonInclusive() {
    float drawn = GameRandom().Between(0, 1);
    return 1 - drawn < 1e-6f ? GameRandom().Between(0, 1) : drawn;
}

bool RandomChoose(float probability) { return RandomNonInclusive() < probability; }

// Preferences

static constexpr std::pair<const char*, float Vector3::*> AxisKeys[]{{"_X", &Vector3::x}, {"_Y", &Vector3::y}, {"_Z", &Vector3::z}};

Vector3 PreferencesLoad(std::string_view key, Vector3 defaultValue) {
    for (auto [name, axis] : AxisKeys) defaultValue.*axis = Preferences::Get(std::string(key) + name, defaultValue.*axis);
    return defaultValue;
}

void PreferencesSave(std::string_view key, Vector3 value) {
    for (auto [name, axis] : AxisKeys) Preferences::Set(std::string(key) + name, value.*axis);
}

// Steps from x towards x1 until func holds, then goes back one step and repeats with a tenth of
// it, depthLeft times. If func holds from 3.72 on, a search from 0 to 10 with step 1 and depth 1
// stops at 4, then at 3.8, and gives 3.75. func should switch from false to true once, and
// depthLeft must not be negative.
bool FindRoot(float x, float x1, float step, int depthLeft, const Function<bool(float)>& func, float& root) {
    if (func(x)) {
        root = x;
        return true;
    }
    for (;; --depthLeft, x -= step, step /= 10) {
        while (!func(x)) {
            if (x >= x1) {
                root = x;
                return false;
            }
            x = std::min(x1, std::max(x + step, std::nextafter(x, x1))); // always advances, even if the step is below x's precision
        }
        if (depthLeft == 0) break;
    }
    root = x - step / 2;
    return true;
}

} // namespace Vantor
