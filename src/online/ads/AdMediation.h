#pragma once

#include "core/Core.h"
#include "core/services/Services.h"
#include "platform/outside/Ads.h"

#include <functional>
#include <string>

namespace Vantor {

// The key and ad unit ids that the ad network issued for the game.
struct AdMediationConfig {
    std::string SdkKey; // never logged
    std::string RewardedVideoUnitId, InterstitialUnitId, BannerUnitId;
    Color BannerBackgroundColor;
};

enum class AdMediationState { NotInitialized, InitializeRunning, Initialized, InitializeFailed };

// Initialises the ad network once, for whichever ad service asks first.
class AdMediationInitializer final : public Owner, public IService {
public:
    AdMediationInitializer(IAdNetwork& network, AdMediationConfig config) : _network(network), _config(std::move(config)) {}

    Task<bool> TryInitAsync(CancellationToken token); // false also while another call is still waiting

    AdMediationState State() const { return _state; }

    bool IsInitialized() const { return _state == AdMediationState::Initialized; }

    IAdNetwork& Network() const { return *_network; }

    const AdMediationConfig& Config() const { return _config; }

private:
    Ref<IAdNetwork> _network;
    AdMediationConfig _config;
    AdMediationState _state = AdMediationState::NotInitialized;
};

// One kind of full-screen ad of the network. It keeps an ad loaded, and reports exactly one ending for each show.
class AdMediationUnit final : public Owner {
public:
    enum class Ending { Rewarded, Hidden, DisplayFailed };

    AdMediationUnit(AdMediationInitializer& initializer, AdKind kind, std::string unitId)
        : _initializer(initializer), _kind(kind), _unitId(std::move(unitId)) {}

    Task<> InitAsync(CancellationToken token);

    bool IsInitialized() const { return _initializer->IsInitialized(); }

    bool IsReady() const { return IsInitialized() && (_isRewardOwed || _initializer->Network().IsReady(_kind, _unitId)); }

    bool IsShowing() const { return bool(_onEnded); }

    void Show(Function<void(Ending)> onEnded);

private:
    void OnAdEvent(AdKind kind, AdEvent event, const AdRevenue& revenue);
    void Load();
    void End(Ending ending);
    Routine RetryLoadRoutine();
    Routine WatchdogRoutine();

    Ref<AdMediationInitializer> _initializer;
    AdKind _kind;
    std::string _unitId;
    Function<void(Ending)> _onEnded; // set while an ad is showing
    bool _isDisplayed = false, _isRewardReceived = false;
    bool _isGivenUp = false; // the last show had no ending in time
    bool _isRewardOwed = false; // its video came later and was watched: the next show pays at once
    int _retryAttempt = 0;
    RoutineHandle _retry, _watchdog;
};

} // namespace Vantor
