#pragma once

#include "core/persistence/StateServices.h"

#include <chrono>

namespace Vantor {

// Writes all saves every minute of game time, when the app goes to the background, and when it quits. The player is told when the game
// can't be saved.
class AutoSaveService final : public Owner,
                              public IService,
                              public IAwake,
                              public IUpdate,
                              public IApplicationPause,
                              public IApplicationQuit {
public:
    void SetEnabled(bool isEnabled) { _isEnabled = isEnabled; } // affects only the saved game, not settings and analytics

    void OnAwake() override;
    void OnUpdate() override;
    void OnApplicationPause(bool isPaused) override;

    void OnApplicationQuit() override { SaveAll(); }

private:
    void SaveAll(); // synchronously: the app may be killed right afterwards
    void TellOfFailure();

    static constexpr std::chrono::milliseconds Cooldown = std::chrono::minutes(1);

    Uses<GameStateService> _gameStateService;
    Uses<AnalyticsStateService> _analyticsStateService;
    Uses<BootStateService> _bootStateService;
    std::chrono::milliseconds _timer = Cooldown;
    bool _isEnabled = false, _isToldOfFailure = false;
};

} // namespace Vantor
