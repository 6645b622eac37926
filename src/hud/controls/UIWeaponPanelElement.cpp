/*
 * Shows one weapon slot in the state it is given. Show applies a state's whole look at once;
 * SetState uses it directly, while AnimateState picks a pop, a reload fade or a slide and uses
 * Show for the final look. _currentState changes before the animation is finished, so it names the
 * target and not what is on screen. Stopping the previous routine first keeps two of them from
 * competing.
 */
#include "hud/controls/UIWeaponPanelElement.h"

#include "core/utility/NumberExt.h"
#include "hud/buttons/PressFeedback.h"
#include "platform/base/Text.h"
#include "platform/tweens/Movement.h"

namespace Vantor {

void UIWeaponPanelElement::OnPrepared() {
    // Both values come from the layout and must be read before Show and the reload fade change
    // them.
    _originalY = _risingPart->AnchoredPosition().y;
    _reloadingDarkeningAlpha = _reloadingDarkening->Alpha();
    _button->Clicked.Subscribe(*this, &UIWeaponPanelElement::OnButtonClick);
    Show(_currentState);
}

void UIWeaponPanelElement::OnButtonClick() {
    // A reloading slot ignores taps unless it is the chosen one, whose state is ChosenReloading.
    if (_currentState == State::Reloading) return;
    Clicked.Raise();
    PlayPressFeedback();
}

void UIWeaponPanelElement::SetIcon(std::shared_ptr<const Sprite> icon, Color glowColor) {
    _weaponImage->SetSprite(std::move(icon));
    for (const Ref<Image>& image : _glowBackImages) image->SetRgb(glowColor);
    _glowStrokeImage->SetRgb(glowColor);
}

void UIWeaponPanelElement::SetAmmo(int ammo, int max) {
    _ammoText->SetText(ToText(ammo));
    // 3 of 12 rounds fill 0.25; a maximum of 0 gives an empty bar and avoids the division.
    _ammoBar->SetFilled(max > 0 ? float(ammo) / float(max) : 0);
}

void UIWeaponPanelElement::SetReloadingTime(float reloadTimer, float reloadTime) {
    // At 0.6 s of 2 s the bar stands at 0.3 and the text, which counts down, rounds 1.4 to 1.
    // Without a reload time the bar is full.
    _reloadingBar->SetFilled(reloadTime > 0 ? Clamp01(reloadTimer / reloadTime) : 1);
    _reloadingText->SetText(ToText(RoundToInt(reloadTime - reloadTimer)));
}

void UIWeaponPanelElement::SetFolded(bool isFolded, float seconds) {
    KillTweens(*_group);
    // Takes effect at once, so a slot that is still fading out no longer catches presses.
    _group->SetBlocksPointer(!isFolded);
    if (seconds > 0)
        FadeTo(*_group, isFolded ? 0 : 1, seconds);
    else
        _group->SetAlpha(isFolded ? 0 : 1);
}

// States

auto UIWeaponPanelElement::ChosenForm(State state) -> State {
    // States without a chosen counterpart, and those already chosen, pass through unchanged.
    return state == State::Active ? State::Chosen : state == State::Reloading ? State::ChosenReloading : state;
}

auto UIWeaponPanelElement::UnchosenForm(State state) -> State {
    return state == State::Chosen ? State::Active : state == State::ChosenReloading ? State::Reloading : state;
}

// An animation that is still running would bring its own, older state back when it ends.
void UIWeaponPanelElement::SetState(State state) {
    _animation.Stop();
    _currentState = state;
    Show(state);
}

void UIWeaponPanelElement::Show(State state) {
    bool hasWeapon = state != State::NoWeapon;
    for (Object* part : {&*_weaponBackFill, &_weaponImage->GetObject(), &*_glow, &*_ammo}) part->SetActive(hasWeapon);
    _noWeaponBackFill->SetActive(!hasWeapon);
    _emptyIcon->SetActive(!hasWeapon);
    _reloading->SetActive(IsReloading(state));
    _reloadingDarkening->SetActive(IsReloading(state));
    _chosenStroke->SetActive(IsChosen(state));
    SetHeight(IsChosen(state) ? _chosenShiftY : 0);
    if (!hasWeapon) return;
    // Reloading takes precedence over being chosen.
    const BarColor& color = IsReloading(state) ? _reloadingColor : state == State::Chosen ? _chosenColor : _activeColor;
    // A tint left over from ReloadStartRoutine would paint over the colors set below.
    KillTweens(*_ammoBar);
    KillTweens(*_ammoText);
    _ammoBar->SetColor(color.Bar);
    _ammoText->SetColor(color.Text);
}

void UIWeaponPanelElement::TryAnimateTo(State state) {
    if (state != _currentState) AnimateState(state);
}

void UIWeaponPanelElement::TryAnimateFinishReload() {
    // Keeps the selection: ChosenReloading becomes Chosen, Reloading becomes Active.
    if (IsReloading(_currentState)) AnimateState(IsChosen(_currentState) ? State::Chosen : State::Active);
}

// Animates a change of either the selection or the reload. When both change, the slot switches without animation.
void UIWeaponPanelElement::AnimateState(State newState) {
    _animation.Stop();
    State oldState = std::exchange(_currentState, newState);
    if (oldState == newState || oldState == State::NoWeapon || newState == State::NoWeapon) return;
    // The selection is the same, so the reload has changed: its start fades in, its end pops.
    if (IsChosen(oldState) == IsChosen(newState)) {
        _animation = StartRoutine(IsReloading(newState) ? ReloadStartRoutine(newState) : PopRoutine(newState));
        return;
    }
    Show(newState);
    if (IsReloading(oldState) != IsReloading(newState)) return;
    // Show has already put the slot at its new height, so the slide begins by setting it back to
    // the old one.
    IsChosen(newState) ? Slide(0, _chosenShiftY, 0.1f) : Slide(_chosenShiftY, 0, 0.25f);
}

void UIWeaponPanelElement::SetHeight(float shift) {
    KillTweens(*_risingPart);
    _risingPart->SetAnchoredPosition({_risingPart->AnchoredPosition().x, _originalY + shift});
}

void UIWeaponPanelElement::Slide(float from, float to, float seconds) {
    SetHeight(from);
    // The x of 0 has no effect, as the slide is limited to the y axis.
    SlideTo(*_risingPart, {0, _originalY + to}, seconds, AxisY);
}

Routine UIWeaponPanelElement::PopRoutine(State newState) {
    KillTweens(*_scaleBtn);
    ScaleTo(*_scaleBtn, 0.9f, 0.1f).On(TimeKind::Real);
    Undo growBack([part = _scaleBtn] { // also when the next change cuts the pop short
        if (part) ScaleTo(*part, 1, 0.45f).With(Ease::OutElastic).On(TimeKind::Real);
    });
    // Slightly longer than the 0.1 s shrink, so the look changes while the button is small;
    // growBack then runs as the routine ends.
    co_await Seconds(0.13f);
    Show(newState);
}

Routine UIWeaponPanelElement::ReloadStartRoutine(State newState) {
    constexpr float seconds = 0.33f;
    TintTo(*_ammoBar, _reloadingColor.Bar, seconds);
    TintTo(*_ammoText, _reloadingColor.Text, seconds);
    _reloading->SetActive(true);
    _reloadingDarkening->SetActive(true);
    // Starts clear and fades up to the alpha remembered in OnPrepared.
    _reloadingDarkening->SetAlpha(0);
    FadeTo(*_reloadingDarkening, _reloadingDarkeningAlpha, seconds);
    co_await Seconds(seconds);
    // Ends the tints and sets the exact final look.
    Show(newState);
}

} // namespace Vantor
