#include "player/vehicles/PlayerCarEnterer.h"

#include "bandits/battle_areas/BattleAreaService.h"
#include "hud/controls/UIJoystick.h"
#include "hud/transport/TransportButtons.h"
#include "navigation/guidance/NavigationLayerSwitcher.h"
#include "platform/time/Clock.h"
#include "player/combat/PlayerCombatController.h"
#include "player/hub/Player.h"
#include "player/hub/PlayerService.h"
#include "player/input/RawInput.h"
#include "player/movement/AutoRunState.h"
#include "transport/seats/CharacterInTransport.h"
#include "transport/seats/CharacterTransportService.h"
#include "transport/service/TransportService.h"
#include "ui/root/UISystem.h"
#include "units/model/CharacterUnitService.h"
#include "vehicles/body/Car.h"
#include "vehicles/body/CarDoors.h"
#include "vehicles/body/CarOutline.h"
#include "vehicles/body/Motorbike.h"
#include "vehicles/drive/CarPlayerController.h"
#include "world/culling/UpdatesCullingService.h"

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

// The player is led to something that can't be done at the wheel, such as a workbench, and has parked there. The player's own car can't be
// called from another one either.
bool PlayerCarEnterer::IsWantedOnFoot() {
    constexpr float standing = 1, patience = 1.5f, reach = 9; // m/s, s, m
    if (UISystem::Get<UITransportSpawnButton>().ShowingTutorial()) return true;
    const Car& car = *_component.CurrentCar;
    _standingTime = car.Velocity().Length() < standing ? _standingTime + Clock::Delta() : 0;
    const NavigationLayer* layer = Services::Get<NavigationLayerSwitcher>().LeadingLayer();
    return _standingTime > patience && layer && Services::Get<NavigationService>().HasPointerForWalkers(*layer, car.GetPosition(), reach);
}

// A quest's car may appear where the player stands, or the player where a car stands. While a scene holds the controls, the player can't run
// out of it.
void PlayerCarEnterer::StepOutOfSolidCar() {
    constexpr float notice = 0.2f; // s
    Car* car = _characterTransportService->IsOnFoot(_player) ? FindCarAround(_player.Position()) : nullptr;
    _swallowedTime = car ? _swallowedTime + Clock::Delta() : 0;
    if (_swallowedTime < notice) return;
    _swallowedTime = 0;
    _player.GetObject().Get<CharacterInTransport>().StepClearOf(*car);
}

void PlayerCarEnterer::Update() {
    StepOutOfSolidCar();
    if (_run.Car && IsRunLost()) DropEntry();

    if (MustBeOnFoot()) {
        Car* car = _characterTransportService->TryGetTransport(_player);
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
        _button.ChangeCircle(IsWantedOnFoot());
    }
}

// The car that DRIVE means stays the same while the player stands and reads, unless it leaves: only one that a quest has marked, or the
// player's own, takes its place. If the offer changes right before a tap, the tap still means the car before, unless the new one is marked
// or the player's own: the player has waited for that.
std::optional<PlayTransportEnterContext> PlayerCarEnterer::FindOffer() {
    constexpr float step = 0.7f, reaction = 0.35f; // m, s
    constexpr float passingDistance = 25; // m to walk: a car that drives by stays on offer for as long as a person needs to see and tap it
    constexpr float passingSpeed = 1; // m/s; one that waits farther off, as at a red light, is no longer meant
    constexpr float outOfPicture = 1.5f; // s: nobody means a car that has long driven out of the picture
    auto mayBeMeant = [&](const Ref<Car>& car) {
        return car && _transportService->IsValid(*car) && _enterTransportLookup.MayBeTaken(*car);
    };
    bool isPressed = _button.IsPressed(), isTapped = isPressed && !_wasPressed;
    _wasPressed = isPressed;
    bool isAwaited = _target.Car && _enterTransportLookup.IsWanted(*_target.Car);
    bool isLate = isTapped && !isAwaited && Clock::Time() - _changedAt < reaction && mayBeMeant(_previousCar);
    if (isPressed && !isLate && _target.Car && _transportService->IsValid(*_target.Car)) return _target;

    std::optional<PlayTransportEnterContext> found = _enterTransportLookup.GetNearestCarInCone();
    if (found && found->TravelDistance >= PlayerEnterTransportLookup::EnterDistance) found.reset();
    bool isStanding = Distance(_player.Position(), _choseAt) < step;
    if (!isStanding) _choseAt = _player.Position();
    Ref<Car> car = isLate ? _previousCar : _target.Car;
    if (!_button.IsActiveSelf() || !mayBeMeant(car)) return found;
    bool hasDriver = _characterTransportService->HasDriver(*car);
    if (Services::Get<UpdatesCullingService>().IsVisibleToCameraByAngle(car->GetPosition())) _seenAt = Clock::Time();
    bool isSeen = hasDriver ? Clock::Time() < _seenAt + outOfPicture : _enterTransportLookup.IsInView(*car);
    bool isReplaced = found && found->Car != car && (!isStanding || _enterTransportLookup.IsWanted(*found->Car));
    if (!isLate && (!isSeen || isReplaced)) return found;
    auto kept = _enterTransportLookup.GetCurrentCarAndPoint(*car, false);
    bool isPassing = hasDriver && car->Velocity().Length() > passingSpeed;
    return kept && kept->TravelDistance < (isPassing ? passingDistance : PlayerEnterTransportLookup::EnterDistance) ? kept : found;
}

void PlayerCarEnterer::UpdateOnFoot() {
    _standingTime = 0;
    bool canMove = _playerService->Movement().IsEnabled(); // not while dead or held by a scripted look
    std::optional<PlayTransportEnterContext> offer = _run.Car ? _run : canMove ? FindOffer() : std::nullopt;
    SetTarget(offer.value_or(PlayTransportEnterContext()));

    const Ref<Car>& car = _target.Car;
    // Another task may mark a car for delivery meanwhile, and its arrow must not lead to a car that stays shut.
    bool isAvailable = car && (_availableCars.empty() || Contains(_availableCars, car) || _transportService->IsDelivery(*car));
    bool isOffered = isAvailable && !(_blocked && _characterTransportService->HasDriver(*car)) &&
                     !_playerService->IsInMovementState<AutoRunToCarState>();
    isOffered ? _button.ActivateEnter() : _button.Deactivate();
    // The outline says which car the button means, so there is none without the button.
    if (car) car->Outline().SetEnabledDefault(isOffered || _run.Car == car);
}

void PlayerCarEnterer::SetTarget(const PlayTransportEnterContext& target) {
    if (_target.Car != target.Car) {
        if (_target.Car) _target.Car->Outline().SetEnabledDefault(false);
        _previousCar = _target.Car;
        _changedAt = Clock::Time();
    }
    _target = target;
}

// From the press to the door

// Other cars may stand at its doors or shut the player in, who gets in all the same: often that is why a car was called.
void PlayerCarEnterer::ForceEnterCar(Car& car) {
    const PlayTransportEnterContext driverDoor{.Car = car, .EnterPoint = car.Doors().GetDoor(false).EnterPoint, .IsDriverDoor = true};
    SetTarget(_enterTransportLookup.GetCurrentCarAndPoint(car, false).value_or(driverDoor));
    RunToCar(_target, true);
}

// The car and the door are those of the press, whatever the lookup chooses on the way.
void PlayerCarEnterer::RunToCar(PlayTransportEnterContext door, bool isForced) {
    constexpr float nearEnterDistance = 0.7f, maxFollowDistance = 15, calledCarReach = 8; // m
    constexpr float brakingWay = 25; // m: one that drives by still rolls on while it brakes
    if (!door.Car || _component.CurrentCar || HasDied(_player)) return;
    _run = door;
    ++_runNumber;
    // Its driver waits for a player who comes running, or nobody would ever reach a moving car.
    _heldCar = _characterTransportService->HasDriver(*door.Car) ? _transportService->HoldCar(*door.Car) : Undo();
    AutoRunContext run{.RunTarget = door.EnterPoint,
        .TargetPosition = {},
        .NearEnterDistance = nearEnterDistance,
        .MaxEnterDistance = maxFollowDistance + (_characterTransportService->HasDriver(*door.Car) ? brakingWay : 0),
        .OnSuccess = WhileThisRun(&PlayerCarEnterer::OnArrived),
        .OnFailure = WhileThisRun(&PlayerCarEnterer::DropEntry)};
    if (isForced) run.HeldUpReach = calledCarReach;
    _playerService->ToAutoRunToCar(run);
}

// The car was removed or blew up, or something else took over the player's movement.
bool PlayerCarEnterer::IsRunLost() const {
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
    _transportService->ForceStop(*_run.Car, WhileThisRun(&PlayerCarEnterer::OnCarStopped), WhileThisRun(&PlayerCarEnterer::DropEntry));
}

void PlayerCarEnterer::OnCarStopped() {
    constexpr float theftTime = 3; // s
    Car& car = *_run.Car;
    if (!_transportService->IsDelivery(car) || _transportService->IsTheftCompleted(car)) return EnterCar();
    _player.PhysicsBody()->SetVelocity({});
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
    _run = {};
    _heldCar.Now();
    if (!HasDied(_player)) _player.PhysicsBody()->SetKinematic(false); // a ragdoll carries the body
    if (_playerService->IsInMovementState<AutoRunToCarState>()) _playerService->FromEnterToRun();
}

void PlayerCarEnterer::EnterCar() {
    PlayTransportEnterContext door = std::exchange(_run, {});
    Car& car = *door.Car;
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
    return &character == &_player && _component.CurrentCar.Get() == &car;
}

void PlayerCarEnterer::OnCarEntered(const TransportEnterEventArgs& args) {
    if (!IsOwn(args.Car, args.Character)) return;
    _heldCar.Now();
    SetTarget({});
    _transportService->SetControls(args.Car, _carPlayerController, dynamic_cast<Motorbike*>(&args.Car) != nullptr);
    SetJoystickBig(true);
}

void PlayerCarEnterer::OnCarEnteringCanceled(const TransportEnterEventArgs& args) {
    if (!IsOwn(args.Car, args.Character)) return;
    _heldCar.Now();
    _component.Cancelled = true;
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
    isBig = isBig && (_carPlayerController.SoftControls || _carPlayerController.FlatControls);
    if (std::exchange(Services::Get<RawInput>().Big, isBig) == isBig) return;
    auto& joystick = UISystem::Get<UIJoystick>();
    isBig ? joystick.RefreshJoystickAsBig() : joystick.RefreshJoystickAsSmall();
}

} // namespace Vantor
