/*
 * Takes a world point through the HUD canvas into the space of the circle's parent, then sets the
 * tip on the circle in that direction. The overhead repeats this every late frame while it should
 * be shown and has a pivot.
 */
#include "ui/overheads/UITipOnCircle.h"

#include "ui/root/UISystem.h"

namespace Vantor {

void UITipOnCircle::PointAt(Vector3 worldPoint) const {
    const Rectangle& canvas = UISystem::GetCanvasRect();
    // UI positions count from the canvas's lower left corner, local ones from its origin, so the
    // corner is added.
    Vector2 target = canvas.Local().Min + UISystem::FromWorldToUI(worldPoint);
    Vector3 center = Center->GetObject().LocalPosition();
    Vector3 away = Center->GetObject().Parent()->PointToLocal(canvas.GetObject().PointToWorld({target.x, target.y, 0})) - center;
    Vector2 direction = Normalize(Vector2(away.x, away.y));
    Object& tip = Tip->GetObject();
    tip.SetLocalPosition({center.x + Radius * direction.x, (center.y + Radius * direction.y) * Squishness, 0});
    if (direction != Vector2()) tip.SetLocalRotation(LookRotation({0, 0, 1}, {direction.x, direction.y, 0}));
}

void UITipOverhead::OnLateFrame() {
    if (ShouldBeShown() && _pivot) _dynamicTip.PointAt(_pivot->Position());
}

} // namespace Vantor
