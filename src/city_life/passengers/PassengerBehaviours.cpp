/*
 * Takes a passenger from waiting or following, through the run to the car door, to the seat, and
 * later on foot to a final place. Run and RunFollow start one routine that checks the target car
 * each frame and applies either the seated or the waiting rules, which switch states in a shared
 * state machine. The derived classes decide the first state, when the car is ready and when a run
 * ends in boarding. Init creates the states, so it must precede any order, and each order stops
 * the one before it.
 */
#include "city_life/passengers/PassengerBehaviours.h"

#include "transport/seats/CharacterTransportService.h"
#include "transport/service/TransportService.h"
#include "units/character/Player.h"
#include "vehicles/body/CarDoors.h"

namespace Vantor {

static Object& PassengerEnterPoint(const Car& car) { return *car.Doors().GetDoor(true).EnterPoint; }

void PassengerBehaviour::Init() {
    // This spot is the centre of the following range as well as the place to walk back to, so the
    // person must already stand there when Init runs.
    _initialPosition = _character->GetObject().Position();
    _waitForTransportState = Make<WaitForTransportState>(*_character);
    _runToTransportState = Make<RunToTransportState>(*_character, _config.RunToTransportSpeed, IsPassengerPlace);
    _goToFinalPosition = Make<ReturnToPositionState>(*_character, _config.ReturnConfig);
    _returnToPosition = Make<ReturnToPositionState>(*_character, _config.ReturnConfig);
    _returnToPosition->SetTargetTransform(_character->GetObject().GetPose());

    // An entry is canceled when the car does not stop for it. The person then tries again.
    _characterTransportService->CarEnteringCanceled.Subscribe(*this, [this](const TransportEnterEventArgs& args) {
        // EnterTransport leaves the rules routine running, so a running routine shows that the
        // order still holds. After Stop, a canceled entry changes nothing.
        if (&args.Character == _character.Get() && _runRoutine.IsRunning()) _stateMachine.SetState(&BoardingState());
    });
}

// Orders

void PassengerBehaviour::SetTargetCar(Car& car) {
    _targetCar = car;
    _runToTransportState->SetTargetCar(car);
}

void PassengerBehaviour::Run() { Begin(BoardingState()); }

void PassengerBehaviour::RunFollow() {
    // The state's existence also marks the person as a follower: it switches on the following
    // rules and switches off giving up. It is kept after the order ends, so a later Run obeys
    // those rules too.
    if (!_followState) {
        _followState = Make<MovementState>(*_character, _config.FollowConfig);
        _followState->Init();
        _followState->SetTarget(Services::Get<Player>());
    }
    Begin(*_followState);
}

void PassengerBehaviour::Begin(INpcState& state) {
    // Without this, two routines could drive one state machine, and an old give-up timer could
    // send the person back in the middle of the new order.
    Stop();
    _stateMachine.SetState(&state);
    _runRoutine = _character->StartRoutine(SwitchStatesRoutine());
}

void PassengerBehaviour::GoToFinalPos(const Pose& target) {
    Stop();
    _goToFinalPosition->SetTargetTransform(target);
    _runRoutine = _character->StartRoutine(RunToFinalPosRoutine());
}

Routine PassengerBehaviour::RunToFinalPosRoutine() {
    _stateMachine.SetState(_goToFinalPosition.get());
    co_await Until([this] { return _goToFinalPosition->IsFinished(); });
    _stateMachine.SetState(&_standState);
}

void PassengerBehaviour::Stop() {
    _runRoutine.Stop();
    _giveUpTimer.Stop();
    _stateMachine.Stop();
}

// The rules

Routine PassengerBehaviour::SwitchStatesRoutine() {
    const auto& transport = Services::Get<TransportService>();
    for (;; co_await NextFrame()) {
        if (transport.IsValid(_targetCar.Get()) && IsCarReady(*_targetCar))
            ApplySeatedRules(*_targetCar);
        else
            ApplyWaitingRules();
    }
}

// A follower near the car first becomes a waiter and, if the car has stopped, starts running in
// the same call. With the default limits, a car 6 m away rolling at 1 m/s keeps the person waiting
// until it slows to 0.05 m/s.
void PassengerBehaviour::ApplySeatedRules(Car& car) {
    if (_stateMachine.IsInState(_runToTransportState.get())) return UpdateRunToTransport(car);
    // A follower would run on into the car's side and push it, so that it never counted as stopped.
    if (_stateMachine.IsInState(_followState.get()) && IsNear(car)) _stateMachine.SetState(_waitForTransportState.get());
    if (!_stateMachine.IsInState(_waitForTransportState.get()) || !IsNearAndStopped(car)) return;
    // A timer left from an earlier wait would otherwise fire during the run and turn the person
    // back.
    _giveUpTimer.Stop();
    _stateMachine.SetState(_runToTransportState.get());
}

void PassengerBehaviour::ApplyWaitingRules() {
    // The gap between the two limits prevents flickering at the edge. With a maximum of 7 m,
    // following stops beyond 7 m and resumes only below 5.6 m.
    constexpr float resumeShare = 0.8f; // of MaxFollowDistance
    if (_stateMachine.IsInState(_runToTransportState.get())) return WaitForTransport();
    if (_stateMachine.IsInState(_returnToPosition.get()) && _returnToPosition->IsFinished())
        _stateMachine.SetState(_waitForTransportState.get());
    if (!_followState) return;

    float playerDistance = Distance(Services::Get<Player>().Position(), _initialPosition);
    if (_stateMachine.IsInState(_waitForTransportState.get())) {
        if (playerDistance < resumeShare * _config.MaxFollowDistance && !IsPlayerInWrongCar()) _stateMachine.SetState(_followState.get());
    } else if (_stateMachine.IsInState(_followState.get())) {
        if (IsPlayerInWrongCar() || playerDistance > _config.MaxFollowDistance) WaitForTransport();
    }
}

bool PassengerBehaviour::IsPlayerInWrongCar() const {
    const Car* car = Services::Get<CharacterTransportService>().TryGetPlayerCar();
    // A player on foot, or a person without a target car, gives false, so neither case interrupts
    // following.
    return _targetCar && car && car != _targetCar.Get();
}

bool PassengerBehaviour::IsNear(const Car& car) const {
    return Distance(_character->Position(), car.GetPosition()) < _config.ActivationRange;
}

bool PassengerBehaviour::IsNearAndStopped(const Car& car) const { return IsNear(car) && car.Velocity().Length() <= _config.MinSpeed; }

void PassengerBehaviour::WaitForTransport() {
    _stateMachine.SetState(_waitForTransportState.get());
    // Only waits entered here are limited in time; the first wait of Run sets its state directly
    // and can last indefinitely. A running timer is kept, so repeated calls do not prolong the
    // wait.
    if (!_followState && !_giveUpTimer.IsRunning()) _giveUpTimer = _character->StartRoutine(GiveUpRoutine());
}

Routine PassengerBehaviour::GiveUpRoutine() {
    co_await Seconds(_config.WaitCarStopTime);
    _stateMachine.SetState(_returnToPosition.get());
}

void PassengerBehaviour::EnterTransport(Car& car) {
    _stateMachine.Stop();
    _characterTransportService->Enter(car, *_character, false, IsPassengerPlace, PassengerEnterPoint(car), false);
}

// The two kinds

bool TaxiPassengerBehaviour::IsCarReady(const Car& car) const { return IsPlayerInsideCar(&car); }

void TaxiPassengerBehaviour::UpdateRunToTransport(Car& car) {
    // Arrival is tested first, so once the car has been stopped at the door, a slight roll above
    // MinSpeed no longer cancels the boarding.
    if (_runToTransportState->IsFinished())
        EnterTransport(car);
    else if (!IsNearAndStopped(car))
        WaitForTransport();
}

void RescueMemberBehaviour::UpdateRunToTransport(Car& car) {
    // The path leads to where the door was up to 0.2 s ago, and a car at 10 m/s moves 2 m in that
    // time, so the straight distance to the door is checked too. A car that pulls away is chased,
    // with no return to waiting.
    bool isAtDoor = Distance(PassengerEnterPoint(car).Position(), _character->Position()) < _config.FollowConfig.OptimalAttackDistance;
    if (isAtDoor && _runToTransportState->IsFinished()) EnterTransport(car);
}

} // namespace Vantor
