#pragma once

#include "core/persistence/StateServices.h"
#include "core/time/SystemClock.h"

#include <chrono>

namespace Vantor {

// Measures how long the player was away, also from one run of the game to the next.
class AppSessionService final : public Owner, public IService, public IApplicationPause, public IApplicationQuit {
public:
    using Duration = std::chrono::duration<double>;
    Event<Duration> LatestAppPauseDurationUpdated;

    void Run();

    Duration GetLatestAppPauseDuration() const { return _latestAppPauseDuration; }

    void ForgetLatestAppPause(); // it has been rewarded: neither the next level nor a run after a crash may find it again

    void OnApplicationPause(bool isPaused) override;

    void OnApplicationQuit() override { OnApplicationPause(true); } // a window can close without being put away first

private:
    void Measure();

    Uses<GameStateService> _gameStateService;
    Uses<IClock> _clock;
    Duration _latestAppPauseDuration{0};
    bool _isRunning = false;
};

} // namespace Vantor
