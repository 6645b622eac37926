#pragma once

#include "core/persistence/StateServices.h"
#include "player/hub/PlayerHooks.h"

#include <chrono>

namespace Vantor {

// Writes the game soon after the player has earned anything, and all saves every minute of game time, when the app goes to the background,
// and when it quits. It tells the player once when the game can't be saved, and when it can again.
class AutoSaveService final : public Owner,
                              public IService,
                              public IAwake,
                              public IPlayStarted,
                              public IUpdate,
                              public IApplicationPause,
                              public IApplicationQuit {
public:
    void SetEnabled(bool isEnabled) { _isEnabled = isEnabled; } // affects only the saved game, not settings and analytics

    void SaveGameSoon(); // before its next turn, unless it is too early in the story
    void SaveGameSoon(std::string text); // the same, where the game's text is at hand
    void SaveAllSoon(); // also the settings

    int64_t SavedProgress() const { return _savedProgress; } // another number soon after the player has earned anything

    void OnAwake() override;
    void OnPlayStarted() override;
    void OnUpdate() override;
    void OnApplicationPause(bool isPaused) override;

    void OnApplicationQuit() override { SaveAll(); }

private:
    void SaveWhatWasEarned();
    void SaveAll(); // synchronously: the app may be killed right afterwards
    void TellOfFailure();

    static constexpr std::chrono::milliseconds Cooldown = std::chrono::minutes(1);

    Uses<GameStateService> _gameStateService;
    Uses<AnalyticsStateService> _analyticsStateService;
    Uses<BootStateService> _bootStateService;
    std::shared_ptr<GameState> _game; // of this level: when the player chooses another one, the level is about to end
    std::chrono::milliseconds _timer = Cooldown;
    double _nextLook = 0; // real time
    int64_t _savedProgress = 0;
    bool _isEnabled = false, _isToldOfFailure = false;
};

} // namespace Vantor
