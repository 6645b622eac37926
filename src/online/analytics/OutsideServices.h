#pragma once

#include "core/services/Services.h"
#include "online/analytics/IAnalyticsProvider.h"
#include "platform/time/Task.h"

#include <string>

namespace Vantor {

// The second service that counts what players do.
class IEventAnalyticsService : public IService, public IAnalyticsProvider {
public:
    virtual Task<> InitAsync(CancellationToken token) = 0;
};

// Tells where players came from, and how far those get.
class IAttributionService : public IService {
public:
    virtual void Init() = 0;
    virtual void SendQuestStartEvent(const std::string& questId, int questNumber) = 0;
    virtual void SendQuestCompleteEvent(const std::string& questId, int questNumber) = 0;
};

class ISocialSdkService : public IService {
public:
    virtual Task<> InitAsync(CancellationToken token) = 0;
};

} // namespace Vantor
