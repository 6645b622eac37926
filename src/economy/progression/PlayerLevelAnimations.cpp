#include "economy/progression/PlayerLevelAnimations.h"

#include "economy/collectables/CollectableAssets.h"
#include "hud/announcers/UIAnnouncerPanel.h"
#include "hud/feedback/UIPlayerProgressionPanel.h"
#include "platform/base/Random.h"
#include "ui/root/UISystem.h"
#include "world/sound/SoundService.h"

namespace Vantor {

UIAnimations::Points PlayerLevelAnimations::CreateFlying(const Object& prefab, Object& parent, Vector3 position) {
    constexpr int count = 5;
    UIAnimations::Points pieces;
    for (int i = 0; i < count; ++i) {
        Object& piece = Clone(prefab, &parent);
        piece.SetPose({position, FromEuler({0, GameRandom().Between(0, 150), 0})});
        pieces.emplace_back(piece.Get<Rectangle>());
    }
    return pieces;
}

Routine PlayerLevelAnimations::AnimateExperienceIncrease(float oldProgress, float newProgress) {
    auto& panel = UISystem::Get<UIPlayerProgressionPanel>();
    Vector3 start = panel.FlyStartPivot().Position();
    const Object& prefab = *Content::Only<CollectableAssets>().FlyingExperience;
    UIAnimations::Points pieces = CreateFlying(prefab, UISystem::Get<UIAnnouncerPanel>().GetObject(), start);
    Undo destroyPieces([pieces] {
        for (const auto& piece : pieces)
            if (piece) piece->GetObject().Destroy();
    });

    auto onArrival = [=, bar = Ref(panel.PlayerLevelBar())](int index) {
        bar->OnFlyIn();
        bar->SetProgress(Lerp(oldProgress, newProgress, Clamp01(float(index + 1) * 0.25f)));
        Services::Get<SoundService>().PlayUIProgressCoinFlyOut();
    };
    co_await UIAnimations::CircleAnim3d(pieces, start, panel.FlyMiddlePivot().Position(), panel.FlyEndPivot().Position(), {}, onArrival, 1);
}

} // namespace Vantor
