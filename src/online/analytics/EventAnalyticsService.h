#pragma once

#include "core/persistence/StateServices.h"
#include "online/analytics/OutsideServices.h"

namespace Vantor {

// Sends every event to the event analytics SDK, plus progress reports for quests and tutorial steps and a report of each finished ad.
class EventAnalyticsService final : public Owner, public IEventAnalyticsService {
public:
    explicit EventAnalyticsService(Own<IEventSdk> sdk) : _sdk(std::move(sdk)) {}

    Task<> InitAsync(CancellationToken token) override;
    void SendEvent(std::string_view name, TextPairs& data) override;
    void SendEvent(std::string_view name, TextPairs& data, const DefaultContext& context) override;

private:
    Own<IEventSdk> _sdk;
    Uses<AnalyticsStateService> _analyticsStateService;
};

// Initialises the social network's SDK and reports the app's start to it.
class SocialSdkService final : public Owner, public ISocialSdkService {
public:
    explicit SocialSdkService(Own<ISocialSdk> sdk) : _sdk(std::move(sdk)) {}

    Task<> InitAsync(CancellationToken token) override;

private:
    Own<ISocialSdk> _sdk;
};

} // namespace Vantor
