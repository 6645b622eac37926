#pragma once

#include "activities/battle_areas/BattleAreaFlowConfig.h"
#include "activities/battle_areas/IOneTimeController.h"
#include "core/persistence/QuestStates.h"

#include <functional>

namespace Vantor {

struct GameState;
class IClock;

// Lets gangs take their areas back after a cooldown, once a one-time segment has unlocked them. The cooldowns run on while the game is
// closed.
class RepeatedBattleAreaController final : public Owner {
public:
    using Factory = Function<Own<IOneTimeController>(const OneTimeBattleAreaConfig&)>;

    RepeatedBattleAreaController(const BattleAreaFlowConfig& config, GameState& gameState, const IClock& clock, Factory factory)
        : _config(config), _gameState(gameState), _clock(clock), _factory(std::move(factory)) {}

    void Run(); // starts the areas that were unlocked before this level
    void Update(); // starts those that were unlocked since

private:
    void StartAreas(const TimerState& startDelay); // the unlocked ones that are not running yet
    Routine InfinityRun(const RepeatedBattleAreaConfig* config);
    RepeatedBattleAreaState* FindState(const std::string& id) const;
    float SecondsLeft(const TimerState& timer, double duration) const;

    const BattleAreaFlowConfig& _config;
    GameState& _gameState;
    const IClock& _clock;
    Factory _factory;
    OrderedSet<const RepeatedBattleAreaConfig*> _started;
    bool _isRunning = false;
};

} // namespace Vantor
