/*
 * Projects world points to screen pixels and tests whether a widget's rectangle contains one of
 * them.
 */
#include "ui/root/Covering.h"

#include "ui/root/UISystem.h"

#include <algorithm>

namespace Vantor {

std::optional<Vector2> SeenAt(Vector3 worldPoint) {
    Vector3 seen = UISystem::WorldToViewportPoint(worldPoint);
    if (seen.z <= 0) return std::nullopt;
    // A viewport x of 0.5 on a canvas 1080 pixels wide gives 540.
    return Vector2(seen.x, seen.y) * UISystem::GetCanvas().PixelSize();
}

bool CoversAny(const Rectangle& widget, std::span<const Vector2> pixels) {
    auto corners = widget.WorldCorners();
    if (corners[0] == corners[2]) return false; // shrunk to nothing, such as an idle badge
    // Each pixel is compared in the widget's own space, where its rectangle is upright.
    return std::ranges::any_of(pixels, [&](Vector2 pixel) {
        std::optional<Vector2> place = widget.FromScreen(pixel);
        return place && widget.Local().Contains(*place);
    });
}

} // namespace Vantor
