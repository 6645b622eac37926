#include "platform/tweens/Movement.h"

namespace Vantor::Platform {

// Axes that are left out stay free for other writers.
Tween SlideTo(Rectangle& place, Vector2 anchored, float seconds, Axes axes) {
    auto set = [&place, axes](Vector2 position) {
        Vector2 now = place.AnchoredPosition();
        place.SetAnchoredPosition({axes & AxisX ? position.x : now.x, axes & AxisY ? position.y : now.y});
    };
    return To<Vector2>(place, [&place] { return place.AnchoredPosition(); }, set, anchored, seconds);
}

} // namespace Vantor::Platform
