#pragma once

#include "core/Core.h"
#include "platform/ui/Graphic.h"

#include <string_view>

namespace Vantor {

// A few words that pop up, rise and fade.
class UIPopUpMessage final : public Component {
public:
    struct AnimationParams {
        Vector3 StartPosition; // in the world of the canvases
        Color TextColor;
        float OffsetY = 0; // canvas units
        float FlyTime = 0, Delay = 0, FadeTime = 0; // seconds: rising, standing, going
        float DisappearPercent = 0; // how much of the way more it rises while it goes
    };

    Event<UIPopUpMessage&> EventReleased; // it has gone

    void Init(Vector3 position, std::string_view message); // an empty one: the words stay
    void AnimateMessage(const AnimationParams& animationParams);
    void Release();

    static void Describe(Describer<UIPopUpMessage>& type) { type.Fields<&UIPopUpMessage::_messageText>(); }

private:
    Ref<Label> _messageText;
};

// Shows such a message. There is one: the next takes the place of the last.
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
    Ref<Object> _messageParent; // where it begins; none: here
    Ref<UIPopUpMessage> _popupMessage;
    Color _messageColor{1, 1, 1, 1};
    float _offsetY = 240, _flyTime = 0.75f, _delay = 0.5f, _fadeTime = 0.5f, _disappearOffsetPercent = 0.2f;
};

} // namespace Vantor
