#pragma once

#include "core/persistence/ResourceType.h"

#include <vector>

namespace Vantor {

// When ads are offered or shown. All times are in seconds.
struct MarketingAdsConfig {
    float MinTimeToSkipWorkbench = 0; // a timer with less left offers no speed-up
    float MinTimeToSkipConverter = 1;

    // How long an interstitial waits after the player has been busy with these.
    float InterstitialDelayForWorkbench = 2;
    float InterstitialDelayForCinematic = 1;
    float InterstitialDelayForCombat = 3;
    float InterstitialDelayForTutorial = 2;
    float InterstitialDelayForFarm = 3;
    float InterstitialDelayForUI = 1;
    float InterstitialDelayForTransport = 1.5f;

    std::vector<ResourceAmount> DollarsInterstitialReward; // paid in turn, one for each interstitial
    float InterstitialCooldownInSeconds = 90;
    float InterstitialCooldownAfterRewardedInSeconds = 150;
};

} // namespace Vantor
