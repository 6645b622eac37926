/*
 * Takes the player from standing near a car to driving it, and back. On foot, Update picks the
 * target; a press copies it into _run, and callbacks then lead through OnArrived, OnCarStopped
 * and, for a delivery car not yet broken into, OnBrokenIn to EnterCar. EnterCar hands the car over
 * from _run to CurrentCar, and from there the events of the seat service carry the entry and the
 * exit. DropEntry ends a run that fails earlier, BackOnFoot ends an entry or a ride. Init must
 * come first, as it connects the button and those events.
 */
#include "player/vehicles/PlayerCarEnterer.h"

#include "bandits/battle_areas/BattleAreaService.h"
#include "hud/controls/UIJoystick.h"
#include "hud/input/RawInput.h"
#include "hud/transport/TransportButtons.h"
#include "player/combat/PlayerCombatController.h"
#include "player/hub/PlayerService.h"
#include "player/movement/AutoRunState.h"
#include "player/vehicles/BlockedDoorValidator.h"
#include "transport/seats/CharacterInTransport.h"
#include "transport/seats/CharacterTransportService.h"
#include "transport/service/TransportService.h"
#include "ui/root/UISystem.h"
#include "units/character/Player.h"
#include "units/model/CharacterUnitService.h"
#include "vehicles/body/Car.h"
#include "vehicles/body/CarDoors.h"
#include "vehicles/body/CarOutline.h"
#include "vehicles/body/Motorbike.h"
#include "vehicles/drive/CarPlayerController.h"

namespace Vantor {

static bool HasDied(const Player& player) { return Services::Get<CharacterUnitService>().IsDead(player); }

PlayerCarEnterer::PlayerCarEnterer(Player& player, CarPlayerController& carPlayerController, PlayerCombatController& combatController,
    PlayerCarEntererComponent& component)
    : _player(player),
      _carPlayerController(carPlayerController),
      _combatController(combatController),
      _component(component),
      _button(UISystem::Get<UITransportEnterButton>()),
      _enterTransportLookup(player) {}

void PlayerCarEnterer::Init() {
    _button.PressedEnter.Subscribe(*this, &PlayerCarEnterer::OnEnterPress);
    _button.PressedExit.Subscribe(*this, &PlayerCarEnterer::OnExitPress);

    CharacterTransportService& seats = *_characterTransportService;
    seats.CarEntering.Subscribe(*this, [this](const TransportEnterEventArgs& args) {
        // Keeps the undo of the disabling, which BackOnFoot runs after an exit or a cancelled
        // entry.
        if (IsOwn(args.Car, args.Character)) _seatedPlayer = _playerService->Disable();
    });
    seats.CarEntered.Subscribe(*this, &PlayerCarEnterer::OnCarEntered);
    seats.CarEnteringCanceled.Subscribe(*this, &PlayerCarEnterer::OnCarEnteringCanceled);
    seats.CarExiting.Subscribe(*this, &PlayerCarEnterer::OnCarExiting);
    seats.CarExited.Subscribe(*this, [this](const TransportExitEventArgs& args) {
        if (IsOwn(args.Car, args.Character)) BackOnFoot();
    });
    seats.EngineStarted.Subscribe(*this, [this](Car& car, Character& character) {
        if (&character == &_player) _transportService->StartEngine(car);
    });
}

void PlayerCarEnterer::Disable() { _button.Deactivate(); }

void PlayerCarEnterer::AddAvailableToInteractCar(Car& car) {
    if (!Contains(_availableCars, Ref(car))) _availableCars.emplace_back(car);
}

// Every frame

bool PlayerCarEnterer::MustBeOnFoot() const {
    return _combatController.InCombat || Services::Get<BattleAreaService>().IsPlayerEnteredActiveArea() ||
           _playerService->IsInsideBuilding() || EnteringForbidden.Any();
}

// A quest's car may appear where the player stands, or the player where a car stands. While a scene holds the controls, the player can't
// run out of it.
void PlayerCarEnterer::StepOutOfSolidCar() {
    constexpr float notice = 0.2f; // s
    Car* car = _characterTransportService->IsOnFoot(_player) ? FindCarAround(_player.Position()) : nullptr;
    // One frame without a car around sets the time back to 0, so only an unbroken stay counts. At
    // 0.1 s a frame, the second frame in a row acts. With no car the method returns below, which
    // is why the car can be dereferenced at the end.
    _swallowedTime = car ? _swallowedTime + Clock::Delta() : 0;
    if (_swallowedTime < notice) return;
    _swallowedTime = 0;
    _player.GetObject().Get<CharacterInTransport>().StepClearOf(*car);
}

void PlayerCarEnterer::Update() {
    StepOutOfSolidCar();
    // Comes before the rest of the frame, because UpdateOnFoot takes the car of the run as its
    // target without looking at it again.
    if (_run.Car && IsRunLost()) DropEntry();

    if (MustBeOnFoot()) {
        Car* car = _characterTransportService->TryGetTransport(_player);
        // The exit is requested only while no transition is under way, or it would be requested
        // again in each frame of getting out.
        if (car && !_characterTransportService->IsTransitioning(_player)) {
            _transportService->ForceStop(*car, {}, {});
            OnExitPress();
        }
        SetTarget({});
        _button.Deactivate();
    } else if (!_component.CurrentCar) {
        UpdateOnFoot();
    } else if (_characterTransportService->HasTransitioningCharacter(*_component.CurrentCar) ||
               !_characterTransportService->HasTransport(_player)) {
        _button.Deactivate();
    } else if (!ExitingForbidden.Any()) {
        _button.ActivateExit();
    }
}

void PlayerCarEnterer::UpdateOnFoot() {
    constexpr float enterDistance = 7; // m to walk to the door: a car further away is only outlined
    bool canMove = _playerService->Movement().IsEnabled(); // not while dead or held by a scripted look
    // During a run the target stays the car of the press, so the outline does not jump to another
    // car that comes nearer.
    std::optional<PlayTransportEnterContext> found = _run.Car ? _run : canMove ? _enterTransportLookup.GetNearestCarInCone() : std::nullopt;
    SetTarget(found.value_or(PlayTransportEnterContext()));

    const Ref<Car>& car = _target.Car;
    // The lookup finds cars up to 9 m of walk away, so one at 8 m is outlined but gets no button.
    // A locked skill rules out only cars with a driver, and an empty list of available cars
    // restricts nothing.
    bool isOffered = car && _target.TravelDistance < enterDistance && !(_blocked && _characterTransportService->HasDriver(*car)) &&
                     !_playerService->IsInMovementState<AutoRunToCarState>() && (_availableCars.empty() || Contains(_availableCars, car));
    isOffered ? _button.ActivateEnter() : _button.Deactivate();
}

void PlayerCarEnterer::SetTarget(const PlayTransportEnterContext& target) {
    if (_target.Car != target.Car) {
        if (_target.Car) _target.Car->Outline().SetEnabledDefault(false);
        if (target.Car) target.Car->Outline().SetEnabledDefault(true);
    }
    // Stored for an unchanged car too, since its nearer door and the distance change as the player
    // walks.
    _target = target;
}

// From the press to the door

void PlayerCarEnterer::ForceEnterCar(Car& car) {
    // Without the distance cutoff, the car may stand further away than the lookup would otherwise
    // allow.
    SetTarget(_enterTransportLookup.GetCurrentCarAndPoint(car, false).value_or(PlayTransportEnterContext{.Car = car}));
    RunToCar(_target);
}

// The car and the door are those of the press, whatever the lookup chooses on the way.
void PlayerCarEnterer::RunToCar(PlayTransportEnterContext door) {
    constexpr float nearEnterDistance = 0.7f, maxFollowDistance = 15; // m
    if (!door.Car || _component.CurrentCar || HasDied(_player)) return;
    _run = door;
    // Must be raised before the callbacks below are made, because WhileThisRun captures the
    // number. If a second press turns run 4 into run 5, a late callback of run 4 no longer matches
    // and does nothing.
    ++_runNumber;
    _playerService->ToAutoRunToCar({.RunTarget = door.EnterPoint,
        .TargetPosition = {},
        .NearEnterDistance = nearEnterDistance,
        .MaxEnterDistance = maxFollowDistance,
        .OnSuccess = WhileThisRun(&PlayerCarEnterer::OnArrived),
        .OnFailure = WhileThisRun(&PlayerCarEnterer::DropEntry)});
}

// The car was removed or blew up, or something else took over the player's movement.
bool PlayerCarEnterer::IsRunLost() const {
    // Needs a car in _run. The auto-run state must last through the stopping and the break-in as
    // well, not just the walk, until EnterCar empties _run.
    return !_transportService->IsValid(*_run.Car) || !_run.Car->BaseEnabled() || HasDied(_player) ||
           !_playerService->IsInMovementState<AutoRunToCarState>();
}

Function<void()> PlayerCarEnterer::WhileThisRun(void (PlayerCarEnterer::*step)()) {
    return [self = Ref(*this), number = _runNumber, step] {
        if (!self || !self->_run.Car || self->_runNumber != number) return;
        self->IsRunLost() ? self->DropEntry() : (self.Get()->*step)();
    };
}

void PlayerCarEnterer::OnArrived() {
    _player.PhysicsBody()->SetVelocity({});
    // The car may still be moving, so the entry goes on only from the callback that reports the
    // stop.
    _transportService->ForceStop(*_run.Car, WhileThisRun(&PlayerCarEnterer::OnCarStopped), WhileThisRun(&PlayerCarEnterer::DropEntry));
}

void PlayerCarEnterer::OnCarStopped() {
    constexpr float theftTime = 3; // s
    Car& car = *_run.Car;
    // Without its driver the car would be pushed out on either side, also into a closed district.
    if (_characterTransportService->HasDriver(car) && BlockedDoorValidator::StandsInFence(car)) return DropEntry();
    // Only a delivery car that has not been broken into needs the theft first; any other car is
    // entered at once.
    if (!_transportService->IsDelivery(car) || _transportService->IsTheftCompleted(car)) return EnterCar();
    _player.PhysicsBody()->SetVelocity({});
    // Holds the body in place during the break-in. OnBrokenIn and DropEntry both release it, and a
    // new way out of the theft would have to do so too.
    _player.PhysicsBody()->SetKinematic(true);
    _characterTransportService->CarTheft(
        car, *_run.EnterPoint, _player, theftTime, WhileThisRun(&PlayerCarEnterer::OnBrokenIn), WhileThisRun(&PlayerCarEnterer::DropEntry));
}

void PlayerCarEnterer::OnBrokenIn() {
    _transportService->MarkTheftCompleted(*_run.Car);
    _player.PhysicsBody()->SetKinematic(false);
    EnterCar();
}

void PlayerCarEnterer::DropEntry() {
    // Emptied first: if leaving the auto-run below calls back into this run, WhileThisRun finds no
    // car and does not drop the entry a second time.
    _run = {};
    if (!HasDied(_player)) _player.PhysicsBody()->SetKinematic(false); // a ragdoll carries the body
    if (_playerService->IsInMovementState<AutoRunToCarState>()) _playerService->FromEnterToRun();
}

void PlayerCarEnterer::EnterCar() {
    // With _run empty, Update no longer checks the run, so the end of the auto-run state does not
    // count as a lost entry.
    PlayTransportEnterContext door = std::exchange(_run, {});
    Car& car = *door.Car;
    // Must be set before the seat service is called, because IsOwn compares the cars of its events
    // with this one.
    _component.CurrentCar = car;
    if (HealthBarView* bar = Services::Get<HealthBarService>().TryGetHealthBar(_player)) bar->ForceHide();
    if (auto* motorbike = dynamic_cast<Motorbike*>(&car))
        _characterTransportService->EnterMotorbike(*motorbike, _player);
    else
        _characterTransportService->EnterDriver(car, _player, *door.EnterPoint, door.IsDriverDoor, true);
    if (car.GetObject().Parent()) car.GetObject().SetParent(nullptr, Keep::World);
}

// In and out

bool PlayerCarEnterer::IsOwn(const Car& car, const Character& character) const {
    // The seat events also come for other characters, so both the person and the car are compared
    // by address.
    return &character == &_player && _component.CurrentCar.Get() == &car;
}

void PlayerCarEnterer::OnCarEntered(const TransportEnterEventArgs& args) {
    if (!IsOwn(args.Car, args.Character)) return;
    SetTarget({});
    // The controls are connected only once the player is seated, not while the entry can still be
    // cancelled.
    _transportService->SetControls(args.Car, _carPlayerController, dynamic_cast<Motorbike*>(&args.Car) != nullptr);
    SetJoystickBig(true);
}

void PlayerCarEnterer::OnCarEnteringCanceled(const TransportEnterEventArgs& args) {
    if (!IsOwn(args.Car, args.Character)) return;
    _component.Cancelled = true;
    // Without this, the timer of an earlier cancellation would clear the flag too soon: after
    // cancellations at 0 and 0.3 s it has to last until 0.8 s, not 0.5 s.
    _cancelledTimer.Stop();
    _cancelledTimer = StartRoutine([this]() -> Routine {
        co_await Seconds(0.5f);
        _component.Cancelled = false;
    });
    BackOnFoot();
}

void PlayerCarEnterer::OnExitPress() {
    if (_characterTransportService->HasTransport(_player)) _characterTransportService->Exit(_player);
}

void PlayerCarEnterer::OnCarExiting(const TransportExitEventArgs& args) {
    if (&args.Character != &_player || args.IsPassengerPlace) return;
    // The car may be gone by the time its driver gets out, so it is checked first. CurrentCar
    // stays set until the exit is complete.
    if (_transportService->IsValid(args.Car)) _transportService->RemoveControls(args.Car);
    SetJoystickBig(false);
}

void PlayerCarEnterer::BackOnFoot() {
    _button.Deactivate();
    _component.CurrentCar = nullptr;
    _seatedPlayer.Now();
    if (HealthBarView* bar = Services::Get<HealthBarService>().TryGetHealthBar(_player)) bar->AllowShow();
}

void PlayerCarEnterer::SetJoystickBig(bool isBig) {
    // The big joystick belongs to the soft and flat controls; with neither, entering a car leaves
    // it small.
    isBig = isBig && (_carPlayerController.SoftControls || _carPlayerController.FlatControls);
    // The exchange stores the new size and returns the old one, so the joystick is refreshed only
    // on a change.
    if (std::exchange(Services::Get<RawInput>().Big, isBig) == isBig) return;
    auto& joystick = UISystem::Get<UIJoystick>();
    isBig ? joystick.RefreshJoystickAsBig() : joystick.RefreshJoystickAsSmall();
}

} // namespace Vantor
