#include "platform/ui/Cut.h"

#include <algorithm>
#include <array>

namespace Vantor::Platform {

static UiVertex Between(const UiVertex& a, const UiVertex& b, float t) {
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
            if ((start >= 0) != (end >= 0)) kept[count++] = Between(from, to, start / (start - end));
        }
        for (size_t k = 2; k < count; ++k) triangles.insert(triangles.end(), {kept[0], kept[k - 1], kept[k]});
    }
}

} // namespace Vantor::Platform
