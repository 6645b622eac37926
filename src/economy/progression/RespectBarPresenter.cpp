/*
 * Shows respect in the HUD's bar, either at once or through crowns that fill it step by step.
 * _prevProgress links the two ways: it holds the fill last presented, from which the next flight
 * starts. PresentGain reads its target from there, so PresentChange has to come first.
 */
#include "economy/progression/RespectBarPresenter.h"

#include "economy/progression/PlayerLevelAnimations.h"
#include "hud/announcers/UIAnnouncerPanel.h"
#include "hud/feedback/UIPlayerProgressionPanel.h"
#include "ui/root/UISystem.h"
#include "ui/tweening/UIAnimations.h"

namespace Vantor {

RespectBarPresenter::RespectBarPresenter() : _panel(UISystem::Get<UIPlayerProgressionPanel>()) {}

void RespectBarPresenter::PresentChange(int newRank, float newProgress) {
    _panel->RespectBar().SetRank(newRank);
    _panel->RespectBar().SetProgress(newProgress);
    _prevProgress = newProgress;
}

void RespectBarPresenter::PresentGain() {
    // Takes the target and leaves 0 as the start of the flight. If 0.4 was presented, the bar
    // drops to 0 and the crowns bring it back to 0.4.
    float progress = std::exchange(_prevProgress, 0);
    _panel->RespectBar().SetProgress(0);
    StartRoutine(AnimateExperienceIncrease(progress));
}

Routine RespectBarPresenter::AnimateExperienceIncrease(float newProgress) {
    co_await BeginExperienceAnimationRoutine(_panel->FlyStartPivot().Position(), _prevProgress, newProgress);
    // Stored after the flight, which needs the old fill as its start.
    _prevProgress = newProgress;
}

// The bar is full with the fourth of five crowns.
Routine RespectBarPresenter::BeginExperienceAnimationRoutine(Vector3 experienceStartPosition, float oldBarFill, float newBarFill) {
    Ref bar = _panel->RespectBar();
    UIAnimations::Points crowns = PlayerLevelAnimations::CreateCrowns(bar->GetObject(), experienceStartPosition);
    auto onArrival = [=](int index) {
        bar->OnFlyIn();
        bar->SetProgress(Lerp(oldBarFill, newBarFill, Clamp01(static_cast<float>(index + 1) * 0.25f)));
    };
    co_await UIAnimations::CircleAnim3d(crowns, experienceStartPosition, _panel->FlyEndPivot().Position(), {}, onArrival, 1);
}

Routine RespectBarPresenter::ShowLevelUpRoutine(int newLevel) {
    // The announcer also gets the level before, taken to be exactly one lower.
    co_await UISystem::Get<UIAnnouncerPanel>().ShowLevelUpRoutine(newLevel - 1, newLevel);
}

} // namespace Vantor
