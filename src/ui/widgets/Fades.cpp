/*
 * Fades widgets by tweening an alpha, a blur value or a text color, and ties visibility to the
 * fade: objects are activated before they fade in and deactivated only when a fade-out completes.
 * Each new fade first kills the running one, so that two never work on the same value.
 */
#include "ui/widgets/Fades.h"

#include "platform/tweens/Movement.h"

namespace Vantor {

constexpr float NotificatorFade = 0.3f, BlurFade = 0.4f; // seconds

void UIFadeNotificator::Enable(bool immediately) {
    // Without this, a fade-out still running would complete later and deactivate the object that
    // has just been enabled.
    _tween.Kill();
    SetActive(true);
    if (immediately)
        _group->SetAlpha(1);
    else
        _tween = FadeTo(*_group, 1, NotificatorFade);
}

void UIFadeNotificator::Disable(bool immediately) {
    _tween.Kill();
    if (immediately) {
        _group->SetAlpha(0);
        SetActive(false);
    } else {
        _tween = FadeTo(*_group, 0, NotificatorFade).OnComplete(*this, [this] { SetActive(false); });
    }
}

void UIFadePanel::OnCreated() {
    _canvasGroup->SetAlpha(0);
    SetActive(false);
}

void UIFadePanel::Activate() {
    KillTweens(*_canvasGroup);
    _canvasGroup->SetAlpha(1);
    SetActive(true);
}

Routine UIFadePanel::SetActiveRoutine(bool isActive, float duration) {
    KillTweens(*_canvasGroup);
    if (isActive) SetActive(true);
    Tween fade = FadeTo(*_canvasGroup, isActive ? 1.0f : 0.0f, duration);
    if (!isActive) fade.OnComplete(*this, [this] { SetActive(false); }); // skipped if a later call kills the tween
    co_await fade;
}

static PropertyId BlurId() {
    static const PropertyId id = PropertyOf("blur");
    return id;
}

void UIBlur::OnPrepared() { _image->OwnMaterial().Set(BlurId(), 0.0f); }

Tween UIBlur::BlurTo(float value) {
    KillTweens(*this);
    // The tween's accessors hold this material by reference, so it must live as long as the tween.
    Material& material = _image->OwnMaterial();
    auto get = [&material] { return material.Float(BlurId()); };
    auto set = [&material](float blur) { material.Set(BlurId(), blur); };
    return To<float>(*this, get, set, value, BlurFade);
}

void UIBlur::Show() {
    _image->SetActive(true);
    BlurTo(_endBlurValue);
}

void UIBlur::Hide() {
    BlurTo(0).OnComplete(*this, [this] { _image->SetActive(false); });
}

void UITextBlink::OnCreated() {
    if (_playOnAwake) Blink();
}

void UITextBlink::Blink() {
    // Repeated calls would otherwise stack endless loops, or start from a half-faded color.
    Reset();
    FadeTo(*_text, 0, 1).Looped(-1, Loop::BackAndForth).BoundTo(*this);
}

void UITextBlink::Reset() {
    KillTweens(*_text);
    _text->SetColor(_startColor);
}

} // namespace Vantor
