#pragma once

#include "bandits/behaviour/MovementState.h"
#include "bandits/behaviour/ReturnToPositionState.h"
#include "city_life/passengers/PassengerStates.h"
#include "city_life/passengers/TaxiPassengerConfig.h"
#include "core/services/Services.h"

namespace Vantor {

class CharacterTransportService;

// A person whom a quest puts into the player's car: waits or follows, runs to the passenger door, gets in, and at last walks away.
// The quest step drives it. The two kinds below differ in when they head for the car.
class PassengerBehaviour : public INpcBehaviour {
public:
    void Init() override;
    void SetTargetCar(Car& car);
    void Run() override; // board the target car
    void RunFollow(); // follow the player on foot, and board when the car is near and has stopped
    void GoToFinalPos(const Pose& target);
    void Stop() override;

    void OnHealthChanged(const HealthChangedContext&) override {}

    void OnDeath(const DeathContext&) override { Stop(); }

protected:
    PassengerBehaviour(const TaxiPassengerConfig& config, Character& character) : _config(config), _character(character) {}

    virtual INpcState& BoardingState() = 0; // the first state of Run
    virtual bool IsCarReady(const Car& car) const = 0;
    virtual void UpdateRunToTransport(Car& car) = 0;

    bool IsNearAndStopped(const Car& car) const;
    void WaitForTransport();
    void EnterTransport(Car& car);

    static constexpr bool IsPassengerPlace = true;
    const TaxiPassengerConfig _config; // a copy: the person may outlive the step
    Ref<Character> _character;
    Own<WaitForTransportState> _waitForTransportState;
    Own<RunToTransportState> _runToTransportState;

private:
    void Begin(INpcState& state);
    Routine SwitchStatesRoutine();
    void ApplySeatedRules(Car& car);
    void ApplyWaitingRules();
    bool IsNear(const Car& car) const;
    bool IsPlayerInWrongCar() const;
    Routine GiveUpRoutine();
    Routine RunToFinalPosRoutine();

    Uses<CharacterTransportService> _characterTransportService;
    NpcStateMachine _stateMachine;
    Own<ReturnToPositionState> _returnToPosition, _goToFinalPosition;
    StandState _standState{*_character};
    Own<MovementState> _followState; // null until following starts
    RoutineHandle _runRoutine, _giveUpTimer;
    Vector3 _initialPosition;
    Ref<Car> _targetCar;
};

// Waves until the player has stopped the target car nearby, and waves again if it drives off.
class TaxiPassengerBehaviour final : public PassengerBehaviour {
public:
    TaxiPassengerBehaviour(const TaxiPassengerConfig& config, Character& character) : PassengerBehaviour(config, character) {}

private:
    INpcState& BoardingState() override { return *_waitForTransportState; }

    bool IsCarReady(const Car& car) const override;
    void UpdateRunToTransport(Car& car) override;
};

// Runs to the target car at once, with or without the player in it. Run needs a target car.
class RescueMemberBehaviour final : public PassengerBehaviour {
public:
    RescueMemberBehaviour(const RescueMemberConfig& config, Character& character) : PassengerBehaviour(config, character) {}

private:
    INpcState& BoardingState() override { return *_runToTransportState; }

    bool IsCarReady(const Car&) const override { return true; }

    void UpdateRunToTransport(Car& car) override;
};

} // namespace Vantor
