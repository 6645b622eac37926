#include "economy/progression/PlayerLevelAnimations.h"

#include "economy/collectables/CollectableAssets.h"
#include "hud/announcers/UIAnnouncerPanel.h"
#include "hud/feedback/UIPlayerProgressionPanel.h"
#include "platform/base/Random.h"
#include "ui/root/UISystem.h"
#include "ui/tweening/UIAnimations.h"
#include "world/sound/SoundService.h"

namespace Vantor {

Routine PlayerLevelAnimations::AnimateExperienceIncrease(float oldProgress, float newProgress) {
    constexpr int Crowns = 5;
    auto& panel = UISystem::Get<UIPlayerProgressionPanel>();
    Vector3 start = panel.FlyStartPivot().Position();
    UIAnimations::Points crowns;
    for (int i = 0; i < Crowns; ++i) {
        Object& crown = Clone(*Content::Only<CollectableAssets>().FlyingCrown, &UISystem::Get<UIAnnouncerPanel>().GetObject());
        crown.SetPose({start, FromEuler({0, GameRandom().Between(0, 150), 0})});
        crowns.emplace_back(crown.Get<Rectangle>());
    }
    Undo destroyCrowns([crowns] {
        for (const auto& crown : crowns)
            if (crown) crown->GetObject().Destroy();
    });

    auto onArrival = [=, bar = Ref(panel.PlayerLevelBar())](int index) {
        bar->OnFlyIn();
        bar->SetProgress(Lerp(oldProgress, newProgress, Clamp01(float(index + 1) * 0.25f)));
        Services::Get<SoundService>().PlayUIProgressCoinFlyOut();
    };
    co_await UIAnimations::CircleAnim3d(crowns, start, panel.FlyMiddlePivot().Position(), panel.FlyEndPivot().Position(), {}, onArrival, 1);
}

} // namespace Vantor
