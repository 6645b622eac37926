/*
 * Implements the four online service interfaces without any SDK, so callers need no special case.
 * Initialisation completes without waiting, and the calls that would send something do nothing.
 */
#pragma once

#include "online/analytics/OutsideServices.h"
#include "online/analytics/RemoteConfig.h"

namespace Vantor {

// Stubs for a build without analytics vendors: the remote configuration has its defaults, and nothing is sent.
class StubRemoteAnalyticsService final : public Owner, public IRemoteAnalyticsService, public IRemoteConfigService {
public:
    Task<> InitAsync(CancellationToken token) override {
        // A token that is already cancelled still throws, so a cancelled start ends here as it
        // does in EventAnalyticsService.
        token.ThrowIfCancelled();
        co_return;
    }

    const RemoteConfig& GetRemoteConfig() const override { return _remoteConfig; }

    void SendEvent(std::string_view, TextPairs&) override {}

    void SendEvent(std::string_view, TextPairs&, const DefaultContext&) override {}

private:
    // It is never written, so both indices stay 0 and the A/B version stays 1.
    RemoteConfig _remoteConfig;
};

class StubEventAnalyticsService final : public Owner, public IEventAnalyticsService {
public:
    Task<> InitAsync(CancellationToken token) override {
        token.ThrowIfCancelled();
        co_return;
    }

    void SendEvent(std::string_view, TextPairs&) override {}

    // Unlike EventAnalyticsService, this leaves data as it is and adds no user id or context.
    void SendEvent(std::string_view, TextPairs&, const DefaultContext&) override {}
};

// Quest tokens and transaction ids play no part here, so repeated calls make no difference.
class StubAttributionService final : public Owner, public IAttributionService {
public:
    void Init() override {}

    void SendQuestStartEvent(const std::string&, int) override {}

    void SendQuestCompleteEvent(const std::string&, int) override {}
};

// There is no SDK callback to wait for and no app start to report.
class StubSocialSdkService final : public Owner, public ISocialSdkService {
public:
    Task<> InitAsync(CancellationToken token) override {
        token.ThrowIfCancelled();
        co_return;
    }
};

} // namespace Vantor
