/*
 * Clones crowns and flies them along an arc of three points into the level bar, which moves on a
 * step with each arrival. The clones of one animation belong to its routine and are destroyed when
 * that ends, finished or not.
 */
#include "economy/progression/PlayerLevelAnimations.h"

#include "economy/collectables/CollectableAssets.h"
#include "hud/announcers/UIAnnouncerPanel.h"
#include "hud/feedback/UIPlayerProgressionPanel.h"
#include "platform/base/Random.h"
#include "ui/root/UISystem.h"
#include "world/sound/SoundService.h"

namespace Vantor {

UIAnimations::Points PlayerLevelAnimations::CreateCrowns(Object& parent, Vector3 position) {
    constexpr int count = 5;
    const Object& prefab = *Content::Only<CollectableAssets>().FlyingCrown;
    UIAnimations::Points crowns;
    for (int i = 0; i < count; ++i) {
        Object& crown = Clone(prefab, &parent);
        crown.SetPose({position, FromEuler({0, GameRandom().Between(0, 150), 0})});
        crowns.emplace_back(crown.Get<Rectangle>());
    }
    return crowns;
}

Routine PlayerLevelAnimations::AnimateExperienceIncrease(float oldProgress, float newProgress) {
    auto& panel = UISystem::Get<UIPlayerProgressionPanel>();
    Vector3 start = panel.FlyStartPivot().Position();
    UIAnimations::Points crowns = CreateCrowns(UISystem::Get<UIAnnouncerPanel>().GetObject(), start);
    Undo destroyCrowns([crowns] {
        // A crown can be gone before the routine ends, so each reference is tested first.
        for (const auto& crown : crowns)
            if (crown) crown->GetObject().Destroy();
    });

    auto onArrival = [=, bar = Ref(panel.PlayerLevelBar())](int index) {
        bar->OnFlyIn();
        // The index counts from 0. From 0.2 to 0.6 the first arrival shows 0.3 and the fourth 0.6;
        // the clamp keeps the fifth from going beyond that.
        bar->SetProgress(Lerp(oldProgress, newProgress, Clamp01(float(index + 1) * 0.25f)));
        Services::Get<SoundService>().PlayUIProgressCoinFlyOut();
    };
    co_await UIAnimations::CircleAnim3d(crowns, start, panel.FlyMiddlePivot().Position(), panel.FlyEndPivot().Position(), {}, onArrival, 1);
}

} // namespace Vantor
