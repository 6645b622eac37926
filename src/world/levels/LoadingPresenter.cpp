/*
 * Waits for the player to press one of the loading screen's two buttons.
 */
#include "world/levels/LoadingPresenter.h"

namespace Vantor {

Task<BootManualResult> LoadingPresenter::ChooseAsync(CancellationToken token) {
    _loadingView->ShowButtons();
    // Lives as long as this wait, so the subscriptions belong to the call and not to the
    // presenter.
    Owner listener;
    CompletionSource<BootManualResult> chosen;
    _loadingView->PlayButtonClicked.Subscribe(listener, [chosen]() mutable { chosen.TrySetResult(BootManualResult::PlayAsGuest); });
    _loadingView->SignInButtonClicked.Subscribe(
        listener, [chosen]() mutable { chosen.TrySetResult(BootManualResult::SignInWithPlatform); });
    co_return co_await chosen.Result(token);
}

} // namespace Vantor
