#include "bandits/battle_areas/flow/RepeatedBattleAreaController.h"

#include "core/persistence/GameState.h"
#include "core/time/SystemClock.h"
#include "core/utility/ArrayExtensions.h"

namespace Vantor {

void RepeatedBattleAreaController::Run() {
    for (const std::string& id : _gameState.OneTimeSegmentState.CompletedIds) _cachedCompletedSegmentIds.Add(id);
    StartAreas([this](const std::string& id) { return _cachedCompletedSegmentIds.Contains(id); }, {});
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
void RepeatedBattleAreaController::StartAreas(const std::function<bool(const std::string&)>& isUnlockedBy, const TimerState& startDelay) {
    auto& states = _gameState.RepeatedBattleAreaStates.States;
    for (const FlowToCityIndex& flow : _config.FlowToCityIndices) {
        if (flow.CityIndex != _gameState.CityLoadState.ActiveCityIndex) continue;
        for (const RepeatedBattleAreaConfig& config : flow.RepeatedBattleAreas) {
            if (!isUnlockedBy(config.AfterCompletedId)) continue;
            RepeatedBattleAreaState* state = FindBy(states, config.Id, [](const auto& saved) -> const std::string& { return saved.Id; });
            StartRoutine(InfinityRun(state ? state : &states.Add({config.Id, startDelay, TimerState()}), config));
        }
    }
}

Routine RepeatedBattleAreaController::InfinityRun(RepeatedBattleAreaState* state, RepeatedBattleAreaConfig config) {
    if (state->StartDelay) co_await WaitForTimer(&*state->StartDelay, config.FirstCooldownInSeconds);
    for (;;) {
        if (state->Cooldown) co_await WaitForTimer(&*state->Cooldown, config.NextCooldownInSeconds);
        Own<IOneTimeController> fight = _factory(
            {.Id = config.Id, .LayoutIndex = GetRandom(config.LayoutIndex), .BanditLevel = config.BanditLevel, .ChestId = config.ChestId});
        co_await fight->Run();
        state->Cooldown = TimerState{true, GetNowTimestamp(_clock)};
    }
}

Routine RepeatedBattleAreaController::WaitForTimer(TimerState* timer, double seconds) {
    if (!timer->Started) co_return;
    std::chrono::duration<double> passed = _clock.UtcNow() - TimestampToDateTimeOffset(timer->StartedTimeStamp);
    co_await Seconds(float(std::max(seconds - passed.count(), 0.0)));
    timer->Started = false;
}

} // namespace Vantor
