/*
 * Animates the phone through one message. NotifyRoutine resets the view, applies the look of the
 * quest kind and rings, a show routine types the texts and holds them for reading, and FlyIn or
 * HideRoutine takes the phone away. They build on what the step before left visible, so the order
 * matters. Tweens and the hide timer run beside the routines, so StartShow and SetToDefault first
 * kill what is left of them.
 */
#include "quests/phone/UIPhoneMessageView.h"

#include "cameras/scripted/CameraAnchorService.h"
#include "platform/tweens/Movement.h"
#include "ui/widgets/TaggedTextParser.h"
#include "world/sound/HapticManager.h"
#include "world/sound/SoundService.h"

#include <climits>

namespace Vantor {

void UIPhoneMessageView::OnCreated() {
    _phoneTextStartPosition = _phoneBubblePointContainer->AnchoredPosition();
    _phoneButton->Clicked.Subscribe(*this, [this] {
        OnClick.Raise();
        _phoneButtonClicked = true;
    });
    SetToDefault();
}

// The kills come first, because a tween still running would overwrite the values set here. FlyIn
// returns before its hide timer fires, so without the kill that timer could switch off the next
// message while it rings.
void UIPhoneMessageView::SetToDefault() {
    // Cancel what is left of the previous message's exit animation.
    _delayedHide.Kill();
    _fadeOut.Kill();
    _flight.Kill();

    _phoneBubblePointContainer->SetAnchoredPosition(_phoneTextStartPosition);
    for (const Style* style : {&_questLine, &_localQuest}) style->BubbleText->SetText({});
    _glow->SetAlpha(0);
    _phone->SetAlpha(1);
    _phoneBubbleCanvasGroup->SetAlpha(0);
    _phone->SetActive(false);
    _phone->GetObject().SetLocalScale(Vector3(1));
    _phoneBubbleContainer->GetObject().SetLocalScale(Vector3(1));
    _point->SetActive(false);
    SetActive(false);
}

void UIPhoneMessageView::SetKind(QuestKind kind) {
    _questKind = kind;
    const Style& current = CurrentStyle();
    _glow->SetColor(current.GlowColor);
    _point->SetColor(current.GlowColor);
    _phone->SetSprite(current.PhoneSprite);
    for (const Style* style : {&_questLine, &_localQuest}) style->BubbleContainer->SetActive(style == &current);
    _phone->GetObject().SetPosition(_phonePivot->GetObject().Position());
}

Routine UIPhoneMessageView::NotifyRoutine(QuestKind questKind) {
    _isNotifying = _hasNotified = true;
    HapticManager::ForceHaptic(Haptic::Warning);
    Services::Get<SoundService>().PlayProgressBounce();
    SetToDefault();
    SetKind(questKind);
    // Must come before the ringing starts, as SetEffectPlaying does nothing on an inactive view.
    SetActive(true);
    // Ends the ringing when this routine finishes or is stopped. The view may be gone by then,
    // hence the check of self.
    Undo end([self = Ref(*this), process = StartRoutine(NotifyProcess().On(*this))] {
        process.Stop();
        if (self) self->_isNotifying = false;
    });
    SetInteractable(false);
    co_await Seconds(0.5f, TimeKind::Real);
    // Taps are refused for the first 0.5 s, and a click from before is dropped here, or
    // ShowRoutine would take it as a wish to skip its first text.
    _phoneButtonClicked = false;
    SetInteractable(true);
}

// Does not end by itself, so whoever starts it must keep the handle and stop it.
Routine UIPhoneMessageView::NotifyProcess() {
    _phone->SetActive(true);
    _phone->GetObject().SetLocalScale(Vector3(0.6f));
    ScaleTo(*_phone, 0.8f, 0.5f).With(Ease::OutBack, 7).On(TimeKind::Real);
    _glow->SetActive(true);
    _glow->GetObject().SetLocalScale(Vector3(0));
    ScaleTo(*_glow, 1, 0.4f);
    FadeTo(*_glow, 1, 0.6f);
    SetEffectPlaying(CurrentStyle(), true);
    while (true) {
        ShakeRotation(*_phone, {0, 0, 7}, 0.5f, 30, 90, false).On(TimeKind::Real);
        co_await Seconds(2.2f, TimeKind::Real);
        ScaleTo(*_phone, 0.9f, 0.5f).Looped(2, Loop::BackAndForth).On(TimeKind::Real);
    }
}

void UIPhoneMessageView::StartShow() {
    for (const Style* style : {&_questLine, &_localQuest}) SetEffectPlaying(*style, false);
    _phone->SetActive(true);
    // The ring's tweens outlive the routine that started them and would fight the new scale. A
    // killed shake can leave the phone tilted, hence the reset rotation below.
    KillTweens(_phone->GetObject());
    ScaleTo(*_phone, 1, 0.3f).With(Ease::OutCirc).On(TimeKind::Real);
    _phone->GetObject().SetLocalRotation({});
    KillTweens(_glow->GetObject());
    ScaleTo(*_glow, 1, 0.4f).On(TimeKind::Real);
    // HideImmediately switches this container off, and SetToDefault does not switch it on again.
    _phoneBubblePointContainer->SetActive(true);
    FadeTo(*_phoneBubbleCanvasGroup, 1, 0.3f).On(TimeKind::Real);
    _phoneBubblePointContainer->SetAnchoredPosition(_phoneTextStartPosition - Vector2(50, 0));
    SlideTo(*_phoneBubblePointContainer, _phoneTextStartPosition, 0.3f, AxisX).On(TimeKind::Real);
}

Undo UIPhoneMessageView::BeginShowing() {
    _isShowing = true;
    StartShow();
    // Clears the flags on every way out of a show routine, also when it is stopped, so a debug
    // skip lasts no longer than the show it cut short.
    return Undo([self = Ref(*this)] {
        if (self) self->_isShowing = self->_debugSkipAnimation = false;
    });
}

// A camera tour may switch the view off, which ends the typing. Callers therefore wait for the routine, not for the last letter.
RoutineHandle UIPhoneMessageView::StartTyping(std::string_view text) {
    constexpr float WaitBetweenLetters = 0.015f; // seconds
    SetActive(true);
    return StartRoutine(
        TaggedTextParser::AnimateParsedText(CurrentStyle().BubbleText, std::string(text), WaitBetweenLetters, false).On(*this));
}

// The typing must be stopped first, as both write to the same label.
void UIPhoneMessageView::ShowTextInstantly(std::string_view text) {
    CurrentStyle().BubbleText->SetText(TaggedTextParser::ParseAndCombineText(text));
    CurrentStyle().BubbleText->SetVisibleCharacters(INT_MAX);
}

Routine UIPhoneMessageView::ShowRoutineWithoutClick(std::vector<std::string> phoneTexts) {
    Undo showing = BeginShowing();
    SetInteractable(false);
    for (const std::string& text : phoneTexts) {
        RoutineHandle typing = StartTyping(text);
        while (typing.IsRunning() && !_debugSkipAnimation) co_await NextFrame();
        // Read when the typing ends: the text stays 1.1 s, or 1.5 s while the camera flies. A
        // skipped last text stays 0.5 s longer, so 1.6 s or 2 s.
        float holdTime = Services::Get<CameraAnchorService>().CameraFlying() ? 1.5f : 1.1f;
        if (_debugSkipAnimation) {
            typing.Stop();
            // Compares addresses, not contents, so an earlier text with the same words as the last
            // is still skipped.
            if (&text != &phoneTexts.back()) continue;
            holdTime += 0.5f;
            ShowTextInstantly(text);
        }
        for (float held = 0; held < holdTime; held += Clock::RealDelta()) co_await NextFrame();
    }
}

Routine UIPhoneMessageView::ShowRoutine(std::vector<std::string> phoneTexts) {
    Undo showing = BeginShowing();
    for (const std::string& text : phoneTexts) {
        RoutineHandle typing = StartTyping(text);
        while (typing.IsRunning() && !_phoneButtonClicked && !_debugSkipAnimation) co_await NextFrame();
        float holdTime = 1;
        // The exchange uses the tap up, so it cuts short the typing of this text only.
        if (std::exchange(_phoneButtonClicked, false) || _debugSkipAnimation) {
            typing.Stop();
            if (&text != &phoneTexts.back()) continue;
            holdTime = 1.5f;
            ShowTextInstantly(text);
        }
        for (float held = 0; held < holdTime && !_debugSkipAnimation; held += Clock::RealDelta()) {
            // A tap ends the hold only after a fifth of it, 0.2 s of 1 s or 0.3 s of 1.5 s. An
            // earlier one stays noted and takes effect at that mark.
            if (_phoneButtonClicked && held > 0.2f * holdTime) break;
            co_await NextFrame();
        }
    }
    SetInteractable(false);
}

// The bubble starts to shrink 0.1 s after the phone and takes 0.3 s, so the whole sequence lasts
// 0.4 s.
Tween UIPhoneMessageView::FadeOut() {
    return _fadeOut = Sequence(*this)
                          .Insert(0, FadeTo(*_phone, 0, 0.2f))
                          .Insert(0, ScaleTo(*_phone, 0, 0.2f))
                          .Insert(0, FadeTo(*_glow, 0, 0.15f))
                          .Insert(0.1f, ScaleTo(*_phoneBubbleContainer, Vector3(0.4f), 0.3f, AxisX).With(Ease::OutQuad))
                          .Insert(0.1f, FadeTo(*_phoneBubbleCanvasGroup, 0, 0.3f))
                          .On(TimeKind::Real);
}

Routine UIPhoneMessageView::FlyIn(Vector3 endPosition) {
    _point->SetActive(true);
    FadeOut();
    Vector3 from = _phoneBubblePointContainer->GetObject().Position();
    // The middle point is shifted 1.5 to the side: from (0, 0, 0) to (4, 2, 0) the path leads
    // through (3.5, 1, 0).
    const Vector3 path[] = {from, (from + endPosition) / 2 + Vector3(1.5f, 0, 0), endPosition};
    _flight = MoveAlong(*_phoneBubblePointContainer, path, 0.65f).With(Ease::OutQuad).On(TimeKind::Real);
    // Returns while the point is still flying, so the caller's next step overlaps the landing. The
    // hide follows about 0.55 s into the 0.65 s flight, when the ease-out has all but finished the
    // path.
    co_await Seconds(0.35f, TimeKind::Real);
    // In real time: in the bag, where time stands still, an unseen phone would keep touches from a button.
    _delayedHide = After(*this, 0.2f, [this] { HideImmediately(); }).On(TimeKind::Real);
}

Routine UIPhoneMessageView::HideRoutine() {
    co_await FadeOut();
    HideImmediately();
}

void UIPhoneMessageView::HideImmediately() {
    _glow->SetActive(false);
    _phone->SetActive(false);
    _phoneBubblePointContainer->SetActive(false);
    SetActive(false);
}

void UIPhoneMessageView::SetAlpha(float alpha) {
    _phoneRootCanvasGroup->SetAlpha(alpha);
    if (_hasNotified) SetEffectPlaying(CurrentStyle(), alpha > 0);
}

void UIPhoneMessageView::SetEffectPlaying(const Style& style, bool isPlaying) {
    if (IsActiveSelf()) isPlaying ? style.Effect->Play() : style.Effect->Stop();
}

void UIPhoneMessageView::ShowAndResetButton() {
    SetToDefault();
    SetAsMainMenu();
    ShowButton();
}

void UIPhoneMessageView::SetAsMainMenu() {
    _phone->SetSprite(_spriteMainMenu);
    _phone->GetObject().SetPosition(_mainMenuPivot->GetObject().Position());
    _phone->GetObject().SetLocalScale(Vector3(0.8f));
    SetInteractable(true);
}

void UIPhoneMessageView::ShowButton() {
    SetActive(true);
    SetInteractable(true);
    _phone->SetActive(true);
}

void UIPhoneMessageView::HideButton() {
    SetInteractable(false);
    _phone->SetActive(false);
}

} // namespace Vantor
