/*
 * Plays a bat upgrade as one timed sequence. Setup must run before AnimateUpgrade: it resets the
 * positions, scales and alphas that the last run changed. The sequence takes 2.85 s in all: 0.5 to
 * appear, 1.8 in SwitchIcons and 0.55 for the flight.
 */
#include "player/farming/UIToolLevelUpPopup.h"

#include "platform/base/Text.h"
#include "platform/tweens/Movement.h"
#include "platform/tweens/Tween.h"

namespace Vantor {

static constexpr float SmallBatIcon = 0.6f;

void UIToolLevelUpPopup::Setup(std::shared_ptr<const Sprite> oldIcon, std::shared_ptr<const Sprite> newIcon, int level) {
    _toolOldIcon->SetSprite(std::move(oldIcon));
    _toolNewIcon->SetSprite(std::move(newIcon));
    _lvlUpText->SetText(Format(_formatText, level));
    _toolOldIcon->SetAlpha(1);
    _toolNewIcon->SetAlpha(0);
    _lvlUpText->SetAlpha(0);
    _baseCanvas->SetAlpha(0);
    _backCanvas->SetAlpha(1);
    _baseCanvas->GetObject().SetLocalScale(Vector3(0.3f));

    Rectangle& old = Rectangle::Of(*_toolOldIcon);
    // Only x is reset, because SwitchIcons slides the icon along x alone.
    old.SetAnchoredPosition({0, old.AnchoredPosition().y});
    old.GetObject().SetLocalScale(Vector3(1));
    Rectangle::Of(*_toolNewIcon).SetAnchoredPosition(_initialNewToolAnchoredPosition);
    _toolNewIcon->GetObject().SetLocalScale(Vector3(SmallBatIcon));
}

Routine UIToolLevelUpPopup::AnimateUpgrade(Vector3 flyInPosition) {
    SetActive(true);
    FadeTo(*_baseCanvas, 1, 0.5f);
    ScaleTo(*_baseCanvas, 1, 0.5f).With(Ease::InBack);
    co_await Seconds(0.5f);
    co_await SwitchIcons();
    // Not awaited, so the backdrop fades while the new icon flies.
    StartHide();
    ScaleTo(*_toolNewIcon, _flyInScale, 0.45f).With(Ease::InQuad);
    co_await MoveTo(*_toolNewIcon, flyInPosition, 0.55f).With(Ease::InOutQuad);
    SetActive(false);
}

Routine UIToolLevelUpPopup::SwitchIcons() {
    // Two loops make one trip out and back: 0.4 s to the shift and 0.4 s home, 0.8 s in all, which
    // is the wait below. The new icon mirrors it on the other side.
    SlideTo(Rectangle::Of(*_toolOldIcon), {-_switchShift, 0}, 0.4f, AxisX).Looped(2, Loop::BackAndForth);
    FadeTo(*_toolOldIcon, 0, 0.4f).Delayed(0.3f);
    ScaleTo(*_toolOldIcon, SmallBatIcon, 0.8f);
    SlideTo(Rectangle::Of(*_toolNewIcon), {_switchShift, 0}, 0.4f, AxisX).Looped(2, Loop::BackAndForth);
    FadeTo(*_toolNewIcon, 1, 0.4f);
    ScaleTo(*_toolNewIcon, 1, 0.8f);
    FadeTo(*_lvlUpText, 1, 0.5f).Delayed(0.4f);
    co_await Seconds(0.8f);
    ScaleTo(*_toolNewIcon, 1.3f, 0.25f).Looped(2, Loop::BackAndForth);
    co_await Seconds(1);
}

void UIToolLevelUpPopup::StartHide() { FadeTo(*_backCanvas, 0, 0.7f); }

} // namespace Vantor
