/*
 * Provides what a passenger does on foot around a car: stand, wave while facing the player, or run
 * to a door. Standing switches the navigation agent off and the run switches it on for its own
 * duration. The run uses two parallel routines, one following the door and one stopping the car,
 * and it is finished only when the car has been stopped and the person is at the door.
 */
#include "city_life/passengers/PassengerStates.h"

#include "bandits/behaviour/moves/NpcAttackState.h"
#include "platform/navigation/NavAgent.h"
#include "transport/service/TransportService.h"
#include "units/character/CharacterAnimator.h"
#include "units/character/Player.h"
#include "vehicles/body/CarDoors.h"

namespace Vantor {

static void StandStill(Character& character, bool isWaving) {
    character.Agent()->SetEnabled(false);
    character.Animator().RefreshLoopingAnimation();
    character.Animator().SetRunValue(0, false);
    character.Animator().Waving(isWaving);
}

void StandState::Enter() { StandStill(*_character, false); }

// Waiting

void WaitForTransportState::Enter() {
    StandStill(*_character, true);
    _runRoutine = _character->StartRoutine(LookAtPlayerRoutine());
}

void WaitForTransportState::Exit() {
    _character->Animator().Waving(false);
    _runRoutine.Stop();
}

Routine WaitForTransportState::LookAtPlayerRoutine() {
    const Player& player = Services::Get<Player>();
    for (;;) {
        co_await NextFrame();
        FaceDirection(*_character, player.Position() - _character->Position());
    }
}

// The run to the car

void RunToTransportState::SetTargetCar(Car& car) { _car = car; }

bool RunToTransportState::HasCar() const { return Services::Get<TransportService>().IsValid(_car.Get()); }

bool RunToTransportState::IsAtDoor() const {
    constexpr float doorDistance = 0.5f; // m
    return _character->Agent()->RemainingDistance() <= doorDistance;
}

void RunToTransportState::Enter() {
    // The state object is reused, so a stop achieved in an earlier run must not count for this
    // one.
    _isCarStopped = false;
    NavAgent& agent = *_character->Agent();
    agent.SetEnabled(true);
    agent.Speed = _speed;
    _character->Animator().SetRunValue(1, false);
    StartRoutine(SteerRoutine().On(*_character));
    StartRoutine(StopCarRoutine().On(*_character));
}

void RunToTransportState::Exit() {
    StopRoutines();
    // This happens however the run ends, so the car's controls are not left released by a run that
    // was broken off. The car may be gone by then, hence the check.
    if (HasCar()) Services::Get<TransportService>().SetControlsReleased(*_car, false);
    _character->Agent()->SetEnabled(false);
}

Routine RunToTransportState::SteerRoutine() {
    // The car can still be moving, so one destination set on entry would go stale. Losing the car
    // ends the loop.
    constexpr float interval = 0.2f; // s
    for (; HasCar(); co_await Seconds(interval))
        _character->Agent()->SetDestination(_car->Doors().GetDoor(_isPassengerPlace).EnterPoint->Position());
}

// A forced stop gives up after a second, so it is tried again until it succeeds.
Routine RunToTransportState::StopCarRoutine() {
    while (!_isCarStopped) {
        // The wait is repeated before each attempt, so a car that got away is not stopped from
        // afar but only once the person has caught up.
        co_await Until([this] { return HasCar() && IsAtDoor(); });
        _isCarStopped = co_await Services::Get<TransportService>().ForceStopRoutine(_car);
    }
}

} // namespace Vantor
