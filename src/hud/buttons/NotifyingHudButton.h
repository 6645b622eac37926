/*
 * Turns clicks into the Clicked event with press feedback, and shows the notification state
 * through clips. OnPrepared subscribes to the button and starts the "Normal" clip, which matches
 * the flag's initial false. After that, the flag and the clip change together in SetNotification.
 */
#pragma once

#include "hud/buttons/PressFeedback.h"
#include "hud/switcher/IFadingHudElement.h"
#include "platform/ui/Controls.h"
#include "platform/ui/Rectangle.h"
#include "ui/root/IBannerAreaHandler.h"
#include "ui/tweening/TweenSequenceController.h"

#include <utility>

namespace Vantor {

// A HUD button that opens a window, and shows a badge while something waits there. Its clips are "Normal" and "Notify".
class NotifyingHudButton : public FadingHudElement, public IBannerAreaHandler {
public:
    Event<> Clicked;

    void EnableNotification() { SetNotification(true); }

    void DisableNotification() { SetNotification(false); }

    bool IsNotifying() const { return _isEnableNotification; }

    // The type needs its Platform prefix, because inside this class plain Button names this
    // method.
    Platform::Button& Button() const { return *_button; }

    Object& TutorialPoint() const { return *_tutorialPoint; }

    void OnPrepared() override {
        RaiseWithPressFeedback(*_button, *this, Clicked);
        _sequenceController->PlayImmediately("Normal");
    }

    static void Describe(Describer<NotifyingHudButton>& type) {
        using Self = NotifyingHudButton;
        type.Base<FadingHudElement>().Fields<&Self::_button, &Self::_tutorialPoint, &Self::_sequenceController>();
    }

private:
    void SetNotification(bool isOn) {
        // The exchange stores the new value and returns the old one, so a clip starts only on a
        // change: a second EnableNotification in a row plays nothing.
        if (std::exchange(_isEnableNotification, isOn) != isOn) _sequenceController->Play(isOn ? "Notify" : "Normal");
    }

    Ref<Platform::Button> _button;
    Ref<Object> _tutorialPoint;
    Ref<TweenSequenceController> _sequenceController;
    bool _isEnableNotification = false;
};

} // namespace Vantor
