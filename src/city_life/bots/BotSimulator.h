#pragma once

#include "city_life/bots/BotProfile.h"
#include "city_life/bots/BotSimulation.h"
#include "player/movement/PlayerMovementConfig.h"

#include <string>
#include <vector>

namespace Vantor {

enum class BotHandle {}; // identifies one bot; never reused

// Creates and stops the rival players' simulations. Asking about a handle that is not running is an error.
class BotSimulator {
public:
    BotSimulator(const BotsConfig& config, const BotAreaStorage& areaStorage, const PlayerMovementConfig& playerMovementConfig)
        : BotLimit(config.BotLimit), _profileGenerator(config), _areaStorage(areaStorage), _playerMovementConfig(playerMovementConfig) {}

    int BotLimit;

    // The lists are cleared first.
    void CreateSimulationsIfNeeded(std::vector<BotHandle>& createdHandles);
    void GetRunningBotHandles(std::vector<BotHandle>& handles) const;
    void GetCulledHandles(std::vector<BotHandle>& handles) const;

    BotSimulationSnapshot CreateSnapshot(BotHandle handle) const { return _simulationContexts.Get(handle).Simulation->CreateSnapshot(); }

    const std::shared_ptr<const BotProfile>& GetProfile(BotHandle handle) const { return _simulationContexts.Get(handle).Profile; }

    void Stop(BotHandle handle);

    std::string GenerateNickname() { return _profileGenerator.GenerateNickname(); }

private:
    struct SimulationContext {
        Own<IBotSimulation> Simulation;
        std::shared_ptr<const BotProfile> Profile; // an open profile window may outlive the bot
    };

    bool CanSimulationsBeCreated() const;
    SimulationContext YieldSimulationContext();
    bool ShouldCullSimulation(const IBotSimulation& simulation) const;

    OrderedMap<BotHandle, SimulationContext> _simulationContexts;
    RandomSource _random{NewSeed()};
    BotProfileGenerator _profileGenerator;
    const BotAreaStorage& _areaStorage;
    const PlayerMovementConfig& _playerMovementConfig;
    int _createdCount = 0;
};

} // namespace Vantor
