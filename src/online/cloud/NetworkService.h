#pragma once

#include "core/Core.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/outside/Device.h"

#include <string>
#include <vector>

namespace Vantor {

struct NetworkServiceConfig {
    struct Servers {
        std::string Title, IPAddress;
    };

    std::vector<Servers> serversToPing; // none: the game counts as offline
    float DelayBetweenPingsInSec = 10; // not used: the check runs every second
    float PingServerTimeoutInSec = 1;

    std::vector<std::string> GetServerIPs() const;
};

// Checks about once a second of game time whether the internet can be reached. Offers for a video show a notice while it can't.
class NetworkService final : public Owner, public IService, public IAwake {
public:
    NetworkService(const NetworkServiceConfig& config, Own<IReachability> reachability)
        : _addresses(config.GetServerIPs()), _pingTimeout(config.PingServerTimeoutInSec), _reachability(std::move(reachability)) {}

    bool HasInternetConnection() const { return _hasInternetConnection; } // false until the first check has ended

    void DisableByDebug(bool isDisabled) { _isDisabledByDebug = isDisabled; } // from the next check on

    void OnAwake() override { StartRoutine(CheckRoutine()); }

private:
    Routine CheckRoutine();
    RoutineOf<bool> CheckInternetConnection();
    RoutineOf<bool> PingAddress(std::string address);

    std::vector<std::string> _addresses;
    float _pingTimeout; // seconds
    Own<IReachability> _reachability;
    bool _hasInternetConnection = false, _isDisabledByDebug = false;
};

} // namespace Vantor
