/*
 * Starts the analytics SDK, obtains the remote configuration from it and logs events. InitAsync
 * gives LoadValuesAsync a limited time to check dependencies, set defaults, fetch and activate,
 * then copies whatever values the SDK holds into _remoteConfig. Until then GetRemoteConfig returns
 * the defaults of RemoteConfig.
 */
#include "online/analytics/RemoteAnalyticsService.h"

#include "core/utility/TaskUtils.h"
#include "platform/base/Text.h"

namespace Vantor {

using namespace std::chrono_literals;

// Seconds. Initialisation ends before the boot stops waiting for it, so the values never change after a level has read them.
static constexpr float FetchSeconds = 2, StartSeconds = 4.5f;
static constexpr std::chrono::seconds CacheAge = 24h * 7;

template <class... A> static void Tell(std::string_view pattern, const A&... arguments) {
    Log("[RemoteAnalyticsService] " + Format(pattern, arguments...));
}

Task<> RemoteAnalyticsService::InitAsync(CancellationToken token) {
    try {
        // This limit covers the whole sequence, whose steps have limits of their own. Only a
        // timeout is caught here: cancellation and other errors leave InitAsync before the
        // configuration is copied and the user id is set.
        co_await TaskUtils::AwaitWithTimeout(LoadValuesAsync(token), StartSeconds, token);
    } catch (const TimedOut&) {
        Tell("No answer: the game starts with what is known");
    }
    Tell("CacheRemoteConfig");
    _remoteConfig = RemoteConfigFactory::CreateRemoteConfig(_sdk->Values());
    _sdk->SetSessionTimeout(2min);
    _sdk->SetUserId(_analyticsStateService->GetAnalyticsState().Guid);
}

Task<> RemoteAnalyticsService::LoadValuesAsync(CancellationToken token) {
    bool isAvailable = co_await TaskUtils::AwaitWithTimeout(_sdk->CheckDependencies(), StartSeconds, token);
    token.ThrowIfCancelled();
    // Unavailable dependencies are only logged, and loading goes on.
    if (!isAvailable) LogError("[RemoteAnalyticsService] Failing DependencyStatus = unavailable");
    co_await TaskUtils::AwaitWithTimeout(_sdk->SetDefaults(RemoteConfigFactory::CreateDefaults()), StartSeconds, token);
    // Without a successful fetch there is nothing new to activate, so the values stay as they
    // were.
    if (!co_await FetchRemoteConfigAsync(token)) co_return;
    co_await TaskUtils::AwaitWithTimeout(_sdk->Activate(), StartSeconds, token);
    Tell("Remote data loaded and ready (last fetch time {0}).", std::chrono::system_clock::to_time_t(_sdk->LastFetch()));
    for (const auto& [key, value] : _sdk->Values()) Tell("{0} {1}", key, value);
}

Task<bool> RemoteAnalyticsService::FetchRemoteConfigAsync(CancellationToken token) {
    Tell("FetchRemoteConfigAsync start");
    try {
        // The limit is shorter than StartSeconds, so a slow fetch normally ends here as false
        // instead of using up the time of the whole start.
        bool isFetched = co_await TaskUtils::AwaitWithTimeout(_sdk->Fetch(CacheAge), FetchSeconds, token);
        Tell("FetchRemoteConfigAsync LastFetchStatus = {0}", isFetched ? "Success" : "Failure");
        co_return isFetched;
    } catch (const TimedOut&) {
        Tell("FetchRemoteConfigAsync timeout");
    } catch (const Cancelled&) {
        // Cancellation must reach the caller and not pass for a failed fetch.
        throw;
    } catch (const Error& error) {
        Tell("FetchRemoteConfigAsync exception: {0}", error.what());
    }
    co_return false;
}

void RemoteAnalyticsService::SendEvent(std::string_view name, TextPairs& data, const DefaultContext& context) {
    SendEvent(name, data);
    // The context becomes user properties and is not added to data, so providers that come later
    // don't receive it from here.
    for (const auto& [key, value] : UserProperties(context)) _sdk->SetUserProperty(key, value);
}

} // namespace Vantor
