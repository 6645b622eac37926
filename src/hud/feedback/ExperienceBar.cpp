/*
 * Drives the fill, color and bounces of a level bar with tweens. The fill and the color each keep
 * their own tween handle, so a new fill does not disturb a running color change. OnPrepared must
 * have stored the start color before the color can return to it.
 */
#include "hud/feedback/ExperienceBar.h"

#include "platform/base/Text.h"
#include "platform/tweens/Movement.h"

namespace Vantor {

void ExperienceBar::SetFillAmount(float fillAmount, bool isAnimated) {
    // Kills the old tween even for a direct set, or it would go on overwriting the new value.
    _fillTween.Kill();
    if (isAnimated)
        _fillTween = FillTo(*_fillImage, fillAmount, 0.3f).With(Ease::Linear);
    else
        _fillImage->SetFilled(fillAmount);
}

Routine ExperienceBar::SetFillAmountRoutine(float value) {
    SetFillAmount(value, true);
    co_await _fillTween;
}

void ExperienceBar::AnimateFillAmountChangingState(bool isChanging) {
    _colorTween.Kill();
    _colorTween = TintTo(*_fillImage, isChanging ? _flyInColor : _startColor, 0.2f);
}

void ExperienceBar::SetLevel(int levelIndex) { _level->SetText(ToText(levelIndex + 1)); }

void ExperienceBar::OnFlyIn() {
    _fillFx->Play();
    BumpPanel();
}

// Of overlapping bumps the latest wins, and each ends at scale 1.
void ExperienceBar::BumpPanel() {
    for (const auto& part : _rectTransformsToBounce) {
        Sequence bump(*part);
        // Three steps of 0.05 s, so a bump takes 0.15 s.
        for (Vector3 scale : {Vector3(1.05f, 1.15f, 1), Vector3(0.9f), Vector3(1)})
            bump.Append(ScaleTo(*part, scale, 0.05f).With(Ease::OutQuad));
    }
}

void ExperienceBar::BumpLevelText() {
    KillTweens(_level->GetObject(), {}, true);
    PunchScale(*_level, Vector3(0.2f), 0.5f, 0, 0.1f);
}

} // namespace Vantor
