/*
 * Rocks a slot's item parent between two tilts until StopReplacingMode kills the endless tween and
 * sets it upright.
 */
#include "inventory/grid/UISlot.h"

#include "platform/tweens/Tween.h"

namespace Vantor {

void UISlot::StartReplacingMode() {
    constexpr float Tilt = 3; // degrees
    StopReplacingMode();
    // Starting at -3 degrees makes the swing to 3 even on both sides.
    _itemParent->GetObject().SetLocalRotation(FromEuler({0, 0, -Tilt}));
    TurnLocalTo(*_itemParent, {0, 0, Tilt}, 0.12f).With(Ease::InOutSine).Looped(-1, Loop::BackAndForth).On(TimeKind::Real);
}

void UISlot::StopReplacingMode() {
    KillTweens(_itemParent->GetObject());
    _itemParent->GetObject().SetLocalRotation({});
}

} // namespace Vantor
