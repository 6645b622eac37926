#pragma once

#include "core/persistence/StateServices.h"
#include "core/services/Hooks.h"
#include "core/time/FpsCounter.h"
#include "core/time/SystemClock.h"
#include "online/analytics/OutsideServices.h"
#include "online/analytics/RemoteConfig.h"
#include "platform/outside/Device.h"

#include <string>
#include <string_view>
#include <vector>

namespace Vantor {

// Reports the player's actions: adds the default context to each event and sends it to all providers. It also updates the counters of the
// saved AnalyticsState, which it looks up at each use because a cloud copy may replace it.
class AnalyticsService final : public Owner, public IService, public IAwake, public IUpdate {
public:
    explicit AnalyticsService(Own<IReachability> reachability) : _reachability(std::move(reachability)) {}

    void StartPlayTime() { _isPlayTimeStarted = true; }

    DefaultContext GetDefaultContext() const;

    int SentEvents() const { return _sentEvents; }

    void SendLoadingEnd();

    void SendRewardedAdStart(const std::string& placement, const std::string& uniqueId);
    void SendRewardedAdClose(const std::string& placement, const std::string& uniqueId); // closed before the reward
    void SendRewardedAdFinish(const std::string& placement, const std::string& uniqueId);
    void SendRewardedAdInteraction(const std::string& placement, const std::string& uniqueId); // the offer came into view
    void SendInterstitialAdStart(const std::string& placement, const std::string& uniqueId);
    void SendInterstitialAdClose(const std::string& placement, const std::string& uniqueId); // not used in this city
    void SendInterstitialAdFinish(const std::string& placement, const std::string& uniqueId);

    void SendStartMainQuest(); // each quest once ever
    void SendCompleteMainQuest();
    void SendFailMainQuest();
    void SendPlayerDeath();
    void SendTutorialStep(const std::string& name); // each step once ever
    void SendClothPurchase(const std::string& name, const std::string& id, int moneyCost, bool isSale);
    void SendTalentsSystemStart();
    void SendTalentsUpgrade(const std::string& talentName, int unlockedCount);
    void SendLaunchedFromNotification(const std::string& id);

    void OnAwake() override;
    void OnUpdate() override;

private:
    void Send(std::string_view name, TextPairs data) { Send(name, std::move(data), GetDefaultContext()); }

    void Send(std::string_view name, TextPairs data, const DefaultContext& context);
    void SendAd(std::string_view event, std::string_view type, const std::string& placement, const std::string& uniqueId);
    int& AdCounter(const std::string& placement, const std::string& uniqueId);
    void SendTimeEvent();
    void UpdateSession();

    AnalyticsState& State() const { return _analyticsStateService->GetAnalyticsState(); }

    Uses<AnalyticsStateService> _analyticsStateService;
    Uses<GameStateService> _gameStateService;
    Uses<IRemoteConfigService> _remoteConfigService;
    Uses<IAttributionService> _attributionService;
    Uses<IClock> _clock;
    Own<IReachability> _reachability;
    std::vector<IAnalyticsProvider*> _providers; // app services, which live as long as this one
    FpsCounter _fpsCounter{150};
    UtcTime _lastTimeEvent;
    int _sentEvents = 0;
    bool _isPlayTimeStarted = false;
};

} // namespace Vantor
