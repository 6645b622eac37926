/*
 * Passes commands for the loading screen on to its view and turns the view's two buttons into one
 * awaitable result. Progress and messages are kept by the view; the presenter holds only its
 * reference.
 */
#pragma once

#include "platform/time/Task.h"
#include "ui/widgets/UILoadingView.h"

namespace Vantor {

enum class BootManualResult { PlayAsGuest, SignInWithPlatform };

// Drives the loading screen.
class LoadingPresenter final : public Owner {
public:
    explicit LoadingPresenter(UILoadingView& loadingView) : _loadingView(loadingView) {}

    void SetProgress(float progress) { _loadingView->LoadingScreenProgress().SetProgress(progress); }

    // LoadingViewService runs this from 0 to 0.9 over the expected time, so a slow load waits at
    // 0.9.
    void AnimateProgress(float toProgress, float seconds) { _loadingView->LoadingScreenProgress().AnimateProgress(toProgress, seconds); }

    void ShowLoading() { _loadingView->ShowLoading(); }

    void HideLoading() { _loadingView->Hide(); }

    void ShowErrorMessage(std::string_view message) { _loadingView->ShowErrorMessage(message); }

    void SetSignInLoading(bool value) { _loadingView->SetSignInLoading(value); }

    Task<BootManualResult> ChooseAsync(CancellationToken token); // completes when either button is pressed; not used in this city

private:
    Ref<UILoadingView> _loadingView;
};

} // namespace Vantor
