#pragma once

#include "core/services/Hooks.h"
#include "online/ads/IBannerService.h"
#include "online/ads/IInterstitialService.h"
#include "online/ads/IRewardedVideoService.h"
#include "online/ads/StubAd.h"

namespace Vantor {

// The ad services of a build without an ad network. Videos and interstitials show a test view, so every outcome can be played. There is no
// banner.
class StubRewardedVideoService final : public Owner, public IRewardedVideoService {
public:
    Task<> InitAsync(CancellationToken token) override { return _ad.InitAsync(std::move(token)); }

    bool IsVideoAvailable() const override { return _ad.IsAvailable(); }

    void Show(std::string placement, std::string uniqueId, AdShowCallback<RewardedVideoShowError> callback) override;

    void FailNextVideo() { _failsNext = true; } // simulates a network that fails to show an available video

private:
    bool _failsNext = false;
    StubAd _ad{"test_rewarded_video", 1};
};

class StubInterstitialService final : public Owner, public IInterstitialService {
public:
    Task<> InitAsync(CancellationToken token) override { return _ad.InitAsync(std::move(token)); }

    bool IsInterstitialAvailable() const override { return _ad.IsAvailable(); }

    void Show(std::string placement, std::string uniqueId, AdShowCallback<InterstitialShowError> callback) override;

private:
    StubAd _ad{"test_interstitial", 0.5f};
};

class StubBannerService final : public Owner, public IBannerService {
public:
    Task<> InitAsync(CancellationToken) override { co_return; }

    void SetBannerActive(bool) override {}

    bool NeedsRoom() const override { return false; }
};

class StubAdsDebugService final : public Owner, public IAdsDebugService {
public:
    void ShowDebuggerIfPossible() override {}
};

} // namespace Vantor
