#include "hud/overheads/UIBossHealthBar.h"

#include "platform/ui/Movement.h"
#include "ui/root/Covering.h"

namespace Vantor {

void UIBossHealthBar::OnCreated() {
    _canvasGroup->SetAlpha(0);
    _startScale = _healthBar->LocalScale();
    SetActive(false);
}

void UIBossHealthBar::ChangeActivation(bool isActive) {
    constexpr float fade = 1; // seconds
    _isSheer = false;
    KillTweens(*_canvasGroup);
    if (isActive) SetActive(true);
    FadeTo(*_canvasGroup, isActive ? 1.0f : 0.0f, fade).OnComplete(*this, [this, isActive] { SetActive(isActive); });
}

bool UIBossHealthBar::Covers(Vector3 worldPoint) const {
    std::optional<Vector2> pixel = SeenAt(worldPoint);
    return pixel && CoversAny(Rectangle::Of(*this), {&*pixel, 1});
}

void UIBossHealthBar::SetSheer(bool isSheer) {
    constexpr float fade = 0.3f, sheer = 0.5f; // seconds; alpha
    if (std::exchange(_isSheer, isSheer) == isSheer) return;
    KillTweens(*_canvasGroup);
    FadeTo(*_canvasGroup, isSheer ? sheer : 1, fade);
}

void UIBossHealthBar::Bounce() {
    KillTweens(*_healthBar);
    _healthBar->SetLocalScale(_startScale);
    PunchScale(*_healthBar, Vector3(0.1f), 0.2f, 0, 1).OnComplete(*this, [this] { _healthBar->SetLocalScale(_startScale); });
}

} // namespace Vantor
