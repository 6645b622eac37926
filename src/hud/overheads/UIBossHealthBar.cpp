/*
 * Fades the boss's health bar in and out and makes it jolt on request, using the scale saved in
 * OnCreated as its resting size.
 */
#include "hud/overheads/UIBossHealthBar.h"

#include "platform/tweens/Movement.h"

namespace Vantor {

void UIBossHealthBar::OnCreated() {
    _canvasGroup->SetAlpha(0);
    _startScale = _healthBar->LocalScale();
    SetActive(false);
}

void UIBossHealthBar::ChangeActivation(bool isActive) {
    constexpr float fade = 1; // seconds
    KillTweens(*_canvasGroup);
    if (isActive) SetActive(true);
    // When fading out, the object stays active until the end, or the fade would not be seen.
    FadeTo(*_canvasGroup, isActive ? 1.0f : 0.0f, fade).OnComplete(*this, [this, isActive] { SetActive(isActive); });
}

void UIBossHealthBar::Bounce() {
    KillTweens(*_healthBar);
    // A punch that was cut short leaves a changed scale, which the next one would otherwise start
    // from.
    _healthBar->SetLocalScale(_startScale);
    PunchScale(*_healthBar, Vector3(0.1f), 0.2f, 0, 1).OnComplete(*this, [this] { _healthBar->SetLocalScale(_startScale); });
}

} // namespace Vantor
