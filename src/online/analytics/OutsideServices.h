#pragma once

#include "core/services/Services.h"
#include "online/analytics/IAnalyticsProvider.h"
#include "platform/time/Task.h"

#include <string>

namespace Vantor {

// The event analytics backend, used beside IRemoteAnalyticsService.
class IEventAnalyticsService : public IService, public IAnalyticsProvider {
public:
    virtual Task<> InitAsync(CancellationToken token) = 0;
};

// Install attribution: links the campaign that brought a player to that player's progress.
class IAttributionService : public IService {
public:
    virtual void Init() = 0;
    virtual void SendQuestStartEvent(const std::string& questId, int questNumber) = 0;
    virtual void SendQuestCompleteEvent(const std::string& questId, int questNumber) = 0;
};

// The social network's SDK, which only needs to be initialised.
class ISocialSdkService : public IService {
public:
    virtual Task<> InitAsync(CancellationToken token) = 0;
};

} // namespace Vantor
