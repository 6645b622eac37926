/*
 * Declares what the game tells the outside world, through one interface for each kind of service:
 * analytics, game events, attribution and a social network. AdKind and AdRevenue are also used by
 * the ad interface, so an ad's data can pass from there to these services unchanged.
 */
#pragma once

#include "platform/time/Task.h"

#include <chrono>
#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Vantor::Platform {

using TextPairs = std::vector<std::pair<std::string, std::string>>;

class IAnalyticsSdk : public Owner { // events and remote values
public:
    virtual Task<bool> CheckDependencies() = 0;
    virtual Task<> SetDefaults(std::map<std::string, int64_t> values) = 0;
    virtual Task<> Activate() = 0;
    virtual Task<bool> Fetch(std::chrono::seconds cacheAge) = 0;
    virtual std::chrono::system_clock::time_point LastFetch() const = 0;
    virtual std::map<std::string, int64_t> Values() const = 0;
    // The name and the parameters are only borrowed for the call, so an implementation that sends
    // later must copy them. The pairs keep their order and may repeat a name.
    virtual void LogEvent(std::string_view name, const TextPairs& parameters) = 0;
    virtual void SetUserProperty(std::string_view name, std::string_view value) = 0;
    virtual void SetUserId(std::string_view id) = 0;
    virtual void SetSessionTimeout(std::chrono::seconds timeout) = 0;
};

enum class Progress : uint8_t { Started, Completed, Failed };
enum class AdKind : uint8_t { Rewarded, Interstitial, Banner };

// The interface to a vendor of game event analytics.
class IEventSdk : public Owner {
public:
    virtual void Initialize() = 0;
    // Initialize returns nothing, so this is how a caller learns whether the service is ready.
    virtual bool IsInitialized() const = 0;
    virtual void Send(std::string_view name, const TextPairs& parameters) = 0;
    virtual void SendAd(AdKind kind, std::string_view location, std::string_view id) = 0;
    // An empty optional means that there is no value, which differs from an empty text.
    virtual void SendProgress(Progress status, std::string_view environment, std::string_view stage, std::optional<std::string> value) = 0;
};

struct AdRevenue {
    // In units of Currency, so amounts can be added up only within one currency.
    double Amount = 0;
    std::string Currency, Network, Unit, Placement;
};

// The interface to a vendor of install attribution.
class IAttributionSdk : public Owner {
public:
    virtual void Start(std::string_view appToken, bool production) = 0;
    virtual void SetDeviceToken(std::string_view token) = 0;
    virtual void Track(std::string_view eventToken, std::string_view transaction, const TextPairs& parameters) = 0;
    virtual void Track(const AdRevenue& revenue) = 0;
};

// The interface to a social network, which is told of app starts.
class ISocialSdk : public Owner {
public:
    virtual bool IsInitialized() const = 0;
    // Returns no result itself; completion is told through the callback.
    virtual void Initialize(std::function<void()> done) = 0;
    virtual void ReportAppStart() = 0;
};

} // namespace Vantor::Platform
