/*
 * Shows a message that grows while rising, waits, then fades while rising further. The notificator
 * fills its single message object, activates it and starts the animation, which releases the
 * message at its end.
 */
#include "ui/widgets/UIPopUpNotificator.h"

#include "platform/tweens/Movement.h"
#include "ui/widgets/TextBand.h"

namespace Vantor {

void UIPopUpMessage::Init(Vector3 position, std::string_view message) {
    GetObject().SetPosition(position);
    if (!message.empty()) _messageText->SetText(message);
    // Must follow the text, because the band is sized from it.
    if (_band) FitBand(*_band, *_messageText);
}

void UIPopUpMessage::AnimateMessage(const AnimationParams& animationParams) {
    const auto& [start, color, offsetY, flyTime, delay, fadeTime, disappearPercent] = animationParams;
    KillTweens(*this);
    GetObject().SetLocalScale(Vector3(0));
    GetObject().SetPosition(start);
    _messageText->SetColor(color);
    _canvasGroup->SetAlpha(1);

    auto& place = Rectangle::Of(*this);
    // Read after the position is set, because both slides are relative to it. With the
    // notificator's defaults the message rises by 240, then to 288 while fading, and is gone after
    // 1.75 seconds.
    Vector2 begin = place.AnchoredPosition();
    Sequence(*this)
        .Append(SlideTo(place, begin + Vector2(0, offsetY), flyTime, AxisY).With(Ease::OutSine))
        .Join(ScaleTo(*this, 1, flyTime * 0.5f))
        .Interval(delay)
        .Append(FadeTo(*_canvasGroup, 0, fadeTime))
        .Join(SlideTo(place, begin + Vector2(0, offsetY * (1 + disappearPercent)), fadeTime, AxisY))
        .OnComplete(*this, [this] { Release(); });
}

void UIPopUpMessage::Release() {
    SetActive(false);
    // Release can also come from outside in the middle of the animation, which must not run on.
    KillTweens(*this);
    EventReleased.Raise(*this);
}

void UIPopUpNotificator::ShowMessage(std::string_view text) { ShowMessage(_messageParent->Position(), text); }

void UIPopUpNotificator::ShowMessage(Vector3 position, std::string_view text) {
    if (!_popupMessage) return;
    _popupMessage->Init(position, text);
    _popupMessage->SetActive(true);
    _popupMessage->AnimateMessage({position, _messageColor, _offsetY, _flyTime, _delay, _fadeTime, _disappearOffsetPercent});
}

void UIPopUpNotificator::OnPrepared() {
    if (!_messageParent) _messageParent = GetObject();
}

} // namespace Vantor
