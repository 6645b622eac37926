/*
 * Takes a citizen from its seat or its place on the street through whatever disturbs it. Run asks
 * the transport service for a seat: an occupant waits for car events, and a driver also gets a
 * controller for the car. A citizen on foot starts at rest, and a routine then checks each frame
 * whether to end a panic or dodge a car. Leaving the car drops the car side and starts the street
 * side in panic. Stop ends both sides, whichever is active.
 */
#include "city_life/citizens/CitizenNpcBehaviour.h"

#include "city_life/driving/CityCarControlBehaviour.h"
#include "transport/service/TransportContext.h"
#include "transport/service/TransportService.h"
#include "units/character/CharacterAnimator.h"
#include "units/character/Player.h"
#include "units/skin/CharacterFace.h"

namespace Vantor {

// The standing state takes the character's pose as it is made, so the character must already be at
// its place here. Without a spawn point there is no walking state, which Run accepts for a seated
// citizen but not for one on foot.
void CitizenNpcBehaviour::Init() {
    Character& character = *_character;
    if (_spawnPointTransform) _spawnPlace = _spawnPointTransform->Position();
    if (_spawnPointTransform) _walkNpcState = Make<PointsWalkNpcState>(character, _config.PointsWalkConfig, _spawnPointTransform.Get());
    _standNpcState = Make<StandNpcState>(character, _config.StandUpConfigConfig);
    _jumpAwayState = Make<JumpAwayState>(character, _config.JumpAwayConfig);
    _panicState = Make<PanicNpcState>(character, _config.PanicConfig);
}

void CitizenNpcBehaviour::Run() {
    _isRunning = true;
    if (std::optional<CharacterTransportInfo> seat = _characterTransportService->TryGetTransportInfo(*_character)) {
        RunCarBehaviour();
        if (!seat->IsPassengerPlace) RunDriverBehaviour(*seat->Car);
    } else {
        if (!_walkNpcState) throw InvalidOperation("A citizen without a spawn point must sit in a car");
        RunStreetBehaviour(RestingState(), true);
    }
}

// Ends everything, wherever the citizen is: one that is being thrown out has no seat, but is still subscribed to the car events.
void CitizenNpcBehaviour::Stop() {
    // Cleared first, so that damage arriving from now on starts no new panic.
    _isRunning = false;
    StopCarBehaviour();
    StopDriverBehaviour();
    _changeStreetStateRoutine.Stop();
    _streetStateMachine.Stop();
}

// On foot

INpcState* CitizenNpcBehaviour::RestingState() const {
    if (_walkNpcState && _walkNpcState->CanWalk()) return _walkNpcState.get();
    return _standNpcState.get();
}

void CitizenNpcBehaviour::RunStreetBehaviour(INpcState* startState, bool canStopPanic) {
    _streetStateMachine.SetState(startState);
    _changeStreetStateRoutine = _character->StartRoutine(ChangeStreetStateRoutine(canStopPanic));
}

// With canStopPanic false, as after leaving a car, a panic is not ended when its time is up.
// Otherwise it ends then, or when the threat no longer exists. A jump can interrupt a panic as
// well as a walk, and it ends in rest, not in the state it broke off.
Routine CitizenNpcBehaviour::ChangeStreetStateRoutine(bool canStopPanic) {
    PointsWalkNpcState::WalkState lastWalkState;
    for (;; co_await NextFrame()) {
        if (canStopPanic && IsPanicking() && (_panicState->IsFinished() || !_panicState->IsFleeing())) Rest();
        if (Car* car = _mayJumpAway && !IsJumpingAway() ? _jumpAwayState->TryGetActivationCar() : nullptr) {
            _jumpAwayState->SetTargetCar(*car);
            // Kept before the switch and handed back after the jump, so that the walk resumes at
            // its point and in its direction.
            if (_walkNpcState) lastWalkState = _walkNpcState->GetState();
            _streetStateMachine.SetState(_jumpAwayState.get());
        }
        if (IsJumpingAway() && _jumpAwayState->IsFinished()) {
            Rest();
            if (IsWalking()) _walkNpcState->SetState(lastWalkState);
        }
    }
}

// A bench may have been knocked over meanwhile, and its point with it: who sat there stands from now on.
void CitizenNpcBehaviour::Rest() {
    constexpr float shifted = 0.3f; // m
    if (_spawnPointTransform && Distance(_spawnPointTransform->Position(), _spawnPlace) > shifted)
        _character->Animator().ClearIdleAnimationOverride();
    _streetStateMachine.SetState(RestingState());
}

void CitizenNpcBehaviour::OnHealthChanged(const HealthChangedContext& change) {
    if (_isRunning && !IsPanicking()) StartPanic(change.Source);
}

void CitizenNpcBehaviour::StartPanic(Ref<IUnitView> threatUnit) {
    // The threat comes before the state, whose routine looks at it once to choose the delay and
    // the length of the flight.
    _panicState->SetThreat(threatUnit);
    _streetStateMachine.SetState(_panicState.get());
    if (auto* face = _character->Get<CharacterFace>()) face->Show(Mood::Afraid, _config.PanicConfig.PanicTimeAttacked);
}

// In a car

void CitizenNpcBehaviour::RunCarBehaviour() {
    _characterTransportService->CarEntering.Subscribe(*this, &CitizenNpcBehaviour::OnCarEntering);
    _characterTransportService->CarExited.Subscribe(*this, &CitizenNpcBehaviour::OnCarExited);
}

void CitizenNpcBehaviour::StopCarBehaviour() {
    _characterTransportService->CarEntering.Unsubscribe(*this);
    _characterTransportService->CarExited.Unsubscribe(*this);
}

// The occupant at the player's door is thrown out; the one on the other side gets out unaided.
void CitizenNpcBehaviour::OnCarEntering(const TransportEnterEventArgs& args) {
    if (!dynamic_cast<Player*>(&args.Character) || !_characterTransportService->HasTransport(*_character, args.Car)) return;
    // For a driver, entry on the driver's side compares true with true, so nothing happens here;
    // entry on the other side compares true with false, and the driver gets out.
    if (_characterTransportService->HasDriver(args.Car, *_character) != args.IsEnteringDriverSide)
        _characterTransportService->Exit(*_character);
}

void CitizenNpcBehaviour::OnCarExited(const TransportExitEventArgs& args) {
    if (&args.Character != _character.Get()) return;
    StopCarBehaviour();
    StopDriverBehaviour();
    _panicState->SetThreat(Services::TryGet<Player>());
    RunStreetBehaviour(_panicState.get(), false);
}

void CitizenNpcBehaviour::RunDriverBehaviour(Car& car) {
    _characterTransportService->CarExiting.Subscribe(*this, [this](const TransportExitEventArgs& args) {
        if (&args.Character == _character.Get() && !args.IsPassengerPlace) StopDriverBehaviour();
    });
    CarObstacleCaster caster(_config.CarObstacleCasterConfig, car);
    _drivenCar = car;
    _carController = Make<CarFsmController>(
        _config.CarFsmControllerConfig, std::make_unique<CityCarControlBehaviour>(_config.CarControlConfig, car, caster));
    Services::Get<TransportService>().SetControls(car, *_carController, true);
}

void CitizenNpcBehaviour::StopDriverBehaviour() {
    // The controller exists only while the citizen drives, so a repeated call, as from CarExiting
    // and then CarExited, ends here.
    if (!_carController) return;
    _characterTransportService->CarExiting.Unsubscribe(*this);
    auto& transport = Services::Get<TransportService>();
    if (Car* car = _drivenCar.Get(); transport.IsValid(car)) {
        // Other controls may have taken over the car by now, and those must stay.
        if (transport.GetContext(*car).Controller->CurrentControls() == _carController.get()) transport.RemoveControls(*car);
        transport.SetProhibited(*car, false); // or the cars behind would wait with it for ever
    }
    _carController.reset();
}

} // namespace Vantor
