/*
 * Connects the game's ad interfaces to the network units and reports each show to analytics.
 * Rewarded and interstitial shows first pass CanShow, then send a start event, and translate the
 * unit's ending into a result for the callback. The banner has no ending; it remembers whether it
 * is wanted and applies that once it exists.
 */
#include "online/ads/AdMediationServices.h"

#include "online/analytics/AnalyticsService.h"

namespace Vantor {

// If no ad can start, calls the callback with the error at once.
template <class E> static bool CanShow(const AdMediationUnit& unit, const std::string& placement, const AdShowCallback<E>& callback) {
    if (!unit.IsShowing() && unit.IsReady()) return true;
    // A running ad takes precedence; otherwise an initialised network means no ad is loaded, and
    // an uninitialised one means failure.
    if (callback) callback({placement, unit.IsShowing() ? E::AlreadyShowing : unit.IsInitialized() ? E::Unavailable : E::Failed});
    return false;
}

void AdMediationRewardedVideoService::Show(std::string placement, std::string uniqueId, AdShowCallback<RewardedVideoShowError> callback) {
    // A refused show raises no event and sends no analytics.
    if (!CanShow(_unit, placement, callback)) return;
    VideoStarted.Raise();
    Services::Get<AnalyticsService>().SendRewardedAdStart(placement, uniqueId); // first: the ad may end inside the next call
    // Captures copies, because the ending can come long after this call has returned.
    _unit.Show([=](AdMediationUnit::Ending ending) {
        using enum AdMediationUnit::Ending;
        // Placement is a view of the lambda's own string, which is why it holds only during the
        // callback.
        RewardedVideoShowResult result{placement};
        // Closing the video before the reward counts as cancelled, not as failed.
        if (ending != Rewarded) result.Error = ending == Hidden ? RewardedVideoShowError::Canceled : RewardedVideoShowError::Failed;
        if (callback) callback(result);
        if (ending == Rewarded) Services::Get<AnalyticsService>().SendRewardedAdFinish(placement, uniqueId);
        if (ending == Hidden) Services::Get<AnalyticsService>().SendRewardedAdClose(placement, uniqueId);
    });
}

void AdMediationInterstitialService::Show(std::string placement, std::string uniqueId, AdShowCallback<InterstitialShowError> callback) {
    if (!CanShow(_unit, placement, callback)) return;
    Services::Get<AnalyticsService>().SendInterstitialAdStart(placement, uniqueId);
    _unit.Show([=](AdMediationUnit::Ending ending) {
        InterstitialShowResult result{placement};
        // An interstitial pays nothing, so every ending except a failed display is a success.
        if (ending == AdMediationUnit::Ending::DisplayFailed)
            result.Error = InterstitialShowError::Failed;
        else
            Services::Get<AnalyticsService>().SendInterstitialAdFinish(placement, uniqueId);
        if (callback) callback(result);
    });
}

Task<> AdMediationBannerService::InitAsync(CancellationToken token) {
    // After a failed start no banner is made, and SetBannerActive goes on merely recording the
    // wish.
    if (!co_await _initializer->TryInitAsync(token)) co_return;
    _initializer->Network().MakeBanner(_initializer->Config().BannerUnitId, _initializer->Config().BannerBackgroundColor);
    _exists = true;
    // Applies a request that came in before the banner was made.
    if (_isWanted) SetBannerActive(true);
}

void AdMediationBannerService::SetBannerActive(bool isActive) {
    _isWanted = isActive;
    if (!_exists) return;
    const std::string& unitId = _initializer->Config().BannerUnitId;
    isActive ? _initializer->Network().Show(AdKind::Banner, unitId) : _initializer->Network().HideBanner(unitId);
}

} // namespace Vantor
