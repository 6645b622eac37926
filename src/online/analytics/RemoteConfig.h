#pragma once

#include "core/services/Services.h"
#include "online/analytics/IAnalyticsProvider.h"
#include "platform/time/Task.h"

#include <cstdint>
#include <map>
#include <string>

namespace Vantor {

// Which variants of the game this player gets. The values come from a server, so callers must clamp them before indexing.
struct RemoteConfig {
    int ConstructsConfigIndex = 0;
    int FarmHealthDropIndex = 0;
    int AbTestVersion = 1;
};

// Converts between RemoteConfig and the server's key-value pairs.
struct RemoteConfigFactory {
    using Values = std::map<std::string, int64_t>;

    static Values CreateDefaults();
    static RemoteConfig CreateRemoteConfig(const Values& values);
};

class IRemoteConfigService : public IService {
public:
    virtual const RemoteConfig& GetRemoteConfig() const = 0;
};

class IRemoteAnalyticsService : public IService, public IAnalyticsProvider {
public:
    virtual Task<> InitAsync(CancellationToken token) = 0;
};

} // namespace Vantor
