/*
 * Clips lists of UI triangles in place. CutTriangles keeps what lies on one side of a line, and
 * CutToFilled expresses a partly filled picture as a few such cuts. Both reuse static scratch
 * lists, so they must not run on two threads at once.
 */
#include "platform/ui/Cut.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace Vantor::Platform {

static UiVertex Between(const UiVertex& a, const UiVertex& b, float t) {
    // Edge and Softness are taken from `a` unmixed.
    UiVertex mixed = a;
    mixed.Position = Lerp(a.Position, b.Position, t);
    mixed.Tint = Lerp(a.Tint, b.Tint, t);
    for (size_t i = 0; i < mixed.Uv.size(); ++i) mixed.Uv[i] = Lerp(a.Uv[i], b.Uv[i], t);
    return mixed;
}

void CutTriangles(std::vector<UiVertex>& triangles, HalfPlane side, size_t first) {
    auto begin = triangles.begin() + ptrdiff_t(first);
    if (std::all_of(begin, triangles.end(), [&](const UiVertex& vertex) { return side.At(vertex.Position) >= 0; })) return;
    static std::vector<UiVertex> whole;
    whole.assign(begin, triangles.end());
    triangles.resize(first);
    for (size_t i = 0; i + 2 < whole.size(); i += 3) {
        std::array<UiVertex, 4> kept;
        size_t count = 0;
        for (size_t k = 0; k < 3; ++k) {
            const UiVertex &from = whole[i + k], &to = whole[i + (k + 1) % 3];
            float start = side.At(from.Position), end = side.At(to.Position);
            if (start >= 0) kept[count++] = from;
            // One end is inside and the other strictly outside, so the divisor is not zero.
            // Distances of 3 and -1 give 3 / 4 = 0.75 of the way.
            if ((start >= 0) != (end >= 0)) kept[count++] = Between(from, to, start / (start - end));
        }
        // Up to four corners remain; a fan splits four into (0, 1, 2) and (0, 2, 3).
        for (size_t k = 2; k < count; ++k) triangles.insert(triangles.end(), {kept[0], kept[k - 1], kept[k]});
    }
}

void CutToFilled(std::vector<UiVertex>& triangles, Rect place, float filled, FillFrom direction) {
    if (filled >= 1) return;
    Vector2 end = place.Min + place.Size, edge = place.Min + place.Size * filled, farEdge = end - place.Size * filled;
    if (filled == 0) return triangles.clear();
    switch (direction) {
    // Keeps x <= edge.x. With a left end of 10, a width of 100 and 0.3 filled, that is 40; from
    // the right, farEdge.x is 110 - 30 = 80.
    case FillFrom::Left: return CutTriangles(triangles, {{-1, 0}, edge.x});
    case FillFrom::Right: return CutTriangles(triangles, {{1, 0}, -farEdge.x});
    case FillFrom::Bottom: return CutTriangles(triangles, {{0, -1}, edge.y});
    case FillFrom::Top: return CutTriangles(triangles, {{0, 1}, -farEdge.y});
    case FillFrom::Clockwise:
    case FillFrom::CounterClockwise: break;
    }
    // A radial fill is cut as two halves; the sweeping edge, the hand, cuts one of them.
    float side = direction == FillFrom::Clockwise ? 1.0f : -1.0f, angle = filled * 360 * ToRadians;
    Vector2 center = place.Min + place.Size * 0.5f;
    auto through = [&](Vector2 normal) { return HalfPlane{normal, -Dot(normal, center)}; };
    HalfPlane hand = through({-side * std::cos(angle), std::sin(angle)});
    // A sector of more than half a turn is not convex, so successive cuts cannot leave it. The
    // whole first half is joined with the swept part of the other: at 0.75 clockwise, the right
    // half and the lower left quarter.
    if (filled > 0.5f) {
        static std::vector<UiVertex> second;
        second = triangles;
        CutTriangles(second, through({-side, 0}));
        CutTriangles(second, hand);
        CutTriangles(triangles, through({side, 0}));
        triangles.insert(triangles.end(), second.begin(), second.end());
    } else {
        CutTriangles(triangles, through({side, 0}));
        CutTriangles(triangles, hand);
    }
}

} // namespace Vantor::Platform
