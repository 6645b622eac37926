#include "world/levels/LoadingViewService.h"

#include "platform/base/Text.h"
#include "platform/time/Clock.h"

namespace Vantor {

static constexpr float BlackScreenActivationDuration = 0.3f, BlackScreenDeactivationDuration = 1; // seconds of game time

void LoadingViewService::OnAwake() {
    _loadingPresenter.ShowLoading();
    _blackScreen->SetActive(true);
}

void LoadingViewService::ShowProgress(float seconds) {
    _loadingPresenter.ShowLoading();
    _loadingPresenter.SetProgress(0);
    _loadingPresenter.AnimateProgress(0.9f, seconds);
}

void LoadingViewService::ShowError(std::string_view reason) {
    _loadingPresenter.ShowLoading();
    _loadingPresenter.AnimateProgress(0, 0.5f);
    _loadingPresenter.ShowErrorMessage(Format("Exception\n{0}", reason));
}

// While a window stops game time the fade would never begin, and the clear screen would swallow the tap that closes the window.
Routine LoadingViewService::ShowBlackScreenRoutine() {
    while (Clock::Scale() == 0) co_await NextFrame();
    co_await CreateBlackScreenActivationTween(true);
}

Routine LoadingViewService::HideBlackScreenRoutine() {
    co_await Seconds(BlackScreenActivationDuration);
    CreateBlackScreenActivationTween(false);
}

void LoadingViewService::SetBlackScreenActiveImmediately(bool isActive) {
    KillTweens(*_blackScreen);
    _blackScreen->SetActive(isActive);
    _blackScreen->SetAlpha(isActive ? 1 : 0);
}

// Starts from the current alpha, so reversing a fade half-way does not jump.
Tween LoadingViewService::CreateBlackScreenActivationTween(bool isActive) {
    KillTweens(*_blackScreen);
    if (isActive) {
        _blackScreen->SetActive(true);
        return To(*_blackScreen, &Image::Alpha, &Image::SetAlpha, 1, BlackScreenActivationDuration).On(TimeKind::Scaled);
    }
    return To(*_blackScreen, &Image::Alpha, &Image::SetAlpha, 0, BlackScreenDeactivationDuration)
        .On(TimeKind::Scaled)
        .OnComplete(*this, [this] { _blackScreen->SetActive(false); });
}

} // namespace Vantor
