/*
 * Computes where a ray meets a box, capsule, convex hull or triangle, and which point of each lies
 * closest to a given one, in the solid's own frame. Boxes and hulls clip the ray against one face
 * after another, a capsule combines two spheres with a tube, and a triangle checks its plane and
 * then its edges. Directions should have unit length: the sphere test relies on it, and only then
 * are the results distances.
 */
#include "platform/physics/Solids.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace Vantor::Platform {

namespace {

// The interval of a ray inside a convex solid, narrowed face by face.
struct Passage {
    // Starts as the whole line. Normal belongs to the face that last raised In, and means nothing
    // until one has.
    float In = -std::numeric_limits<float>::infinity(), Out = std::numeric_limits<float>::infinity();
    Vector3 Normal;

    // height: the start's distance above the face; slope: its growth along the ray
    bool Cut(float height, float slope, Vector3 normal) {
        // A parallel ray never crosses the face: it lies wholly on the inner side, which changes
        // nothing, or wholly outside, which rules out a hit.
        if (slope == 0) return height <= 0;
        // A start 3 above the face with slope -0.5 reaches it at 6. A falling height enters
        // through the face and may raise In; a rising one leaves and may lower Out.
        float at = -height / slope;
        if (slope > 0)
            Out = std::min(Out, at);
        else if (at > In) {
            In = at;
            Normal = normal;
        }
        // An empty interval means a miss, so callers can stop at once.
        return In <= Out;
    }

    std::optional<Impact> Result(float length) const {
        // A start exactly on a face that the ray enters gives 0 and still counts as a hit.
        if (In < 0 || In > length) return {}; // the ray began inside, or ends too early
        return Impact{In, Normal};
    }
};

std::optional<Impact> RayOnSphere(Vector3 center, float radius, Vector3 from, Vector3 direction, float length) {
    Vector3 apart = from - center;
    float ahead = -Dot(apart, direction), outside = Dot(apart, apart) - radius * radius;
    // The ray starts inside or on the sphere, or moves away from it.
    if (outside <= 0 || ahead <= 0) return {};
    Vector3 miss = apart + direction * ahead;
    // The square of half the chord inside the sphere. With radius 1, a center 5 ahead and a miss
    // of 0.6, it is 0.64, so the hit comes at 5 - 0.8 = 4.2.
    float root = radius * radius - Dot(miss, miss);
    if (root < 0) return {};
    float way = ahead - std::sqrt(root);
    if (way < 0 || way > length) return {};
    return Impact{way, (apart + direction * way) / radius};
}

} // namespace

std::optional<Impact> BoxSolid::CastRay(Vector3 from, Vector3 direction, float length) const {
    Passage passage;
    const Vector3 axes[] = {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}};
    for (Vector3 axis : axes) {
        float place = Dot(from, axis), slope = Dot(direction, axis), half = Dot(HalfSize, axis);
        // Each axis has two opposite faces. With half size 1, a start at 3 and direction -1, the
        // first sets In to 2 and the second sets Out to 4.
        if (!passage.Cut(place - half, slope, axis) || !passage.Cut(-place - half, -slope, -axis)) return {};
    }
    return passage.Result(length);
}

Vector3 BoxSolid::Closest(Vector3 point) const {
    return {std::clamp(point.x, -HalfSize.x, HalfSize.x), std::clamp(point.y, -HalfSize.y, HalfSize.y),
        std::clamp(point.z, -HalfSize.z, HalfSize.z)};
}

// The distance is convex along the segment, so its minimum lies where the slope changes sign.
float BoxSolid::NearestPart(Vector3 from, Vector3 to) const {
    Vector3 way = to - from;
    auto slope = [&](float part) {
        Vector3 point = from + way * part;
        return Dot(point - Closest(point), way);
    };
    // This also catches a segment of no length, whose slope is 0.
    if (slope(0) >= 0) return 0;
    if (slope(1) <= 0) return 1;
    float low = 0, high = 1;
    // Twenty halvings narrow the part down to about a millionth of the segment. Slope 0 inside the
    // box counts as past the minimum, so for a segment that goes right through, the search ends
    // where it enters: from -3 to 3 against half size 1, at about 1/3.
    for (int i = 0; i < 20; ++i) {
        float part = (low + high) / 2;
        (slope(part) < 0 ? low : high) = part;
    }
    return high;
}

std::optional<Impact> CapsuleSolid::CastRay(Vector3 from, Vector3 direction, float length) const {
    // Tested against the whole segment, because a start inside the tube can lie outside both end
    // spheres and would otherwise hit one of them from within.
    Vector3 inside = from - ClosestOnSegment(From, To, from);
    if (Dot(inside, inside) <= Radius * Radius) return {};

    std::optional<Impact> nearest;
    auto consider = [&](std::optional<Impact> impact) {
        if (impact && (!nearest || impact->Distance < nearest->Distance)) nearest = impact;
    };
    consider(RayOnSphere(From, Radius, from, direction, length));
    // A sphere is done here; the axis below would have no direction.
    if (From == To) return nearest;
    consider(RayOnSphere(To, Radius, from, direction, length));

    // The tube between the two ends: a circle, seen along the axis.
    Vector3 axis = Normalize(To - From), apart = from - From;
    // Without their parts along the axis, start and direction reduce the tube to a circle, met
    // where a * t * t + 2 * b * t + c = 0.
    Vector3 across = apart - axis * Dot(apart, axis), moving = direction - axis * Dot(direction, axis);
    float a = Dot(moving, moving), b = Dot(across, moving), c = Dot(across, across) - Radius * Radius;
    float root = b * b - a * c;
    // A ray along the axis, or one that starts within the endless tube, can enter only through the
    // round ends, which are already considered.
    if (a > 1e-12f && c > 0 && root >= 0) {
        float way = (-b - std::sqrt(root)) / a, along = Dot(apart + direction * way, axis);
        // Beyond the ends the tube doesn't exist, and the spheres decide. Their parts hidden
        // inside the tube do no harm, since the tube is met first there.
        if (way >= 0 && way <= length && along >= 0 && along <= Distance(From, To)) consider(Impact{way, (across + moving * way) / Radius});
    }
    return nearest;
}

Vector3 CapsuleSolid::Closest(Vector3 point) const {
    Vector3 middle = ClosestOnSegment(From, To, point);
    float distance = Distance(point, middle);
    // Points within the radius return before the division, so a point on the segment, at distance
    // 0, is no problem.
    return distance <= Radius ? point : middle + (point - middle) * (Radius / distance);
}

std::optional<Impact> HullSolid::CastRay(Vector3 from, Vector3 direction, float length) const {
    Passage passage;
    for (size_t i = 0; i < Shape->Faces.size(); ++i) {
        Vector3 normal = Shape->Normals[i];
        // Any corner of a face fixes its plane, so A will do. Faces and Normals must match by
        // index.
        if (!passage.Cut(Dot(from - Shape->Faces[i].A, normal), Dot(direction, normal), normal)) return {};
    }
    return passage.Result(length);
}

Vector3 HullSolid::Closest(Vector3 point) const {
    Vector3 closest = point;
    float least = std::numeric_limits<float>::infinity();
    for (size_t i = 0; i < Shape->Faces.size(); ++i) {
        const Triangle& face = Shape->Faces[i];
        // The closest point of a convex solid lies on a face that the point is in front of. If
        // there is none, the point is inside and comes back unchanged.
        if (Dot(point - face.A, Shape->Normals[i]) <= 0) continue;
        Vector3 candidate = TriangleSolid{face}.Closest(point);
        float square = Dot(point - candidate, point - candidate);
        if (square < least) {
            least = square;
            closest = candidate;
        }
    }
    return closest;
}

std::optional<Impact> TriangleSolid::CastRay(Vector3 from, Vector3 direction, float length) const {
    const auto& [a, b, c] = Corners;
    Vector3 normal = Cross(b - a, c - a);
    float slope = Dot(direction, normal);
    // Parallel to the plane, or a triangle without area, whose normal is zero.
    if (slope == 0) return {};
    float way = Dot(a - from, normal) / slope;
    // Written as a negation so that a NaN is rejected too.
    if (!(way >= 0 && way <= length)) return {};
    Vector3 point = from + direction * way;
    // The three products below add up to the normal's square for a point in the plane, so this
    // tolerance is relative to the triangle's size.
    float edge = -1e-5f * Dot(normal, normal); // neighbours overlap slightly, so that no ray slips between them
    if (Dot(Cross(b - a, point - a), normal) < edge || Dot(Cross(c - b, point - b), normal) < edge ||
        Dot(Cross(a - c, point - c), normal) < edge)
        return {};
    // Both sides can be hit, and the normal is turned to face the ray's start.
    return Impact{way, Normalize(slope > 0 ? -normal : normal)};
}

// Tests which region the point lies over: a corner, an edge or the face.
Vector3 TriangleSolid::Closest(Vector3 point) const {
    const auto& [a, b, c] = Corners;
    Vector3 ab = b - a, ac = c - a, ap = point - a, bp = point - b, cp = point - c;
    float d1 = Dot(ab, ap), d2 = Dot(ac, ap), d3 = Dot(ab, bp), d4 = Dot(ac, bp), d5 = Dot(ab, cp), d6 = Dot(ac, cp);
    if (d1 <= 0 && d2 <= 0) return a;
    if (d3 >= 0 && d4 <= d3) return b;
    if (d6 >= 0 && d5 <= d6) return c;
    float overC = d1 * d4 - d3 * d2, overB = d5 * d2 - d1 * d6, overA = d3 * d6 - d5 * d4;
    // d1 - d3 is the square of the edge's length. On an edge of length 4, a point over the spot 1
    // from a has d1 = 4 and d3 = -12, which gives 4 / 16 of the way.
    if (overC <= 0 && d1 >= 0 && d3 <= 0) return a + ab * (d1 / (d1 - d3));
    if (overB <= 0 && d2 >= 0 && d6 <= 0) return a + ac * (d2 / (d2 - d6));
    if (overA <= 0 && d4 >= d3 && d5 >= d6) return b + (c - b) * ((d4 - d3) / ((d4 - d3) + (d5 - d6)));
    float whole = 1 / (overA + overB + overC);
    // Over the face, the three values are the weights of the corners. Dividing by their sum makes
    // them add up to 1, so a's weight is implied.
    return a + ab * (overB * whole) + ac * (overC * whole);
}

} // namespace Vantor::Platform
