/*
 * Keeps the repeated fights of the active city going without end, one routine per area. Run starts
 * the areas whose unlocking segment is already completed; Update starts the others once that
 * segment's id appears in the saved set. The timers are part of the saved state and hold
 * timestamps, so a wait continues across sessions instead of starting over.
 */
#include "bandits/battle_areas/flow/RepeatedBattleAreaController.h"

#include "core/persistence/GameState.h"
#include "core/time/SystemClock.h"
#include "core/utility/ArrayExtensions.h"

namespace Vantor {

void RepeatedBattleAreaController::Run() {
    for (const std::string& id : _gameState.OneTimeSegmentState.CompletedIds) _cachedCompletedSegmentIds.Add(id);
    StartAreas([this](const std::string& id) { return _cachedCompletedSegmentIds.Contains(id); }, {});
    // Until this is set, Update does nothing. Otherwise it could start an area that Run would then
    // start a second time.
    _isRunning = true;
}

void RepeatedBattleAreaController::Update() {
    const auto& completed = _gameState.OneTimeSegmentState.CompletedIds;
    if (!_isRunning || completed.size() == _cachedCompletedSegmentIds.size()) return; // the saved set only grows
    for (const std::string& id : completed)
        if (_cachedCompletedSegmentIds.Add(id))
            StartAreas([&](const std::string& other) { return other == id; }, {true, GetNowTimestamp(_clock)});
}

// The start delay applies only to an area that has no saved state yet.
void RepeatedBattleAreaController::StartAreas(const Function<bool(const std::string&)>& isUnlockedBy, const TimerState& startDelay) {
    for (const FlowToCityIndex& flow : _config.FlowToCityIndices) {
        if (flow.CityIndex != _gameState.CityLoadState.ActiveCityIndex) continue;
        for (const RepeatedBattleAreaConfig& config : flow.RepeatedBattleAreas) {
            if (!isUnlockedBy(config.AfterCompletedId)) continue;
            // The record must exist before the routine starts, since InfinityRun uses it without a
            // check. An existing record keeps its timers.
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
        // Tested before the fight, so a cooldown saved in an earlier session is waited out first.
        if (state.Cooldown && state.Cooldown->Started) {
            co_await Seconds(SecondsLeft(*state.Cooldown, config->NextCooldownInSeconds));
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

// With a duration of 600 s, a timer started 200 s ago leaves 400 s, and one started 700 s ago
// leaves 0 instead of a negative wait.
float RepeatedBattleAreaController::SecondsLeft(const TimerState& timer, double duration) const {
    std::chrono::duration<double> passed = _clock.UtcNow() - TimestampToDateTimeOffset(timer.StartedTimeStamp);
    return float(std::max(duration - passed.count(), 0.0));
}

} // namespace Vantor
