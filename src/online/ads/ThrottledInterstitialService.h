#pragma once

#include "core/services/Hooks.h"
#include "online/ads/IInterstitialService.h"
#include "online/ads/MarketingAdsConfig.h"
#include "platform/content/Content.h"

namespace Vantor {

// Shows an interstitial at a quiet moment, not too often, and pays the player for it. A quest step switches it on.
class ThrottledInterstitialService final : public Owner, public IService, public IStart, public IUpdate {
public:
    void Enable() { _isEnabled = true; }

    bool IsShowing() const { return _isShowing; } // from the start of the countdown until a second after the ad

    bool PassedTime() const; // the last ad is more than a minute old

    bool IsGameplayAllowed() const { return _activityDelay <= 0; }

    void ResetCooldown() { _nextShowTime = 0; }

    void OnStart() override;
    void OnUpdate() override;

private:
    float NeededPause() const; // seconds to wait after what the player is doing; 0 at a quiet moment
    void StopCountdown();
    Routine ShowRoutine();
    void OnRewardedVideoStarted();

    const MarketingAdsConfig& _config = Content::Only<MarketingAdsConfig>();
    Uses<IInterstitialService> _interstitialService;
    bool _isEnabled = false, _isShowing = false;
    double _nextShowTime = 0, _lastShownTime = 0; // seconds of game time
    float _activityDelay = 0; // seconds that the player must still be idle
    size_t _rewardIndex = 0;
    RoutineHandle _countdown; // the show routine, until it has requested the ad
};

} // namespace Vantor
