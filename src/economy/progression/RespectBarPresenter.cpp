#include "economy/progression/RespectBarPresenter.h"

#include "economy/collectables/CollectableAssets.h"
#include "hud/announcers/UIAnnouncerPanel.h"
#include "hud/feedback/UIPlayerProgressionPanel.h"
#include "platform/base/Random.h"
#include "ui/root/UISystem.h"
#include "ui/tweening/UIAnimations.h"

namespace Vantor {

RespectBarPresenter::RespectBarPresenter() : _panel(UISystem::Get<UIPlayerProgressionPanel>()) {}

void RespectBarPresenter::PresentChange(int newRank, float newProgress) {
    _panel->RespectBar().SetRank(newRank);
    _panel->RespectBar().SetProgress(newProgress);
    _prevProgress = newProgress;
}

Routine RespectBarPresenter::AnimateExperienceIncrease(float newProgress) {
    co_await BeginExperienceAnimationRoutine(_panel->FlyStartPivot().Position(), _prevProgress, newProgress);
    _prevProgress = newProgress;
}

// The bar is full with the fourth of five crowns.
Routine RespectBarPresenter::BeginExperienceAnimationRoutine(Vector3 experienceStartPosition, float oldBarFill, float newBarFill) {
    constexpr int Crowns = 5;
    Ref bar = _panel->RespectBar();
    UIAnimations::Points crowns;
    for (int i = 0; i < Crowns; ++i) {
        Object& crown = Clone(*Content::Only<CollectableAssets>().FlyingCrown, &bar->GetObject());
        crown.SetPose({experienceStartPosition, FromEuler({0, GameRandom().Between(0, 150), 0})});
        crowns.emplace_back(crown.Get<Rectangle>());
    }
    auto onArrival = [=](int index) {
        bar->OnFlyIn();
        bar->SetProgress(Lerp(oldBarFill, newBarFill, Clamp01(static_cast<float>(index + 1) * 0.25f)));
    };
    co_await UIAnimations::CircleAnim3d(crowns, experienceStartPosition, _panel->FlyEndPivot().Position(), {}, onArrival, 1);
}

Routine RespectBarPresenter::ShowLevelUpRoutine(int newLevel) {
    co_await UISystem::Get<UIAnnouncerPanel>().ShowLevelUpRoutine(newLevel - 1, newLevel);
}

} // namespace Vantor
