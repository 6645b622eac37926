#pragma once

#include "core/services/Hooks.h"
#include "online/ads/IBannerService.h"
#include "online/ads/IInterstitialService.h"
#include "online/ads/IRewardedVideoService.h"
#include "online/ads/StubAd.h"

namespace Vantor {

// The ad services of a build without an ad network. They show a test view, so every outcome of an ad can be played.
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
    Task<> InitAsync(CancellationToken token) override;
    void SetBannerActive(bool isActive) override; // remembered until the banner exists

    bool IsShown() const { return _view && _view->IsActiveSelf(); }

private:
    Ref<Object> _view;
    bool _isWanted = false;
};

class StubAdsDebugService final : public Owner, public IAdsDebugService {
public:
    void ShowDebuggerIfPossible() override {}
};

} // namespace Vantor
