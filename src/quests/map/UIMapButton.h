#pragma once

#include "hud/switcher/IFadingHudElement.h"
#include "ui/root/IBannerAreaHandler.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIRectTransformFocusView.h"

namespace Vantor {

// A button for the world map that can present itself to the player. It only raises Click: its owner opens the map.
class UIMapButton final : public Component {
public:
    Event<> Click;

    UIButton& GetButton() const { return *_button; }

    void SetTapHintVisible(bool isVisible) { _tapTutorial->SetActive(isVisible); }

    void Bounce(float duration);

    // The owner runs these one after the other.
    Routine StartTutorialRoutine(); // flies in, ignoring presses
    Routine CompleteTutorialRoutine(); // waits for the first press
    void EndTutorial(); // also before that press
    Vector3 GetTutorialReturnDirection() const;

    void OnPrepared() override;

    static void Describe(Describer<UIMapButton>& type) {
        using B = UIMapButton;
        type.Fields<&B::_button, &B::_showStartAnchor, &B::_moveRoot, &B::_focusView, &B::_tapTutorial, &B::_tutorialCircleImage,
            &B::_tutorialBlinkImage, &B::_tutorialBlinkColor>();
    }

private:
    void TutorialBlink(float duration);

    Ref<UIButton> _button;
    Ref<Rectangle> _showStartAnchor, _moveRoot;
    Ref<UIRectTransformFocusView> _focusView;
    Ref<Object> _tapTutorial;
    Ref<Image> _tutorialCircleImage, _tutorialBlinkImage; // may be the same image
    Color _tutorialBlinkColor;

    Vector2 _moveRootAnchoredPositionBackup;
    Vector3 _moveRootLocalPositionBackup, _moveRootLocalScaleBackup;
};

// The map button as a part of the HUD: hidden at first, with a badge, a sound and a haptic pulse.
class UIMapButtonView final : public FadingHudElement, public IBannerAreaHandler {
public:
    Event<> Click;

    void EnableNotification() { SetNotification(true); }

    void DisableNotification() { SetNotification(false); }

    void StartTutorial() { _mapButton->SetTapHintVisible(true); } // not used in this city

    void StopTutorial() { _mapButton->SetTapHintVisible(false); } // not used in this city

    void EndTutorial() { _mapButton->EndTutorial(); } // also if the button was never pressed

    void Bounce(float duration) { _mapButton->Bounce(duration); } // not used in this city

    Routine StartTutorialRoutine();

    Routine CompleteTutorialRoutine() { return _mapButton->CompleteTutorialRoutine(); }

    Vector3 GetTutorialReturnDirection() const { return _mapButton->GetTutorialReturnDirection(); } // not used in this city

    void OnCreated() override;

    static void Describe(Describer<UIMapButtonView>& type) {
        type.Base<FadingHudElement>().Fields<&UIMapButtonView::_mapButton, &UIMapButtonView::_notification>();
    }

private:
    void SetNotification(bool isShown);

    Ref<UIMapButton> _mapButton;
    Ref<Object> _notification;
};

} // namespace Vantor
