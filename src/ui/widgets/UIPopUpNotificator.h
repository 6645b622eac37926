#pragma once

#include "core/Core.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Graphic.h"

#include <string_view>

namespace Vantor {

// A short message that pops up, rises and fades.
class UIPopUpMessage final : public Component {
public:
    struct AnimationParams {
        Vector3 StartPosition; // in the world of the canvases
        Color TextColor;
        float OffsetY = 0; // canvas units
        float FlyTime = 0, Delay = 0, FadeTime = 0; // seconds of rising, waiting and fading
        float DisappearPercent = 0; // the share of OffsetY that it rises further while fading
    };

    Event<UIPopUpMessage&> EventReleased; // raised when it has disappeared

    void Init(Vector3 position, std::string_view message); // an empty message keeps the current text
    void AnimateMessage(const AnimationParams& animationParams);
    void Release();

    static void Describe(Describer<UIPopUpMessage>& type) {
        type.Fields<&UIPopUpMessage::_messageText, &UIPopUpMessage::_canvasGroup>();
        type.Optional<&UIPopUpMessage::_band>();
    }

private:
    Ref<Label> _messageText;
    Ref<AlphaGroup> _canvasGroup;
    Ref<Image> _band; // grows with the text
};

// Shows one UIPopUpMessage at a time; a new message replaces the last.
class UIPopUpNotificator final : public Component {
public:
    void ShowMessage(std::string_view text);
    void ShowMessage(Vector3 position, std::string_view text);

    void OnPrepared() override;

    static void Describe(Describer<UIPopUpNotificator>& type) {
        type.Optional<&UIPopUpNotificator::_messageParent, &UIPopUpNotificator::_popupMessage>();
        type.Fields<&UIPopUpNotificator::_messageColor, &UIPopUpNotificator::_offsetY, &UIPopUpNotificator::_flyTime,
            &UIPopUpNotificator::_delay, &UIPopUpNotificator::_fadeTime, &UIPopUpNotificator::_disappearOffsetPercent>();
    }

private:
    Ref<Object> _messageParent; // where the message starts; null: at this object
    Ref<UIPopUpMessage> _popupMessage;
    Color _messageColor{1, 1, 1, 1};
    float _offsetY = 240, _flyTime = 0.75f, _delay = 0.5f, _fadeTime = 0.5f, _disappearOffsetPercent = 0.2f;
};

} // namespace Vantor
