#include "city_life/bots/BotStatusBar.h"

#include "economy/progression/RespectAssets.h"
#include "platform/base/Text.h"
#include "platform/data/Content.h"
#include "platform/time/Tween.h"
#include "world/rendering/MainCameraService.h"

#include <algorithm>

namespace Vantor {

std::shared_ptr<const Sprite> GetRankIcon(int rank) {
    const auto& ranks = Content::Only<RespectAssets>().RankBindings;
    return ranks.at(std::min(size_t(rank), ranks.size() - 1)).EnabledIconSprite;
}

void BotStatusBar::SetState(int respect, const std::string& nickname, std::shared_ptr<const Sprite> respectIconSprite) {
    _respectLabel->Text = ToText(respect);
    _nicknameLabel->Text = nickname;
    _respectIconRenderer->Shown = std::move(respectIconSprite);
}

void BotStatusBar::OnEnabled() {
    Listed::OnEnabled();
    _isReadable = false;
    GetObject().Get<BillboardSprite>().Share = 0;
}

void BotStatusBar::OnLateFrame() {
    constexpr float growthTime = 0.2f; // s
    auto* cameras = Services::TryGet<MainCameraService>();
    if (!cameras) return;
    const Object& camera = cameras->CameraTransform();
    _inView = camera.PointToLocal(GetObject().Position());
    _isReadable = CanBeRead();
    float& share = GetObject().Get<BillboardSprite>().Share;
    share = MoveTowards(share, _isReadable ? 1.0f : 0.0f, Clock::Delta() / growthTime);
}

// A plate that shows keeps an advantage over one that doesn't: otherwise two people side by side would make both flicker.
bool BotStatusBar::CanBeRead() const {
    constexpr float farthest = 22, advantage = 1.5f; // m
    constexpr Vector2 size{0.32f, 0.065f}; // of a plate and the gap beside it, 1 m before the camera: all plates look equally large
    float distance = _inView.z - (_isReadable ? advantage : 0);
    if (_inView.z <= 0 || distance > farthest) return false;
    return std::ranges::none_of(Active(), [&](const BotStatusBar* other) {
        if (other == this || !other->_isReadable || other->_inView.z - advantage > distance) return false;
        Vector3 gap = other->_inView / other->_inView.z - _inView / _inView.z;
        return std::abs(gap.x) < size.x && std::abs(gap.y) < size.y;
    });
}

void BotStatusBar::SetInfoMarkActive(bool isActive, bool isAnimated) {
    constexpr float duration = 0.2f; // s
    Object& mark = *_infoMarkRoot;
    Vector3 scale = isActive ? _infoMarkLocalScaleBackup : Vector3();
    KillTweens(mark);
    if (isActive || !isAnimated) mark.SetActive(isActive);
    if (!isAnimated) return mark.SetLocalScale(scale);
    Tween tween = ScaleTo(mark, scale, duration).With(isActive ? Ease::OutBack : Ease::InBack);
    if (!isActive) tween.OnComplete(mark, [&mark] { mark.SetActive(false); });
}

void BotSelectionMarker::OnCreated() {
    Sequence(*_tweenRoot).Append(ScaleTo(*_tweenRoot, 1.2f, 0.2f)).Append(ScaleTo(*_tweenRoot, 1, 0.2f)).Looped(-1);
}

} // namespace Vantor
