#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

namespace Vantor {

// Where an AI driver wants to go.
struct CarControlTargets {
    Vector2 DirectionXz;
    float Speed = 0; // m/s; negative: in reverse

    CarControlTargets WithSpeed(float newSpeed) const { return {DirectionXz, newSpeed}; } // not used in this city
};

// One way of driving: along a lane, around an obstacle, along a race's path.
struct ICarNpcState {
    virtual ~ICarNpcState() = default;

    virtual void Start() {}

    virtual CarControlTargets GetTargets(float deltaTime) = 0;

    virtual void Stop() {}
};

// Owns the states of an AI driver, chooses between them and overrules their targets.
struct ICarControlBehaviour {
    virtual ~ICarControlBehaviour() = default;
    virtual ICarNpcState& CreateStartState() = 0;
    virtual void Update(const ICarNpcState& state, float elapsed) = 0;
    virtual ICarNpcState* TrySwitchState(const ICarNpcState& state) = 0; // null keeps the current state
    virtual bool TryModifyTargets(CarControlTargets& targets, const ICarNpcState& state, float deltaTime) = 0;
};

} // namespace Vantor
