#pragma once

#include "core/persistence/StateServices.h"
#include "core/time/SystemClock.h"

#include <chrono>

namespace Vantor {

// Measures how long the player was away, also from one run of the game to the next.
class AppSessionService final : public Owner, public IService, public IApplicationPause {
public:
    using Duration = std::chrono::duration<double>;
    Event<Duration> LatestAppPauseDurationUpdated;

    void Run();

    Duration GetLatestAppPauseDuration() const { return _latestAppPauseDuration; }

    void OnApplicationPause(bool isPaused) override;

private:
    void Measure();

    Uses<GameStateService> _gameStateService;
    Uses<IClock> _clock;
    Duration _latestAppPauseDuration{0};
    bool _isRunning = false;
};

} // namespace Vantor
