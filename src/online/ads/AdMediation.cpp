/*
 * Starts the ad network once and runs the load, show and retry cycle of a full-screen ad. Network
 * events drive the unit: a failed load schedules a retry, and a hidden or failed ad goes to End,
 * which loads the next one and reports to the caller. A watchdog reaches the same End if the
 * network stays silent.
 */
#include "online/ads/AdMediation.h"

#include <algorithm>

namespace Vantor {

Task<bool> AdMediationInitializer::TryInitAsync(CancellationToken token) {
    // A failed start is final: later calls return false without asking the network again.
    if (_state != AdMediationState::NotInitialized) co_return IsInitialized();
    _state = AdMediationState::InitializeRunning;
    CompletionSource<bool> answer;
    // Subscribed before Initialize, so an answer given inside that call is not missed.
    _network->Initialized.Subscribe(*this, [this, answer](bool isSuccess) mutable {
        _network->Initialized.Unsubscribe(*this);
        _state = isSuccess ? AdMediationState::Initialized : AdMediationState::InitializeFailed;
        answer.TrySetResult(isSuccess);
    });
    _network->Initialize(_config.SdkKey);
    co_return co_await answer.Result(token);
}

Task<> AdMediationUnit::InitAsync(CancellationToken token) {
    if (!co_await _initializer->TryInitAsync(token)) co_return;
    _initializer->Network().Happened.Subscribe(*this, &AdMediationUnit::OnAdEvent);
    Load();
}

void AdMediationUnit::Show(Function<void(Ending)> onEnded) {
    _onEnded = std::move(onEnded);
    _isDisplayed = _isRewardReceived = _isGivenUp = false;
    if (std::exchange(_isRewardOwed, false)) return End(Ending::Rewarded);
    // Started before the ad, which may end inside Show; End can then stop it.
    _watchdog = StartRoutine(WatchdogRoutine());
    _initializer->Network().Show(_kind, _unitId);
}

void AdMediationUnit::OnAdEvent(AdKind kind, AdEvent event, const AdRevenue&) {
    if (kind != _kind) return;
    switch (event) {
    case AdEvent::Loaded: _retryAttempt = 0; break;
    case AdEvent::LoadFailed:
        // Further failures during the wait do not start a second retry.
        if (!_retry.IsRunning()) _retry = StartRoutine(RetryLoadRoutine());
        break;
    case AdEvent::Displayed: _isDisplayed = true; break;
    case AdEvent::RewardReceived:
        _isRewardReceived = true;
        // A reward that comes after the watchdog gave up is kept for the next show.
        _isRewardOwed = _isGivenUp;
        break;
    case AdEvent::Hidden: End(_isRewardReceived ? Ending::Rewarded : Ending::Hidden); break;
    case AdEvent::DisplayFailed: End(Ending::DisplayFailed); break;
    case AdEvent::Clicked:
    case AdEvent::RevenuePaid: break;
    }
}

void AdMediationUnit::Load() { _initializer->Network().Load(_kind, _unitId); }

void AdMediationUnit::End(Ending ending) {
    std::exchange(_watchdog, {}).Stop();
    Load();
    // Emptied before the call, so the callback may start another show and a late event finds
    // nobody to report to twice.
    if (auto onEnded = std::exchange(_onEnded, nullptr)) onEnded(ending);
}

Routine AdMediationUnit::RetryLoadRoutine() {
    // Waits 2, 4, 8, 16, 32 and then 64 seconds; a successful load starts the series again.
    co_await Seconds(float(1 << std::min(6, ++_retryAttempt)), TimeKind::Real);
    _retry = {}; // the load may fail inside its call
    Load();
}

// Offers and the quest line wait for the ending, so a network that goes silent must not hold them for ever.
Routine AdMediationUnit::WatchdogRoutine() {
    constexpr float longestStart = 10, longestAd = 300; // seconds
    co_await Seconds(longestStart, TimeKind::Real);
    // An ad not displayed after 10 seconds ends there; a displayed one has up to 310 in all.
    if (_isDisplayed) co_await Seconds(longestAd, TimeKind::Real);
    // Cleared so that End does not stop the routine that is calling it.
    _watchdog = {};
    _isGivenUp = !_isRewardReceived;
    End(_isRewardReceived ? Ending::Rewarded : Ending::DisplayFailed);
}

} // namespace Vantor
