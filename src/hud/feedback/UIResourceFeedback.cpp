/*
 * Moves the lines to the HUD point over a world point, going from viewport shares through canvas
 * pixels to local coordinates; if that conversion fails, they stay where they are.
 */
#include "hud/feedback/UIResourceFeedback.h"

#include "ui/root/UISystem.h"

namespace Vantor {

void UIResourceFeedback::SetPosition(Vector3 worldPoint) {
    Vector3 seen = UISystem::WorldToViewportPoint(worldPoint);
    if (auto local = Rectangle::Of(*this).FromScreen(Vector2(seen.x, seen.y) * UISystem::GetCanvas().PixelSize()))
        _lines->GetObject().SetLocalPosition({local->x, local->y, 0});
}

} // namespace Vantor
