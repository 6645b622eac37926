/*
 * Keeps one flag telling whether the internet can be reached. An endless routine pings the
 * configured addresses in order, and the first reply ends a round.
 */
#include "online/cloud/NetworkService.h"

#include "platform/time/Clock.h"

namespace Vantor {

std::vector<std::string> NetworkServiceConfig::GetServerIPs() const {
    std::vector<std::string> addresses;
    for (const Servers& server : serversToPing) addresses.push_back(server.IPAddress);
    return addresses;
}

Routine NetworkService::CheckRoutine() {
    // The pause follows each round, so rounds don't overlap: two silent addresses with a timeout
    // of 1 s make a round start about every 3 s.
    for (;; co_await Seconds(1)) {
        bool isConnected = co_await CheckInternetConnection();
        _hasInternetConnection = isConnected && !_isDisabledByDebug;
    }
}

RoutineOf<bool> NetworkService::CheckInternetConnection() {
    if (_reachability->IsUnreachable()) co_return false;
    for (const std::string& address : _addresses)
        if (co_await PingAddress(address)) co_return true;
    co_return false;
}

// A ping that fails or takes too long counts as no reply.
RoutineOf<bool> NetworkService::PingAddress(std::string address) {
    try {
        Task<int> ping = _reachability->Ping(std::move(address));
        for (double end = Clock::RealTime() + _pingTimeout; !ping.IsDone(); co_await NextFrame())
            if (Clock::RealTime() >= end) co_return false;
        // Awaiting the finished ping brings out its result or its failure; a negative result is no
        // reply either.
        co_return co_await ping >= 0;
    } catch (...) {
        co_return false;
    }
}

} // namespace Vantor
