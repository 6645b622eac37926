#pragma once

#include "core/persistence/StateServices.h"
#include "online/analytics/OutsideServices.h"

namespace Vantor {

// Besides each event, this service is told how players get on in quests and tutorial, and which ads they watch to the end.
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

// The social network, which only hears that the game was started.
class SocialSdkService final : public Owner, public ISocialSdkService {
public:
    explicit SocialSdkService(Own<ISocialSdk> sdk) : _sdk(std::move(sdk)) {}

    Task<> InitAsync(CancellationToken token) override;

private:
    Own<ISocialSdk> _sdk;
};

} // namespace Vantor
