/*
 * Implements the vector, rotation, color, matrix and curve arithmetic that is not inline in the
 * header. The functions keep no state between calls. Rotations are built as unit quaternions
 * through Normalize, and the blending functions share Mix. Degenerate input, such as a zero
 * direction or an empty curve, mostly gets a fixed answer instead of a division by zero.
 */
#include "platform/math/Math.h"

#include <algorithm>
#include <bit>
#include <glm/glm.hpp>
#include <limits>

namespace Vantor::Platform {

float Angle(Vector3 a, Vector3 b) {
    float lengths = std::sqrt(Dot(a, a) * Dot(b, b));
    // Rounding can push the cosine just past 1, where acos would give NaN, hence the clamp.
    return lengths < 1e-15f ? 0 : std::acos(std::clamp(Dot(a, b) / lengths, -1.0f, 1.0f)) * ToDegrees;
}

// Positive when the cross product leans towards the axis: from forward to right about up is +90.
float SignedAngle(Vector3 from, Vector3 to, Vector3 axis) {
    float angle = Angle(from, to);
    return Dot(axis, Cross(from, to)) < 0 ? -angle : angle;
}

float Yaw(Vector3 direction) { return std::atan2(direction.x, direction.z) * ToDegrees; }

float Heading(Vector3 direction) { return std::atan2(direction.z, direction.x) * ToDegrees; }

// Rotations

static float Dot(Quaternion a, Quaternion b) { return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w; }

// A zero quaternion becomes the identity.
static Quaternion Normalize(Quaternion q) {
    float length = std::sqrt(Dot(q, q));
    return length > 0 ? Quaternion{q.x / length, q.y / length, q.z / length, q.w / length} : Quaternion{};
}

// The rotation that maps x, y and z onto these orthonormal axes.
static Quaternion FromAxes(Vector3 right, Vector3 up, Vector3 forward) {
    // Starts from the largest component, so that nothing is divided by almost zero.
    float x = 1 + right.x - up.y - forward.z, y = 1 - right.x + up.y - forward.z, z = 1 - right.x - up.y + forward.z,
          w = 1 + right.x + up.y + forward.z;
    // Each of x, y, z and w is four times the square of that quaternion component. The chosen
    // branch yields the quaternion scaled by four times its largest component, and Normalize
    // removes the scale. Unrotated axes give w = 4 and the rest 0, hence the identity.
    Quaternion q;
    if (w >= x && w >= y && w >= z)
        q = {up.z - forward.y, forward.x - right.z, right.y - up.x, w};
    else if (x >= y && x >= z)
        q = {x, right.y + up.x, forward.x + right.z, up.z - forward.y};
    else if (y >= z)
        q = {right.y + up.x, y, up.z + forward.y, forward.x - right.z};
    else
        q = {forward.x + right.z, up.z + forward.y, z, right.y - up.x};
    return Normalize(q);
}

// The axis may have any length; a nearly zero one gives the identity.
Quaternion AngleAxis(float angle, Vector3 axis) {
    axis = Normalize(axis);
    if (axis == Vector3()) return {};
    float half = angle * ToRadians / 2;
    axis *= std::sin(half);
    return {axis.x, axis.y, axis.z, std::cos(half)};
}

std::pair<float, Vector3> ToAngleAxis(Quaternion rotation) {
    Vector3 axis{rotation.x, rotation.y, rotation.z};
    float length = axis.Length();
    // So small a turn has no reliable axis, so x stands in.
    if (length < 1e-6f) return {0.0f, {1, 0, 0}};
    // The length is positive, so atan2 gives 0 to 180 and doubling covers the full turn. A
    // negative w means more than 180.
    return {2 * std::atan2(length, rotation.w) * ToDegrees, axis / length};
}

Quaternion FromEuler(Vector3 angles) {
    Vector3 half = angles * (ToRadians / 2);
    auto sine = [](float angle) { return angle == 0 ? angle : std::sin(angle); }; // most joints turn about one axis or two
    auto cosine = [](float angle) { return angle == 0 ? 1 : std::cos(angle); };
    Quaternion x{sine(half.x), 0, 0, cosine(half.x)}, y{0, sine(half.y), 0, cosine(half.y)}, z{0, 0, sine(half.z), cosine(half.z)};
    return y * x * z;
}

static float ToFullTurn(float radians) {
    float degrees = radians * ToDegrees;
    if (degrees < 0) degrees += 360;
    return degrees < 360 ? degrees : 0; // a tiny negative angle rounds up to 360
}

Vector3 ToEuler(Quaternion rotation) {
    Vector3 right = rotation * Vector3(1, 0, 0), up = rotation * Vector3(0, 1, 0), forward = rotation * Vector3(0, 0, 1);
    float level = std::sqrt(right.y * right.y + up.y * up.y); // cosine of the pitch
    // Level is never negative, so pitch stays within 90 degrees of the horizon; looking down is
    // positive, and looking up ends between 270 and 360.
    float pitch = std::atan2(-forward.y, level);
    if (level < 1e-4f) return {ToFullTurn(pitch), ToFullTurn(std::atan2(-right.z, right.x)), 0}; // gimbal lock: yaw and roll coincide
    return {ToFullTurn(pitch), ToFullTurn(std::atan2(forward.x, forward.z)), ToFullTurn(std::atan2(right.y, up.y))};
}

Quaternion LookRotation(Vector3 forward, Vector3 up) {
    forward = Normalize(forward);
    if (forward == Vector3()) return {};
    Vector3 right = Normalize(Cross(up, forward));
    // Forward is parallel to up, or up is zero, so no right axis follows from them.
    if (right == Vector3()) return FromTo({0, 0, 1}, forward);
    // Up is recomputed, so the one passed in need not be perpendicular to forward.
    return FromAxes(right, Cross(forward, right), forward);
}

Quaternion FromTo(Vector3 from, Vector3 to) {
    from = Normalize(from);
    to = Normalize(to);
    if (from == Vector3() || to == Vector3()) return {};
    if (Dot(from, to) < -0.999999f) { // opposite directions: any perpendicular axis will do
        Vector3 across = Cross(WorldUp, from);
        return AngleAxis(180, across.Length() > 0.01f ? across : Vector3(1, 0, 0));
    }
    // The cross product has the sine as its length and w is 1 plus the cosine; normalizing gives
    // the half angle. For 90 degrees both are 1, which is the 45 degrees needed.
    Vector3 axis = Cross(from, to);
    return Normalize(Quaternion{axis.x, axis.y, axis.z, 1 + Dot(from, to)});
}

float Angle(Quaternion a, Quaternion b) {
    // A quaternion and its negative are the same rotation, so the sign is dropped. Angles under
    // about 0.16 degrees read as 0.
    float dot = std::abs(Dot(a, b));
    return dot > 0.999999f ? 0 : 2 * std::acos(dot) * ToDegrees;
}

static Quaternion Mix(Quaternion a, float ofA, Quaternion b, float ofB) {
    return Normalize(Quaternion{a.x * ofA + b.x * ofB, a.y * ofA + b.y * ofB, a.z * ofA + b.z * ofB, a.w * ofA + b.w * ofB});
}

// A negative dot product means b lies on the far side; flipping its weight takes the shorter way.
Quaternion Blend(Quaternion a, Quaternion b, float t) { return Mix(a, 1 - t, b, Dot(a, b) < 0 ? -t : t); }

Quaternion Slerp(Quaternion a, Quaternion b, float t) {
    float dot = std::abs(Dot(a, b));
    if (dot > 0.9995f) return Blend(a, b, t); // so close that the sines would divide by almost zero
    float angle = std::acos(dot), whole = std::sin(angle);
    float ofB = std::sin(angle * t) / whole;
    return Mix(a, std::sin(angle * (1 - t)) / whole, b, Dot(a, b) < 0 ? -ofB : ofB);
}

// An angle of 0 returns the target before the division, provided mostDegrees is not negative.
Quaternion TurnTowards(Quaternion from, Quaternion to, float mostDegrees) {
    float angle = Angle(from, to);
    return angle <= mostDegrees ? to : Slerp(from, to, mostDegrees / angle);
}

// The remainder goes to the nearest multiple of 360: from 350 to 10 is -340, which becomes 20.
float ShorterTurn(float fromYaw, float toYaw) { return std::remainder(toYaw - fromYaw, 360.0f); }

// The result is not wrapped: 350 towards 10 can give 370. The limit must not be negative, as clamp
// needs its bounds in order.
float TurnTowards(float fromYaw, float toYaw, float most) { return fromYaw + std::clamp(ShorterTurn(fromYaw, toYaw), -most, most); }

// Numbers

float MoveTowards(float from, float to, float step) { return std::abs(to - from) <= step ? to : from + std::copysign(step, to - from); }

Vector3 MoveTowards(Vector3 from, Vector3 to, float step) {
    float distance = Distance(from, to);
    // The test for 0 matters when step is negative, where the first comparison would let a zero
    // distance through to the division.
    return distance <= step || distance == 0 ? to : from + (to - from) * (step / distance);
}

float RoundEven(float value) { return std::nearbyint(value); }

int ToInt(double value) {
    constexpr int Smallest = std::numeric_limits<int>::min();
    // Casting a double that does not fit is undefined, so the range is tested first. NaN fails
    // both comparisons and also gives the smallest int.
    return value > Smallest - 1.0 && value < -static_cast<double>(Smallest) ? static_cast<int>(value) : Smallest;
}

// Colours

uint32_t Packed(Color color) {
    // Adding a half rounds to the nearest byte: 0.5 gives 128.
    auto byte = [](float share) { return uint32_t(Clamp01(share) * 255 + 0.5f); };
    return byte(color.r) | byte(color.g) << 8 | byte(color.b) << 16 | byte(color.a) << 24;
}

Vector3 ToHsv(Color color) {
    auto [r, g, b, a] = color;
    float most = std::max({r, g, b}), spread = most - std::min({r, g, b});
    // Greys have no hue, and black would divide by zero below.
    if (spread <= 0) return {0, 0, most};
    // Hue counts in sixths of the circle, with red at 0, green at 2 and blue at 4. Between blue
    // and red it can be negative: (1, 0, 0.5) gives -0.5, wrapped to 5.5.
    float hue = most == r ? (g - b) / spread : most == g ? 2 + (b - r) / spread : 4 + (r - g) / spread;
    return {(hue < 0 ? hue + 6 : hue) / 6, spread / most, most};
}

Color FromHsv(Vector3 hsv) {
    auto channel = [&](float shift) {
        // Each channel is the same trapezoid, shifted around the hue circle. For hue 0, red lands
        // at 5 and keeps the full value, while green at 3 and blue at 1 lose the saturated share.
        float place = std::fmod(shift + hsv.x * 6, 6.0f);
        return hsv.z - hsv.z * hsv.y * Clamp01(std::min(place, 4 - place));
    };
    return {channel(5), channel(3), channel(1)};
}

// Matrices

Vector3 Matrix4::Point(Vector3 point) const {
    const auto& m = Columns;
    auto row = [&](int i) { return m[i] * point.x + m[i + 4] * point.y + m[i + 8] * point.z + m[i + 12]; };
    float w = row(3);
    Vector3 result{row(0), row(1), row(2)};
    // Without projection w is 1 and the division is skipped.
    return w == 1 ? result : result / w;
}

Matrix4 operator*(const Matrix4& outer, const Matrix4& inner) {
    // Both types are sixteen column-major floats, so the bits carry over unchanged. Inner is
    // applied first.
    return std::bit_cast<Matrix4>(std::bit_cast<glm::mat4>(outer) * std::bit_cast<glm::mat4>(inner));
}

Matrix4 Matrix4::Inverse() const {
    auto inverse = std::bit_cast<Matrix4>(glm::inverse(std::bit_cast<glm::mat4>(*this)));
    // Inverting divides by the determinant, so a zero one leaves infinity or NaN, and the first
    // entry is enough to tell.
    return std::isfinite(inverse.Columns[0]) ? inverse : Matrix4();
}

// Curves

float Curve::At(float time) const {
    if (Keys.empty()) return 0;
    // Most curves have few keys. Counting them is faster than a search, whose branches would be mispredicted.
    auto next = Keys.begin() + std::ranges::count_if(Keys, [=](const CurveKey& key) { return key.Time <= time; });
    if (next == Keys.begin()) return next->Value;
    // Keys must be sorted by time. Those at exactly this time were counted, so next lies strictly
    // later and the span cannot be zero, even with duplicate times.
    const CurveKey& from = next[-1];
    if (next == Keys.end() || std::isinf(from.OutSlope) || std::isinf(next->InSlope)) return from.Value;

    float span = next->Time - from.Time, t = (time - from.Time) / span;
    float rest = 1 - t;
    // Cubic Hermite: slopes are per unit of time, so span scales them to t. Flat keys of 0 at time
    // 0 and 10 at time 2 give 5 at time 1.
    return (1 + 2 * t) * rest * rest * from.Value + t * rest * rest * span * from.OutSlope + t * t * (3 - 2 * t) * next->Value -
           t * t * rest * span * next->InSlope;
}

float Curve::EndTime() const { return Keys.empty() ? 0 : Keys.back().Time; }

Color Gradient::At(float fraction) const {
    if (Keys.empty()) return {1, 1, 1};
    // Needs keys sorted by position. With keys at 0.2 and 0.6, a fraction of 0.3 blends a quarter
    // of the way.
    auto next = std::ranges::upper_bound(Keys, fraction, {}, &std::pair<float, Color>::first);
    if (next == Keys.begin()) return next->second;
    if (next == Keys.end()) return next[-1].second;
    return Lerp(next[-1].second, next->second, (fraction - next[-1].first) / (next->first - next[-1].first));
}

} // namespace Vantor::Platform
