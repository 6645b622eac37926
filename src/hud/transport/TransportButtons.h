#pragma once

#include "hud/switcher/IFadingHudElement.h"
#include "platform/ui/Controls.h"
#include "platform/ui/Graphic.h"
#include "platform/view/ParticleEffect.h"
#include "ui/widgets/UIButton.h"

namespace Vantor {

// The button that enters the car in reach, or leaves it. The player's car enterer decides when it shows.
class UITransportEnterButton final : public FadingHudElement {
public:
    Event<> PressedEnter, PressedExit;

    void ActivateEnter();
    void ActivateExit();

    void Deactivate() { SetActive(false); }

    bool IsActive() const; // shown, and not faded out with the HUD

    void ChangeCircle(bool activate) { _circle->SetActive(activate); } // a ring and a hand; not used in this city

    void OnClick();

    void OnPrepared() override;

    static void Describe(Describer<UITransportEnterButton>& type) {
        using T = UITransportEnterButton;
        type.Base<FadingHudElement>().Fields<&T::_button, &T::_enterImage, &T::_exitImage, &T::_circle, &T::_appearEffect>();
    }

private:
    void SetEnterMode(bool isEnterMode);

    Ref<UIButton> _button;
    Ref<Object> _enterImage, _exitImage, _circle;
    Ref<ParticleEffect> _appearEffect;
    bool _enterMode = true;
};

// Calls the player's own car, or the motorbike while that is on loan. `PlayerManualSpawnCarService` drives it.
class UITransportSpawnButton final : public FadingHudElement {
public:
    Event<> PressedSpawn;

    void SetTutorial(bool isShown) { _tutorialView->SetActive(isShown); }

    bool ShowingTutorial() const { return _tutorialView->IsActiveSelf(); }

    void SetAsCar() { SetLook(false); }

    void SetAsBike() { SetLook(true); }

    void SetBikeTimer(float timeLeftSeconds);

    void StartBlinking() { _blinking = true; }

    void DisableBlinking();

    const Label& BikeTimer() const { return *_bikeTimer; }

    void OnPrepared() override;
    void OnFrame() override;

    static void Describe(Describer<UITransportSpawnButton>& type) {
        using T = UITransportSpawnButton;
        type.Base<FadingHudElement>()
            .Fields<&T::_blinkPeriod, &T::_button, &T::_tutorialView, &T::_bikeTimer, &T::_carBase, &T::_bikeBase>();
    }

private:
    void SetLook(bool isBike);

    float _blinkPeriod = 0.2f; // s: the timer is off for one, on for two
    Ref<Button> _button;
    Ref<Object> _tutorialView, _carBase, _bikeBase;
    Ref<Label> _bikeTimer;
    int _shownSeconds = -1;
    bool _blinking = false;
};

// The button that enters a building. Not used in this city.
class UIBuildingEnterButton final : public UIElement {
public:
    Event<> PressedEnter;

    void ActivateEnter();

    void Deactivate() { SetActive(false); }

    void OnClick();

    void OnPrepared() override;

    static void Describe(Describer<UIBuildingEnterButton>& type) {
        using T = UIBuildingEnterButton;
        type.Fields<&T::_button, &T::_enterImage, &T::_appearEffect>();
    }

private:
    Ref<Button> _button;
    Ref<Object> _enterImage;
    Ref<ParticleEffect> _appearEffect;
};

} // namespace Vantor
