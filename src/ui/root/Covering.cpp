#include "ui/root/Covering.h"

#include "ui/root/UISystem.h"

namespace Vantor {

bool Covers(const Rectangle& widget, Vector3 worldPoint) {
    auto corners = widget.WorldCorners();
    if (corners[0] == corners[2]) return false; // shrunk to nothing, such as an idle badge
    Vector3 seen = UISystem::WorldToViewportPoint(worldPoint);
    std::optional<Vector2> place = widget.FromScreen(Vector2(seen.x, seen.y) * UISystem::GetCanvas().PixelSize());
    return seen.z > 0 && place && widget.Local().Contains(*place);
}

} // namespace Vantor
