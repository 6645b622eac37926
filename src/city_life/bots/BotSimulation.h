#pragma once

#include "city_life/bots/BotArea.h"
#include "core/random/NonRepeatingRandomizer.h"
#include "core/random/RandomExtensions.h"
#include "platform/time/Clock.h"

namespace Vantor {

struct BotSimulationSnapshot {
    Vector3 Position;
    Quaternion Rotation;
    bool IsRunAnimationActive = false;
};

// The movement of a rival player, simulated without a character. It runs on real time, also while the game is frozen, and stops when it is
// destroyed.
class IBotSimulation : public Owner {
public:
    virtual void Start() = 0;
    virtual BotSimulationSnapshot CreateSnapshot() const = 0;
    virtual bool IsCompleted() const = 0;
};

// Stands in an interest area for a while.
class StandingBotSimulation final : public IBotSimulation {
public:
    explicit StandingBotSimulation(const BotAreaStorage& areaStorage) : _areaStorage(areaStorage) {}

    void Start() override;

    BotSimulationSnapshot CreateSnapshot() const override { return _snapshot; }

    bool IsCompleted() const override { return Clock::RealTime() >= _completionRealtimeSinceStartup; }

private:
    RandomSource _random{NewSeed()};
    const BotAreaStorage& _areaStorage;
    BotSimulationSnapshot _snapshot;
    double _completionRealtimeSinceStartup = 0;
};

// Runs from one interest area to others, and leaves through an exit area. It waits for cars in its way.
class WalkingBotSimulation final : public IBotSimulation {
public:
    WalkingBotSimulation(const BotAreaStorage& areaStorage, float runSpeed)
        : _areaStorage(areaStorage), _runSpeed(runSpeed), _interestAreas(1, areaStorage.GetAreas(BotAreaKind::Interest)) {}

    void Start() override;

    BotSimulationSnapshot CreateSnapshot() const override { return _snapshot; }

    bool IsCompleted() const override { return _isCompleted; }

private:
    Routine RunRoutine();
    Routine ReachRoutine(Ref<BotArea> area);
    bool StepTowards(Vector3 corner, Vector3 direction); // returns true on reaching the corner
    static bool ShouldPauseMovement(Vector3 position, Vector3 lookDirection);
    static Vector3 PlaceOnGround(Vector3 worldPoint);

    RandomSource _random{NewSeed()};
    const BotAreaStorage& _areaStorage;
    float _runSpeed; // m/s
    NonRepeatingRandomizer<Ref<BotArea>> _interestAreas;
    BotSimulationSnapshot _snapshot;
    bool _isCompleted = false;
};

} // namespace Vantor
