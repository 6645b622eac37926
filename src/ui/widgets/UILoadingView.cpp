/*
 * Switches the loading screen between its progress bar, its buttons and an error message, and
 * passes button clicks on as events. Both main states go through one method, which also clears an
 * old error.
 */
#include "ui/widgets/UILoadingView.h"

namespace Vantor {

void UILoadingScreenProgress::SetProgress(float progress) {
    _currentProgress = Clamp01(progress);
    _progress->SetFilled(_currentProgress);
}

void UILoadingScreenProgress::AnimateProgress(float toProgress, float duration) {
    _currentTween.Kill();
    // The tween reads and writes through the getter and setter, so the stored value and the bar's
    // filling move together.
    _currentTween = To(*this, &UILoadingScreenProgress::CurrentProgress, &UILoadingScreenProgress::SetProgress, toProgress, duration)
                        .With(Ease::Linear);
}

void UILoadingView::OnPrepared() {
    _playButton->Clicked.Subscribe(*this, [this] { PlayButtonClicked.Raise(); });
    _signInButton->Clicked.Subscribe(*this, [this] { SignInButtonClicked.Raise(); });
}

void UILoadingView::ShowLoading() { ShowParts(true); }

void UILoadingView::ShowButtons() { ShowParts(false); }

void UILoadingView::ShowParts(bool isLoading) {
    Show();
    // An error from an earlier attempt may still be on display; releasing it ends its animation at
    // once.
    if (auto* oldError = _notificator->GetObject().FindDown<UIPopUpMessage>(Inactive::Skip)) oldError->Release();
    _loadingScreenProgress->SetActive(isLoading);
    _buttonsContainer->SetActive(!isLoading);
}

// Undoes itself when called with false: the hidden objects return, the spinner goes and both
// buttons react again.
void UILoadingView::SetSignInLoading(bool value) {
    for (const auto& hidden : _objectsToHideOnLoading) hidden->SetActive(!value);
    _signInLoadingSpinner->SetActive(value);
    _playButton->SetInteractable(!value);
    _signInButton->SetInteractable(!value);
}

void UILoadingView::ShowErrorMessage(std::string_view message) {
    _loadingScreenProgress->SetActive(false); // nothing is loading any more, and the message takes its place
    _notificator->ShowMessage(message);
}

} // namespace Vantor
