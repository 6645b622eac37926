/*
 * Switches a citizen between its street states and its life in a car, and lets the owner set and
 * query the details. Init makes the states, so it must come before Run and before the methods that
 * reach into them. The street states share one state machine, so walking, standing, panic and
 * jumping away exclude each other. Driving has its own controller beside it.
 */
#pragma once

#include "bandits/behaviour/PointsWalkNpcState.h"
#include "city_life/citizens/JumpAwayState.h"
#include "city_life/citizens/PanicNpcState.h"
#include "city_life/citizens/StandNpcState.h"
#include "city_life/driving/CarFsmController.h"
#include "transport/seats/CharacterTransportService.h"

namespace Vantor {

// One citizen. On foot it walks or stands, panics when hurt and dodges cars; in a car it drives, and flees once it is out.
class CitizenNpcBehaviour final : public INpcBehaviour {
public:
    // The config is kept by reference and must outlive the behaviour.
    CitizenNpcBehaviour(
        Character& character, const CitizenConfig& config, Object* spawnPointTransform = nullptr) // null for a car's occupant
        : _character(character), _config(config), _spawnPointTransform(spawnPointTransform) {}

    void Init() override;
    void Run() override;
    void Stop() override;
    void OnHealthChanged(const HealthChangedContext& change) override;

    void OnDeath(const DeathContext&) override {} // the spawner stops it

    // Needs the walking state, so it is only for a citizen with a spawn point, after Init. The
    // same holds for the two walk direction methods below.
    void SetWalkSpeed(float walkSpeed) { _walkNpcState->OverrideWalkSpeed(walkSpeed); }

    void SetJumpAway(bool mayJumpAway) { _mayJumpAway = mayJumpAway; }

    void SetCurrentWalkPoint(int currentPoint, bool forward) { _walkNpcState->SetState({currentPoint, forward ? 1 : -1}); }

    bool IsForwardWalkDirection() const { return _walkNpcState->GetState().Direction > 0; }

    void StartPanic(Ref<IUnitView> threatUnit);

    bool IsWalking() const { return _streetStateMachine.IsInState(_walkNpcState.get()); }

    bool IsPanicking() const { return _streetStateMachine.IsInState(_panicState.get()); }

    bool IsJumpingAway() const { return _streetStateMachine.IsInState(_jumpAwayState.get()); }

private:
    INpcState* RestingState() const;
    void Rest();
    void RunStreetBehaviour(INpcState* startState, bool canStopPanic);
    Routine ChangeStreetStateRoutine(bool canStopPanic);

    void RunCarBehaviour();
    void StopCarBehaviour();
    void RunDriverBehaviour(Car& car);
    void StopDriverBehaviour();
    void OnCarEntering(const TransportEnterEventArgs& args);
    void OnCarExited(const TransportExitEventArgs& args);

    Ref<Character> _character;
    const CitizenConfig& _config;
    Ref<Object> _spawnPointTransform;
    Uses<CharacterTransportService> _characterTransportService;

    NpcStateMachine _streetStateMachine;
    Own<PointsWalkNpcState> _walkNpcState;
    Own<StandNpcState> _standNpcState;
    Own<JumpAwayState> _jumpAwayState;
    Own<PanicNpcState> _panicState;
    RoutineHandle _changeStreetStateRoutine;
    // No car is dodged until SetJumpAway(true), and damage starts a panic only between Run and
    // Stop.
    bool _mayJumpAway = false, _isRunning = false;
    // Where the spawn point was at Init; Rest compares it with where the point is now.
    Vector3 _spawnPlace;

    Ref<Car> _drivenCar;
    // Null unless the citizen drives, which StopDriverBehaviour uses as its test.
    Own<CarFsmController> _carController;
};

} // namespace Vantor
