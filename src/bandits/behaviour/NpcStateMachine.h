#pragma once

#include "core/Core.h"

#include <utility>

namespace Vantor {

struct DeathContext;
struct HealthChangedContext;

// One thing an NPC can be busy with. States that run routines also derive from Owner.
struct INpcState {
    virtual ~INpcState() = default;
    virtual void Enter() = 0;
    virtual void Exit() = 0;
};

struct IInitiableNpcState {
    virtual ~IInitiableNpcState() = default;
    virtual void Init() = 0; // once, after construction
};

struct IDestroyableNpcState {
    virtual ~IDestroyableNpcState() = default;
    virtual void Destroy() = 0; // releases the scene objects that the state made
};

// Drives one NPC. Its creator subscribes the two listeners to the NPC's unit.
class INpcBehaviour : public Owner {
public:
    virtual void Init() = 0;
    virtual void Run() = 0;
    virtual void Stop() = 0;
    virtual void OnHealthChanged(const HealthChangedContext& ctx) = 0;
    virtual void OnDeath(const DeathContext& ctx) = 0;
};

// Tracks the current state of an NPC. The behaviour owns the states.
class NpcStateMachine {
public:
    // Setting the current state exits it and enters it again.
    void SetState(INpcState* newState) {
        Stop();
        if (newState) newState->Enter();
        _currentState = newState;
    }

    void Stop() {
        if (INpcState* state = std::exchange(_currentState, nullptr)) state->Exit();
    }

    bool IsInState(const INpcState* state) const { return state && state == _currentState; }

private:
    INpcState* _currentState = nullptr;
};

} // namespace Vantor
