/*
 * Keeps the running simulations by handle and fills free places up to the limit. It removes none
 * by itself: GetCulledHandles only names the candidates, and the caller decides when to call Stop,
 * which frees a place for the next CreateSimulationsIfNeeded.
 */
#include "city_life/bots/BotSimulator.h"

namespace Vantor {

void BotSimulator::CreateSimulationsIfNeeded(std::vector<BotHandle>& createdHandles) {
    createdHandles.clear();
    // Lowering BotLimit stops nobody; it only holds back new bots until enough are stopped.
    while (int(_simulationContexts.size()) < BotLimit && CanSimulationsBeCreated()) {
        SimulationContext context = YieldSimulationContext();
        context.Simulation->Start();
        _simulationContexts.Add(createdHandles.emplace_back(BotHandle(++_createdCount)), std::move(context));
    }
}

// One empty kind is enough to hold back creation. Without a visibility area, for instance,
// ShouldCullSimulation would name each new bot at once.
bool BotSimulator::CanSimulationsBeCreated() const {
    using enum BotAreaKind;
    return std::ranges::none_of(
        std::array{Interest, Exit, Visibility}, [this](BotAreaKind kind) { return _areaStorage.GetAreas(kind).empty(); });
}

BotSimulator::SimulationContext BotSimulator::YieldSimulationContext() {
    constexpr double walkingChance = 0.3;
    SimulationContext context;
    // With fractions spread evenly from 0 to 1, about 3 bots in 10 walk and 7 stand.
    if (_random.Fraction() <= walkingChance)
        context.Simulation = Make<WalkingBotSimulation>(_areaStorage, _playerMovementConfig.RunSpeed);
    else
        context.Simulation = Make<StandingBotSimulation>(_areaStorage);
    context.Profile = std::make_shared<BotProfile>(_profileGenerator.Generate());
    return context;
}

void BotSimulator::GetRunningBotHandles(std::vector<BotHandle>& handles) const {
    handles.clear();
    for (const auto& [handle, context] : _simulationContexts) handles.push_back(handle);
}

void BotSimulator::GetCulledHandles(std::vector<BotHandle>& handles) const {
    handles.clear();
    for (const auto& [handle, context] : _simulationContexts)
        if (ShouldCullSimulation(*context.Simulation)) handles.push_back(handle);
}

bool BotSimulator::ShouldCullSimulation(const IBotSimulation& simulation) const {
    return simulation.IsCompleted() || !_areaStorage.IsInAnyArea(simulation.CreateSnapshot().Position, BotAreaKind::Visibility);
}

void BotSimulator::Stop(BotHandle handle) {
    if (!_simulationContexts.Remove(handle)) throw InvalidOperation("The bot is not running");
}

} // namespace Vantor
