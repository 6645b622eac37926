/*
 * Runs an endless loop of fight and cooldown for each unlocked area of the active city. StartAreas
 * finds the areas and makes sure that each has a saved state before InfinityRun looks it up.
 * Timers are saved as start times, and the remaining wait is worked out from the clock. Update
 * does nothing until Run has been called.
 */
#include "activities/battle_areas/RepeatedBattleAreaController.h"

#include "core/persistence/GameState.h"
#include "core/time/SystemClock.h"
#include "core/utility/ArrayExtensions.h"

namespace Vantor {

void RepeatedBattleAreaController::Run() {
    StartAreas({});
    _isRunning = true;
}

void RepeatedBattleAreaController::Update() {
    if (_isRunning) StartAreas({true, GetNowTimestamp(_clock)});
}

// The start delay applies only to an area that has no saved state yet.
void RepeatedBattleAreaController::StartAreas(const TimerState& startDelay) {
    for (const FlowToCityIndex& flow : _config.FlowToCityIndices) {
        if (flow.CityIndex != _gameState.CityLoadState.ActiveCityIndex) continue;
        for (const RepeatedBattleAreaConfig& config : flow.RepeatedBattleAreas) {
            // The order matters: an area that is still locked must not get into _started, or it
            // would not be started after its unlocking.
            if (!_gameState.OneTimeSegmentState.CompletedIds.Contains(config.AfterCompletedId) || !_started.Add(&config)) continue;
            if (!FindState(config.Id)) _gameState.RepeatedBattleAreaStates.States.Add({config.Id, startDelay, TimerState()});
            StartRoutine(InfinityRun(&config));
        }
    }
}

RepeatedBattleAreaState* RepeatedBattleAreaController::FindState(const std::string& id) const {
    return FindBy(_gameState.RepeatedBattleAreaStates.States, id, &RepeatedBattleAreaState::Id);
}

Routine RepeatedBattleAreaController::InfinityRun(const RepeatedBattleAreaConfig* config) {
    RepeatedBattleAreaState& state = *FindState(config->Id); // saved records never move
    if (state.StartDelay && state.StartDelay->Started) {
        co_await Seconds(SecondsLeft(*state.StartDelay, config->FirstCooldownInSeconds));
        state.StartDelay->Started = false;
    }
    for (;;) {
        if (state.Cooldown && state.Cooldown->Started) {
            co_await Seconds(SecondsLeft(*state.Cooldown, config->NextCooldownInSeconds));
            // Cleared before the fight, so a game loaded during it goes straight to a fight and
            // not to the old cooldown.
            state.Cooldown->Started = false;
        }
        Own<IOneTimeController> fight = _factory({.Id = config->Id,
            .LayoutIndex = GetRandom(config->LayoutIndex),
            .BanditLevel = config->BanditLevel,
            .ChestId = config->ChestId});
        co_await fight->Run();
        // The cooldown counts from the end of the fight, not from its start.
        state.Cooldown = TimerState{true, GetNowTimestamp(_clock)};
    }
}

float RepeatedBattleAreaController::SecondsLeft(const TimerState& timer, double duration) const {
    std::chrono::duration<double> passed = _clock.UtcNow() - TimestampToDateTimeOffset(timer.StartedTimeStamp);
    // Of 600 s with 450 passed, 150 are left; with 900 passed the result is 0, and the wait is
    // over.
    return float(std::max(duration - passed.count(), 0.0));
}

} // namespace Vantor
