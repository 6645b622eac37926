/*
 * Lets an owner look for a dangerous car without entering the state, then play the dodge.
 * SetTargetCar must come before Enter, whose routine reads the car from its first step.
 */
#pragma once

#include "bandits/behaviour/NpcStateMachine.h"
#include "city_life/citizens/CitizenConfig.h"
#include "platform/tweens/Tween.h"
#include "units/character/Character.h"
#include "vehicles/body/Car.h"

namespace Vantor {

// Dodges a car: turns to it, jumps aside or back, stares after it and gestures.
class JumpAwayState final : public Owner, public INpcState {
public:
    JumpAwayState(Character& character, const JumpAwayConfig& config) : _config(config), _character(character) {}

    Car* TryGetActivationCar() const;

    void SetTargetCar(Car& car) { _targetCar = car; }

    bool IsFinished() const { return _isFinished; }

    void Enter() override;
    void Exit() override;

private:
    // Negated, it is the direction in which the citizen faces the car.
    Vector3 FromCar(const Car& car) const { return _character->GetObject().Position() - car.GetPosition(); }

    Routine JumpAwayRoutine();
    Routine Jump();
    Routine StareToDriver(float time);
    Routine PlayGestureAnimation();

    const JumpAwayConfig& _config;
    Ref<Character> _character;
    Ref<Car> _targetCar;
    RoutineHandle _jumpAwayRoutine;
    // Held so that Exit can end a turn that is still under way.
    Tween _turn;
    bool _isFinished = false;
};

} // namespace Vantor
