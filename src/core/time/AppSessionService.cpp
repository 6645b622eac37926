/*
 * Measures the player's absence from a pause time kept in the game state. Run measures once for
 * the time between two runs; after that, each return from a pause measures again. Pauses before
 * Run are ignored.
 */
#include "core/time/AppSessionService.h"

namespace Vantor {

void AppSessionService::Run() {
    _isRunning = true;
    Measure();
}

void AppSessionService::OnApplicationPause(bool isPaused) {
    if (!_isRunning) return;
    int64_t& pausedAt = _gameStateService->GetGameState().AppSessionsState.LatestAppPauseTimestamp;
    if (isPaused)
        pausedAt = GetNowTimestamp(*_clock);
    else if (pausedAt > 0)
        Measure();
}

void AppSessionService::ForgetLatestAppPause() {
    _latestAppPauseDuration = Duration(0);
    _gameStateService->GetGameState().AppSessionsState.LatestAppPauseTimestamp = 0;
}

// Without a stored pause the duration is 0, and the event is raised all the same. The stored time
// stays until ForgetLatestAppPause or the next pause replaces it.
void AppSessionService::Measure() {
    int64_t pausedAt = _gameStateService->GetGameState().AppSessionsState.LatestAppPauseTimestamp;
    _latestAppPauseDuration = pausedAt > 0 ? Duration(_clock->UtcNow() - TimestampToDateTimeOffset(pausedAt)) : Duration(0);
    LatestAppPauseDurationUpdated.Raise(_latestAppPauseDuration);
}

} // namespace Vantor
