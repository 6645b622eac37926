/*
 * Animates two ground markers: an arrow that stretches along its z axis and a circle that grows
 * while it fades in.
 */
#include "units/widgets/FloorWidgets.h"

#include "core/utility/Fading.h"

namespace Vantor {

void ArrowFloorWidget::Appear() { FadeTo(GetObject(), 0.7f, 0.4f); }

void ArrowFloorWidget::Disappear() { FadeTo(GetObject(), 0, 0.6f); }

void ArrowFloorWidget::Grow(float range, float duration) {
    constexpr float Middle = 0.4f; // of the range, so that its tail stays behind the attacker
    // Stops only earlier growth, so a fade from `Appear` goes on. At range 10 the arrow ends with
    // scale 10 and its origin at 4.
    KillTweens(GetObject(), "grow");
    ScaleTo(*this, Vector3(range), duration, AxisZ).Named("grow");
    MoveLocalTo(*this, Vector3(range * Middle), duration, AxisZ).Named("grow");
}

void ArrowFloorWidget::Reset() {
    // Must come first, or a running tween would overwrite the values set below.
    KillTweens(GetObject());
    GetObject().SetLocalScale(Vector3(1));
    GetObject().SetLocalPosition({});
    SetVisibility(GetObject(), 0);
}

void CircleFloorWidget::Show(float time) {
    Object& circle = _circle->GetObject();
    KillTweens(circle);
    SetActive(true);
    // Growth starts from zero and ends at the scale stored in `OnPrepared`, so interrupted shows
    // don't shrink the circle.
    circle.SetLocalScale({});
    ScaleTo(circle, _fullScale, time);
    SetVisibility(circle, 0);
    FadeTo(circle, 1, time);
}

void CircleFloorWidget::Hide() { SetActive(false); }

} // namespace Vantor
