/*
 * Drives the level bar, respect bar and money counter by writing numbers, fill shares and short
 * tweens to their graphics. Levels and ranks come in counted from 0 and get 1 added just before
 * they become text. Both bars share one bounce, and money calls pass through to the counter when
 * the type is Dollar.
 */
#include "hud/feedback/UIPlayerProgressionPanel.h"

#include "platform/base/Text.h"
#include "platform/tweens/Movement.h"

namespace Vantor {

void UIPlayerLevelBar::SetProgress(float progress) { _levelProgress->SetFilled(progress); }

void UIPlayerLevelBar::ShowLevel(int level) { _levelText->SetText(ToText(level + 1)); }

void UIPlayerLevelBar::SetLevel(int level, float progress) {
    ShowLevel(level);
    SetProgress(progress);
}

// The bar jumps to 1.12 and eases back to 1. Killing the earlier tween first makes quick arrivals
// restart from the same peak instead of two tweens fighting over the scale.
static void BounceProgressBar(Object& bar) {
    KillTweens(bar);
    bar.SetLocalScale(Vector3(1.12f));
    ScaleTo(bar, 1, 0.35f).With(Ease::OutCirc);
}

void UIPlayerLevelBar::OnFlyIn() { BounceProgressBar(*_progressBar); }

Routine UIPlayerLevelBar::ShowLevelUpRoutine(int level) {
    constexpr float Flash = 0.5f; // s
    KillTweens(*_flashImage);
    _flashImage->SetActive(true);
    _flashImage->SetAlpha(1);
    FadeTo(*_flashImage, 0, Flash);

    ShowLevel(level);
    Object& text = _levelText->GetObject();
    KillTweens(text, {}, true); // completes an earlier shake, which restores the rotation
    text.SetLocalScale(Vector3(1.5f));
    // The text stays at 1.5 for 0.2 s and then shrinks for 0.5 s, so it settles at 0.7 s, together
    // with the shake.
    ScaleTo(text, 1, 0.5f).With(Ease::OutCirc).Delayed(0.2f);
    ShakeRotation(text, {0, 0, 20}, 0.7f, 15, 90);

    co_await Seconds(Flash, TimeKind::Real);
    _flashImage->SetActive(false);
}

void RespectBar::SetRank(int rank) { _rankLabel->SetText(ToText(rank + 1)); }

void RespectBar::SetProgress(float progress) { _progressImage->SetFilled(progress); }

void RespectBar::OnFlyIn() { BounceProgressBar(GetObject()); }

void UIPlayerProgressionPanel::SetAmount(ResourceType type, int amount) {
    if (type == ResourceType::Dollar) _moneyCounter->SetAmount(amount);
}

void UIPlayerProgressionPanel::Bounce(ResourceType type) {
    if (type == ResourceType::Dollar) _moneyCounter->Bounce();
}

} // namespace Vantor
