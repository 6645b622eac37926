#pragma once

#include "core/persistence/StateServices.h"
#include "online/analytics/RemoteConfig.h"

namespace Vantor {

// The main analytics backend, which also supplies the remote configuration. Offline, the game starts with cached or default values.
class RemoteAnalyticsService final : public Owner, public IRemoteAnalyticsService, public IRemoteConfigService {
public:
    explicit RemoteAnalyticsService(Own<IAnalyticsSdk> sdk) : _sdk(std::move(sdk)) {}

    Task<> InitAsync(CancellationToken token) override;

    const RemoteConfig& GetRemoteConfig() const override { return _remoteConfig; }

    void SendEvent(std::string_view name, TextPairs& data) override { _sdk->LogEvent(name, data); }

    void SendEvent(std::string_view name, TextPairs& data, const DefaultContext& context) override;

private:
    Task<> LoadValuesAsync(CancellationToken token);
    Task<bool> FetchRemoteConfigAsync(CancellationToken token);

    Own<IAnalyticsSdk> _sdk;
    RemoteConfig _remoteConfig;
    Uses<AnalyticsStateService> _analyticsStateService;
};

} // namespace Vantor
