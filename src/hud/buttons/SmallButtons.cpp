/*
 * Drives a skip button that fades in before it takes input, a button that latches its press, and a
 * label that follows another's width.
 */
#include "hud/buttons/SmallButtons.h"

#include "platform/tweens/Movement.h"

namespace Vantor {

void UISkipButton::Init() {
    Vanish();
    _skipButton->Clicked.Subscribe(*this, &UISkipButton::OnSkipClicked);
}

void UISkipButton::Appear() {
    Vanish();
    // The button takes input 1.5 s after the call: 1 s of delay and 0.5 s of fade.
    FadeTo(*_skipButtonCanvasGroup, 1, 0.5f).Delayed(1).OnComplete(*this, [this] { _skipButton->SetInteractable(true); });
}

void UISkipButton::OnSkipClicked() {
    // Vanishing comes before the event, so a handler that calls Appear is not undone.
    Vanish();
    SkipClicked.Raise();
}

void UISkipButton::Vanish() {
    KillTweens(*_skipButtonCanvasGroup);
    _skipButtonCanvasGroup->SetAlpha(0);
    _skipButton->SetInteractable(false);
}

void UIPlayButton::OnCreated() {
    SetActive(false);
    _button->Clicked.Subscribe(*this, [this] { Pressed = true; });
}

void UpdateTextPosition::OnFrame() {
    if (std::string_view text = _textA->Text(); text != _measuredText) {
        _measuredText = text;
        _measuredWidth = _textA->PreferredSize().x;
    }
    // A width of 100 and a spacing of 10 give an offset of 60.
    _textB->SetAnchoredPosition(Rectangle::Of(*_textA).AnchoredPosition() + Vector2(_measuredWidth / 2 + _spacing, 0));
}

} // namespace Vantor
