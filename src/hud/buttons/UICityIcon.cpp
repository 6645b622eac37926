/*
 * Setup sets the icon's sprite, colors and visible parts from the city's progress, and the Animate
 * methods then tween single parts when that progress changes.
 */
#include "hud/buttons/UICityIcon.h"

#include "platform/tweens/Movement.h"

namespace Vantor {

static constexpr float TickStartScale = 1.5f, LockEndScale = 1.5f;
static constexpr Color Untinted{1, 1, 1, 1};

void UICityIcon::Setup(const CityData* cityData, bool isUnlocked, bool hasCompleted) {
    SetActive(cityData);
    if (!cityData) return;
    _cityImage->SetSprite(cityData->Icon);
    _cityImage->SetColor(isUnlocked ? Untinted : _lockedColor);
    _lockImage->SetActive(!isUnlocked);
    // Only a city that is unlocked and not yet completed gets the active outline; locked and
    // completed ones share the other color.
    _outlineImage->SetColor(!isUnlocked || hasCompleted ? _lockedColorOutline : _activeColorOutline);
    _tick->SetActive(hasCompleted);
    _tick->SetAlpha(0);
}

void UICityIcon::AnimateUnlock(float time) {
    TintTo(*_cityImage, Untinted, time);
    _lockImage->SetAlpha(1);
    FadeTo(*_lockImage, 0, time);
    // The lock is deactivated only at the end, so that its growth and fade can be seen.
    ScaleTo(*_lockImage, LockEndScale, time).OnComplete(*this, [this] { _lockImage->SetActive(false); });
}

void UICityIcon::AnimateCompleted(float time) {
    _tick->SetActive(true);
    _tick->GetObject().SetLocalScale(Vector3(TickStartScale));
    _tick->SetAlpha(0);
    // OutBack overshoots its target, so the tick shrinks from 1.5 to slightly below 1 and then
    // settles.
    ScaleTo(*_tick, 1, time).With(Ease::OutBack);
    FadeTo(*_tick, 1, time);
}

void UICityIcon::AnimateZoomOut(float time) {
    constexpr float delay = 0.2f; // seconds
    // The delay is taken off the duration so that fade and zoom end together: a time of 1 gives
    // 0.2 s of waiting and 0.8 s of fading. The time must exceed 0.2.
    for (const Ref<Image>& image : {_backImage, _cityImage}) FadeTo(*image, 0, time - delay).Delayed(delay);
    ScaleTo(*this, 5, time).With(Ease::InOutQuad);
}

void UICityIcon::AnimateOutline(bool activate) { TintTo(*_outlineImage, activate ? _activeColorOutline : _lockedColorOutline, 0.5f); }

} // namespace Vantor
