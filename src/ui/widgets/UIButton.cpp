/*
 * Animates a button's parts on touch and, if wanted, in a repeating pulse. Pointer events and the
 * pulse share the same press and release steps, and a pressed flag keeps a pulse from starting
 * during a touch. Switching the pulse or enabling the button goes through one update, which starts
 * or stops the repeating routine.
 */
#include "ui/widgets/UIButton.h"

#include "platform/tweens/Tween.h"

namespace Vantor {

void UIButton::SetInteractable(bool interactable) {
    Button::SetInteractable(interactable);
    if (_paleIfDisabled) _paleIfDisabled->SetAlpha(interactable ? 1 : 0.35f);
}

void UIButton::OnPointer(PointerKind kind, PointerEvent& event) {
    Button::OnPointer(kind, event);
    if (kind == PointerDown) Press();
    if (kind == PointerUp || kind == PointerExit) Release();
}

// The pressed flag is set just for an interactable button; the shake of a disabled one leaves it
// alone.
void UIButton::Press() {
    for (const auto& shown : _scaleObjects) {
        if (IsInteractable()) {
            KillTweens(shown->GetObject());
            ScaleTo(*shown, 0.9f * _scaleReference, 0.1f);
        } else if (_scaleIfDisabled) {
            KillTweens(shown->GetObject());
            PunchPosition(*shown, {8, 0, 0}, 1, 4, 1);
        }
    }
    if (IsInteractable()) _btnPressed = true;
}

void UIButton::Release() {
    for (const auto& shown : _scaleObjects) ScaleTo(*shown, _scaleReference, 0.6f).With(Ease::OutElastic, 0.5f).On(TimeKind::Real);
    _btnPressed = false;
}

void UIButton::SetAutoScale(bool isOn) {
    _autoScale = isOn;
    UpdateButton();
}

void UIButton::UpdateButton() {
    // Back to rest size first, so that a pulse cut short leaves no part shrunken.
    for (const auto& shown : _scaleObjects) shown->GetObject().SetLocalScale(Vector3(_scaleReference));
    if (!_autoScale) {
        _autoScaleRoutine.Stop();
        Release();
    } else if (!_autoScaleRoutine.IsRunning()) {
        // Started just when none is running, otherwise two loops would pulse side by side.
        _autoScaleRoutine = StartRoutine(AutoScaleRoutine());
    }
}

Routine UIButton::AutoScaleRoutine() {
    // With the default of 2 seconds the first pulse comes after 3 seconds, the later ones 2
    // seconds apart.
    co_await Seconds(_autoScaleTime + 1, Clock());
    while (true) {
        StartRoutine(AutoScaleAnimationRoutine());
        co_await Seconds(_autoScaleTime, Clock());
    }
}

Routine UIButton::AutoScaleAnimationRoutine() {
    if (_btnPressed) co_return; // the player's finger comes first
    Press();
    co_await Seconds(0.2f, Clock());
    Release();
}

void UIButton::OnPrepared() {
    if (_scaleObjects.empty()) _scaleObjects.push_back(Rectangle::Of(*this));
}

void UIButton::OnEnabled() {
    if (_autoScale) UpdateButton();
}

void UIButton::OnDisabled() {
    Button::OnDisabled();
    if (_btnPressed) Release(); // a button that vanishes under the finger is not told when the finger is lifted
}

} // namespace Vantor
