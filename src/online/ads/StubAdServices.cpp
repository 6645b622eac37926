/*
 * Runs videos and interstitials on StubAd and turns its two endings into results and analytics
 * events. Each Show first asks CanStart, which answers the callback itself on refusal, so Show
 * then just returns. Otherwise the ending arrives later through the lambda given to the ad.
 */
#include "online/ads/StubAdServices.h"

#include "online/analytics/AnalyticsService.h"

namespace Vantor {

// If no ad can start, calls the callback with the error at once.
template <class E> static bool CanStart(const StubAd& ad, const std::string& placement, const AdShowCallback<E>& callback) {
    if (ad.IsAvailable()) return true;
    if (callback) callback({placement, ad.IsShowing() ? E::AlreadyShowing : E::Unavailable});
    return false;
}

void StubRewardedVideoService::Show(std::string placement, std::string uniqueId, AdShowCallback<RewardedVideoShowError> callback) {
    if (!CanStart(_ad, placement, callback)) return;
    // Taken only after CanStart has passed, so a refused request does not use up the simulated
    // failure.
    if (std::exchange(_failsNext, false)) {
        if (callback) callback({placement, RewardedVideoShowError::Failed});
        return;
    }
    // ThrottledInterstitialService listens to this and takes down its countdown before the video
    // covers the screen.
    VideoStarted.Raise();
    // Captures by copy, because the ad ends after this call has returned.
    _ad.Show(placement, [=](StubAd::Ending ending) {
        auto& analytics = Services::Get<AnalyticsService>();
        bool isFinished = ending == StubAd::Ending::Finished;
        if (isFinished)
            analytics.SendRewardedAdFinish(placement, uniqueId);
        else
            analytics.SendRewardedAdClose(placement, uniqueId);
        if (!callback) return;
        callback(isFinished ? RewardedVideoShowResult{placement} : RewardedVideoShowResult{placement, RewardedVideoShowError::Canceled});
    });
    Services::Get<AnalyticsService>().SendRewardedAdStart(placement, uniqueId);
}

// An ad that is closed early still succeeds, but is not reported as finished.
void StubInterstitialService::Show(std::string placement, std::string uniqueId, AdShowCallback<InterstitialShowError> callback) {
    if (!CanStart(_ad, placement, callback)) return;
    _ad.Show(placement, [=](StubAd::Ending ending) {
        if (ending == StubAd::Ending::Finished) Services::Get<AnalyticsService>().SendInterstitialAdFinish(placement, uniqueId);
        if (callback) callback({placement});
    });
    // Raises the ad number that the finish event later reads, so both carry the same one.
    Services::Get<AnalyticsService>().SendInterstitialAdStart(placement, uniqueId);
}

} // namespace Vantor
