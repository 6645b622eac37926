/*
 * Fills and animates the small overhead widgets: a text popup, a steering wheel, a converter, an
 * unlock requirement and a lock being hacked. The last two record their resting scale or positions
 * in OnPrepared, which must run before Bump or ResetState uses them.
 */
#include "ui/overheads/OverheadWidgets.h"

#include "platform/base/Text.h"
#include "platform/tweens/Movement.h"
#include "ui/overheads/UIOverheadScaleFadeAnimation.h"

namespace Vantor {

Tween UIPlayerTextPopupOverheadAnimation::CreateShowTween(Rectangle& baseRectTransform, Vector3 localScaleBackup) {
    baseRectTransform.GetObject().SetLocalScale(localScaleBackup); // the hide animation left it small and faded
    _baseCanvas->SetAlpha(1);
    auto& place = Rectangle::Of(*_text);
    place.SetAnchoredPosition({place.AnchoredPosition().x, _downYOffset});
    _text->SetAlpha(0);
    // With the default 2 seconds, the text rises from -20 to 50 over the whole time, fades in
    // during the first 0.8 s and fades out from 1.6 s to 2 s.
    return Sequence(*this)
        .Append(SlideTo(place, {0, _upYOffset}, _animTime, AxisY))
        .Join(FadeTo(*_text, 1, _animTime * 0.4f))
        .Insert(_animTime * 0.8f, FadeTo(*_text, 0, _animTime * 0.2f));
}

Tween UIPlayerTextPopupOverheadAnimation::CreateHideTween(Rectangle& baseRectTransform, Vector3 localScaleBackup) {
    return UIOverheadScaleFadeAnimation::CreateHideTween(baseRectTransform, localScaleBackup, *_baseCanvas);
}

void UIOverheadSteeringWheel::SetWheel(float rotationPercentage) {
    // Half steering with the default limit of 90 gives -45 degrees about z.
    _wheelImage->GetObject().SetLocalRotation(FromEuler({0, 0, -_maxRotationAmount * rotationPercentage}));
}

void UIConverterOverhead::SetAmounts(int fromAmount, int toAmount) {
    _fromAmountLabel->SetText(ToText(fromAmount));
    _toAmountLabel->SetText(ToText(toAmount));
}

void UIUnlockRequirementOverhead::OnPrepared() { _startIconScale = _icon->GetObject().LocalScale(); }

void UIUnlockRequirementOverhead::SetAmount(int amount, int max) {
    _amount->SetText(Format(_textFormat, max - amount, max));
    // An amount of 3 with a max of 10 gives the text 7/10 and a bar filled to 0.7. The casts keep
    // the division from rounding down to 0, and max must not be 0.
    _fillBar->SetFilled(1 - float(amount) / float(max));
}

void UIUnlockRequirementOverhead::Bump() {
    Object& icon = _icon->GetObject();
    // Ends a pulse still in progress, which would otherwise go on changing the scale. Starting
    // from the recorded scale keeps quick bumps from adding up.
    KillTweens(icon);
    icon.SetLocalScale(_startIconScale * 1.2f);
    ScaleTo(icon, _startIconScale, 0.1f);
}

void UIHackOverhead::OnPrepared() {
    _topPosition = _lockTop->GetObject().LocalPosition();
    _bottomPosition = _lockBottom->GetObject().LocalPosition();
}

void UIHackOverhead::ResetState() {
    _lock->GetObject().SetLocalScale(Vector3(1));
    _lock->SetAlpha(1);
    for (auto [half, position] : {std::pair(_lockTop, _topPosition), std::pair(_lockBottom, _bottomPosition)}) {
        half->GetObject().SetLocalPosition(position);
        half->GetObject().SetLocalRotation({});
        half->SetActive(false);
    }
}

// The lock swells, breaks in two, and the halves fly apart.
Routine UIHackOverhead::Unlock() {
    for (Image* half : {_lockTop.Get(), _lockBottom.Get()}) {
        // The halves are activated transparent and appear at 0.145 s, just before the whole lock
        // vanishes at 0.15 s, so there is no gap between them.
        half->SetAlpha(0);
        half->SetActive(true);
        After(*half, 0.145f, [half] { half->SetAlpha(1); });
    }
    ScaleTo(*_lock, 1.1f, 0.25f);
    After(*_lock, 0.15f, [lock = _lock.Get()] { lock->SetAlpha(0); });

    auto burst = [](Image& half, float turn, float rise, float fade) {
        TurnLocalTo(half, {0, 0, turn}, 0.3f).Delayed(0.2f);
        SlideTo(Rectangle::Of(half), {0, rise}, 0.15f, AxisY).Relative().Delayed(0.25f);
        return FadeTo(half, 0, fade).Delayed(0.25f);
    };
    burst(*_lockTop, 10, 50, 0.18f);
    // The lower half's fade is the later one to end, at 0.25 + 0.2 = 0.45 s, so the routine waits
    // for that one.
    co_await burst(*_lockBottom, -20, -40, 0.2f);
}

} // namespace Vantor
