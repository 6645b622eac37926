/*
 * Fills and animates the name plate of a rival, and pulses the marker at a bot's feet. The plate's
 * size is set anew in each late frame from its depth before the camera, so a scale set on the
 * plate's own object elsewhere does not last.
 */
#include "city_life/bots/BotStatusBar.h"

#include "economy/progression/RespectAssets.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "platform/base/Text.h"
#include "platform/content/Content.h"
#include "platform/tweens/Tween.h"
#include "world/rendering/MainCameraService.h"

#include <algorithm>

namespace Vantor {

std::shared_ptr<const Sprite> GetRankIcon(int rank) {
    const auto& ranks = Content::Only<RespectAssets>().RankBindings;
    // With 5 icons, rank 7 gives index 4. A negative rank turns into a huge size_t and gets the
    // last icon too.
    return ranks.at(std::min(size_t(rank), ranks.size() - 1)).EnabledIconSprite;
}

void BotStatusBar::SetState(int respect, const std::string& nickname, std::shared_ptr<const Sprite> respectIconSprite) {
    _respectLabel->Text = ToText(respect);
    _nicknameLabel->Text = nickname;
    _respectIconRenderer->Shown = std::move(respectIconSprite);
}

void BotStatusBar::SetInfoMarkActive(bool isActive, bool isAnimated) {
    constexpr float duration = 0.2f; // s
    Object& mark = *_infoMarkRoot;
    Vector3 scale = isActive ? _infoMarkLocalScaleBackup : Vector3();
    // A hiding tween still under way would otherwise switch off a mark that has just been shown
    // again.
    KillTweens(mark);
    if (isActive || !isAnimated) mark.SetActive(isActive);
    if (!isAnimated) return mark.SetLocalScale(scale);
    Tween tween = ScaleTo(mark, scale, duration).With(isActive ? Ease::OutBack : Ease::InBack);
    if (!isActive) tween.OnComplete(mark, [&mark] { mark.SetActive(false); });
}

void BotStatusBar::OnLateFrame() {
    constexpr float fullSizeDepth = 12; // m before the camera
    auto* cameras = Services::TryGet<MainCameraService>();
    if (!cameras) return;
    const Object& camera = cameras->CameraTransform();
    float depth = Dot(GetObject().Position() - camera.Position(), camera.Forward());
    bool isHidden = Services::Get<HudVisibilitySwitcher>().IsHiddenForFilm();
    // At 6 m the plate has half its size, from 12 m on its full size. Behind the camera the depth
    // is negative, which gives 0.
    GetObject().SetLocalScale(Vector3(isHidden ? 0 : std::clamp(depth / fullSizeDepth, 0.0f, 1.0f)));
}

void BotSelectionMarker::OnCreated() {
    Sequence(*_tweenRoot).Append(ScaleTo(*_tweenRoot, 1.2f, 0.2f)).Append(ScaleTo(*_tweenRoot, 1, 0.2f)).Looped(-1);
}

} // namespace Vantor
