#pragma once

#include "bandits/behaviour/NpcStateMachine.h"
#include "units/character/Character.h"

namespace Vantor {

class Car;

// Waves at the player.
class WaitForTransportState final : public Owner, public INpcState {
public:
    explicit WaitForTransportState(Character& character) : _character(character) {}

    void Enter() override;
    void Exit() override;

private:
    Routine LookAtPlayerRoutine();

    Ref<Character> _character;
    RoutineHandle _runRoutine;
};

// Runs to a door of a car, and stops the car on arrival.
class RunToTransportState final : public Owner, public INpcState {
public:
    RunToTransportState(Character& character, float speed, bool isPassengerPlace)
        : _character(character), _speed(speed), _isPassengerPlace(isPassengerPlace) {}

    void SetTargetCar(Car& car);

    bool IsFinished() const { return _isCarStopped && IsAtDoor(); }

    void Enter() override;
    void Exit() override;

private:
    bool HasCar() const;
    bool IsAtDoor() const;
    Routine StopCarRoutine();
    Routine SteerRoutine();

    Ref<Character> _character;
    float _speed; // m/s
    bool _isPassengerPlace;
    Ref<Car> _car;
    bool _isCarStopped = false;
};

// Stands at the end of the ride.
class StandState final : public INpcState {
public:
    explicit StandState(Character& character) : _character(character) {}

    void Enter() override;

    void Exit() override {}

private:
    Ref<Character> _character;
};

} // namespace Vantor
