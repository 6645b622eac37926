/*
 * Holds one weapon slot's state and offers two ways to change it: at once through SetState, or
 * over time through TryAnimateTo. The select and deselect calls hand the current state to
 * ChosenForm or UnchosenForm and pass the result on, so a caller need not know which state the
 * slot is in. Apart from that, OnFrame measures how long the button is held, for readers of
 * HoldTimer.
 */
#pragma once

#include "platform/ui/Graphic.h"
#include "ui/widgets/UIButton.h"

#include <memory>
#include <vector>

namespace Vantor {

// One slot of the weapon panel: icon, rarity glow, ammunition and reload countdown. The chosen one stands a little higher.
class UIWeaponPanelElement final : public Component {
public:
    // Being chosen and reloading are separate properties folded into one value: ChosenReloading
    // passes both IsChosen and IsReloading, while NoWeapon and Active pass neither.
    enum class State { NoWeapon, Reloading, Active, Chosen, ChosenReloading };

    struct BarColor {
        Color Bar, Text;
    };

    Event<> Clicked;

    State CurrentState() const { return _currentState; }

    void SetState(State state);
    void AnimateState(State newState);

    void TrySelectInstantly() { SetState(ChosenForm(_currentState)); }

    void TryDeselectInstantly() { SetState(UnchosenForm(_currentState)); }

    void TryAnimateSelect() { TryAnimateTo(ChosenForm(_currentState)); }

    void TryAnimateDeselect() { TryAnimateTo(UnchosenForm(_currentState)); }

    void TryAnimateFinishReload();

    void SetIcon(std::shared_ptr<const Sprite> icon, Color glowColor);

    void SetIconActive(bool isActive) { _weaponImage->SetActive(isActive); } // not used in this city

    void SetAmmo(int ammo, int max);
    void SetReloadingTime(float reloadTimer, float reloadTime);

    void SetInteractable(bool isInteractable) { _button->SetInteractable(isInteractable); }

    void SetFolded(bool isFolded, float seconds); // hidden while the panel is squished onto another slot

    bool Holding() const { return _button->ButtonPressed(); }

    float HoldTimer() const { return _holdTimer; }

    Vector3 CenterPosition() const { return _weaponImage->GetObject().Position(); } // not used in this city

    Vector2 IconSizeDelta() const { return Rectangle::Of(*_weaponImage).SizeDelta(); } // not used in this city

    // Returns a mutable rectangle even from a const slot, so a holder of a const reference can
    // still move or resize it.
    Rectangle& MainTransform() const { return Rectangle::Of(*this); }

    void OnPrepared() override;

    // The time adds up only over an unbroken press: three held frames of 0.02 s give 0.06, and the
    // first frame without a press puts it back to 0. Read it before release, since the length of a
    // finished press is not kept.
    void OnFrame() override { _holdTimer = Holding() ? _holdTimer + Clock::Delta() : 0; }

    static void Describe(Describer<UIWeaponPanelElement>& type) {
        using E = UIWeaponPanelElement;
        // A renamed member must be renamed here too. The current state, original height, darkening
        // alpha, hold timer and animation handle are left out because they exist only at run time.
        type.Fields<&E::_chosenShiftY, &E::_reloadingColor, &E::_activeColor, &E::_chosenColor, &E::_group, &E::_risingPart, &E::_button,
            &E::_scaleBtn>();
        type.Fields<&E::_weaponImage, &E::_ammoBar, &E::_ammoText, &E::_reloadingBar, &E::_reloadingText, &E::_emptyIcon,
            &E::_weaponBackFill>();
        type.Fields<&E::_glow, &E::_reloading, &E::_reloadingDarkening, &E::_chosenStroke, &E::_ammo, &E::_glowBackImages,
            &E::_glowStrokeImage, &E::_noWeaponBackFill>();
    }

private:
    static bool IsChosen(State state) { return state == State::Chosen || state == State::ChosenReloading; }

    static bool IsReloading(State state) { return state == State::Reloading || state == State::ChosenReloading; }

    static State ChosenForm(State state);
    static State UnchosenForm(State state);

    void TryAnimateTo(State state);
    void OnButtonClick();
    void Show(State state);
    void SetHeight(float shift);
    void Slide(float from, float to, float seconds);
    Routine PopRoutine(State newState);
    Routine ReloadStartRoutine(State newState);

    float _chosenShiftY = 0; // canvas units
    BarColor _reloadingColor, _activeColor, _chosenColor;
    Ref<AlphaGroup> _group;
    Ref<Rectangle> _risingPart;
    Ref<UIButton> _button;
    Ref<Object> _scaleBtn, _emptyIcon, _weaponBackFill, _noWeaponBackFill, _glow, _reloading, _chosenStroke, _ammo;
    Ref<Image> _weaponImage, _ammoBar, _reloadingBar, _reloadingDarkening, _glowStrokeImage;
    std::vector<Ref<Image>> _glowBackImages;
    Ref<Label> _ammoText, _reloadingText;

    State _currentState = State::NoWeapon;
    float _originalY = 0, _reloadingDarkeningAlpha = 1, _holdTimer = 0;
    RoutineHandle _animation;
};

} // namespace Vantor
