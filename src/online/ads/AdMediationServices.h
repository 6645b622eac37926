/*
 * Adapts one shared AdMediationInitializer to the game's separate ad interfaces. The two
 * full-screen services each own a unit that does the loading and showing, while the banner and
 * debug services talk to the network directly. Whichever service is initialised first starts the
 * network; the unit and banner services set themselves up only if their own call reports success.
 */
#pragma once

#include "online/ads/AdMediation.h"
#include "online/ads/IBannerService.h"
#include "online/ads/IInterstitialService.h"
#include "online/ads/IRewardedVideoService.h"

// The ad services of a build that has an ad network.
namespace Vantor {

class AdMediationRewardedVideoService final : public Owner, public IRewardedVideoService {
public:
    // The unit id is copied from the configuration here, so the configuration must be complete
    // before the service is made.
    explicit AdMediationRewardedVideoService(AdMediationInitializer& initializer)
        : _unit(initializer, AdKind::Rewarded, initializer.Config().RewardedVideoUnitId) {}

    Task<> InitAsync(CancellationToken token) override { return _unit.InitAsync(std::move(token)); }

    // Also true when a reward is owed from an earlier show, even if no video is loaded.
    bool IsVideoAvailable() const override { return _unit.IsReady(); }

    void Show(std::string placement, std::string uniqueId, AdShowCallback<RewardedVideoShowError> callback) override;

private:
    AdMediationUnit _unit;
};

// Uses the same unit as rewarded video, but with its own ad kind, so each ignores the other's
// events.
class AdMediationInterstitialService final : public Owner, public IInterstitialService {
public:
    explicit AdMediationInterstitialService(AdMediationInitializer& initializer)
        : _unit(initializer, AdKind::Interstitial, initializer.Config().InterstitialUnitId) {}

    Task<> InitAsync(CancellationToken token) override { return _unit.InitAsync(std::move(token)); }

    bool IsInterstitialAvailable() const override { return _unit.IsReady(); }

    void Show(std::string placement, std::string uniqueId, AdShowCallback<InterstitialShowError> callback) override;

private:
    AdMediationUnit _unit;
};

class AdMediationBannerService final : public Owner, public IBannerService {
public:
    explicit AdMediationBannerService(AdMediationInitializer& initializer) : _initializer(initializer) {}

    Task<> InitAsync(CancellationToken token) override;
    void SetBannerActive(bool isActive) override; // remembered until the banner exists

    // Makes BannerPresenter move the HUD areas up when banners are enabled.
    bool NeedsRoom() const override { return true; }

private:
    Ref<AdMediationInitializer> _initializer;
    // Kept apart because a banner can be wanted before it exists; InitAsync brings the two
    // together.
    bool _exists = false, _isWanted = false;
};

class AdMediationDebugService final : public Owner, public IAdsDebugService {
public:
    explicit AdMediationDebugService(AdMediationInitializer& initializer) : _initializer(initializer) {}

    // Does nothing until the network has been initialised.
    void ShowDebuggerIfPossible() override {
        if (_initializer->IsInitialized()) _initializer->Network().ShowDebugger();
    }

private:
    Ref<AdMediationInitializer> _initializer;
};

} // namespace Vantor
