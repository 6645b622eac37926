/*
 * Shows the buttons for entering and leaving vehicles, calling the player's own one and entering
 * buildings, and passes their presses on as events with press feedback. The enter buttons appear
 * through PopIn, whose result tells whether the button was hidden before, so that the particles
 * play only on a real appearance.
 */
#include "hud/transport/TransportButtons.h"

#include "core/utility/TimeSpanExtensions.h"
#include "hud/buttons/PressFeedback.h"
#include "platform/time/Clock.h"
#include "platform/tweens/Tween.h"

namespace Vantor {

// Returns false if the button was already shown.
static bool PopIn(Object& button) {
    if (button.IsActiveSelf()) return false;
    button.SetActive(true);
    // An older tween on the button would fight with the new scaling, so it ends before the scale
    // is reset.
    KillTweens(button);
    button.SetLocalScale(Vector3(0.5f));
    ScaleTo(button, 1, 0.7f).With(Ease::OutElastic);
    return true;
}

// In and out of cars

void UITransportEnterButton::OnPrepared() { _button->Clicked.Subscribe(*this, &UITransportEnterButton::OnClick); }

void UITransportEnterButton::ActivateEnter() {
    if (PopIn(GetObject())) _appearEffect->Play();
    // The mode is set even if the button was already visible: going from exit to enter swaps the
    // images without a new pop or particles.
    SetEnterMode(true);
}

void UITransportEnterButton::ActivateExit() {
    PopIn(GetObject());
    SetEnterMode(false);
}

void UITransportEnterButton::SetEnterMode(bool isEnterMode) {
    _enterMode = isEnterMode;
    _enterImage->SetActive(isEnterMode);
    _exitImage->SetActive(!isEnterMode);
}

// Fading out with the HUD leaves the object active and only stops its touches, so both are
// checked.
bool UITransportEnterButton::IsActive() const { return IsActiveSelf() && _button->TakesTouches(); }

void UITransportEnterButton::OnClick() {
    (_enterMode ? PressedEnter : PressedExit).Raise();
    PlayPressFeedback();
}

// The player's own car

void UITransportSpawnButton::OnPrepared() { RaiseWithPressFeedback(*_button, *this, PressedSpawn); }

void UITransportSpawnButton::SetLook(bool isBike) {
    _carBase->SetActive(!isBike);
    _bikeBase->SetActive(isBike);
}

void UITransportSpawnButton::SetBikeTimer(float timeLeftSeconds) {
    int seconds = ToInt(timeLeftSeconds);
    // The text is rebuilt only when the whole second changes. The initial -1 differs from any real
    // time left, so the first call writes it.
    if (std::exchange(_shownSeconds, seconds) != seconds) _bikeTimer->SetText(GetTimeString(TimeSpan(seconds)));
}

// Otherwise the next bike's timer could begin hidden.
void UITransportSpawnButton::DisableBlinking() {
    _blinking = false;
    _bikeTimer->SetActive(true);
}

void UITransportSpawnButton::OnFrame() {
    // One step in three hides the label, so with a period of 0.2 s the whole cycle lasts 0.6 s.
    if (_blinking) _bikeTimer->SetActive(ToInt(Clock::LevelTime() / _blinkPeriod) % 3 != 0);
}

// Buildings

void UIBuildingEnterButton::OnPrepared() { _button->Clicked.Subscribe(*this, &UIBuildingEnterButton::OnClick); }

void UIBuildingEnterButton::ActivateEnter() {
    if (PopIn(GetObject())) _appearEffect->Play();
    _enterImage->SetActive(true);
}

void UIBuildingEnterButton::OnClick() {
    PressedEnter.Raise();
    PlayPressFeedback();
}

} // namespace Vantor
