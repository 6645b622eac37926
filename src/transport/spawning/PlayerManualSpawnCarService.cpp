/*
 * Runs the button that calls the player's car and keeps track of the one car it stands for. A
 * press goes through SpawnCarOnClick to SpawnCarRoutine, which looks for a free spot, and on to
 * RespawnCar, which moves the spawn point there and has the spawn system make the car. The car in
 * _car comes either from that system or, with _hasUniqueCar set, from another owner, and
 * SmartDestroyCar picks the way to remove it by that flag. OnUpdate shows and hides the button as
 * the player's situation changes.
 */
#include "transport/spawning/PlayerManualSpawnCarService.h"

#include "activities/street_robbery/StreetRobberyService.h"
#include "app/cinematics/TimelineCinematicService.h"
#include "construction/home/HomeService.h"
#include "core/utility/GameplayUtility.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "hud/transport/TransportButtons.h"
#include "inventory/InventoryService.h"
#include "platform/scene/Scenes.h"
#include "player/combat/PlayerCombatController.h"
#include "player/hub/PlayerService.h"
#include "player/movement/AutoRunState.h"
#include "player/movement/RunState.h"
#include "player/movement/SwimState.h"
#include "player/vehicles/PlayerCarEnterer.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
#include "transport/seats/CharacterTransportService.h"
#include "transport/spawning/DynamicTransportSpawnPoint.h"
#include "transport/spawning/SpawnPositionRayCastSeeker.h"
#include "transport/spawning/TransportSpawnSystem.h"
#include "ui/root/UISystem.h"
#include "units/character/Player.h"
#include "vehicles/body/Car.h"

namespace Vantor {

static UITransportSpawnButton& SpawnButton() { return UISystem::Get<UITransportSpawnButton>(); }

// Also not while the player is dead, held by a scripted look or in a car: all of those switch the movement off.
static bool IfPlayerInWrongMoveState() {
    auto& player = Services::Get<PlayerService>();
    return !player.Movement().IsEnabled() || player.IsInMovementState<SwimState, AutoRunToCarState, IClimbState, CarryState>();
}

// Points on inactive objects count too, and of several the first one found is used.
static DynamicTransportSpawnPoint* FindPlacedSpawnPoint() {
    std::vector<DynamicTransportSpawnPoint*> points;
    Scenes::FindAll(points, Inactive::Include);
    return points.empty() ? nullptr : points.front();
}

PlayerManualSpawnCarService::PlayerManualSpawnCarService() = default;
PlayerManualSpawnCarService::~PlayerManualSpawnCarService() = default;

// Islands and dungeons have no spawn point, so the button would do nothing there.
void PlayerManualSpawnCarService::OnStart() {
    _transportSpawnSystem = Make<TransportSpawnSystem>(TransportSpawnRules{.MaxDistanceToCar = 16});
    _transportSpawnSystem->CarLeaving.Subscribe(*this, [this](Vantor::Car& car, ITransportSpawnPoint*) {
        if (_car.Get() == &car) _car = nullptr; // the pool will reuse its object
    });
    // Until the tutorial step is done the service stays off, and Activate has to be called from
    // outside.
    if (Services::Get<QuestLineStateService>().AreAllDone<TutorialSpawnCarConfig>() && FindPlacedSpawnPoint()) Activate();
}

// The button

void PlayerManualSpawnCarService::Activate() {
    // Remembered even while a deactivation is held: the callback of _deactivations reads this flag
    // and switches the button on when the holds are gone.
    _isActivated = true;
    SetEnabled(!_deactivations.Any());
}

void PlayerManualSpawnCarService::SetEnabled(bool isEnabled) {
    _enabled = _isButtonVisible = isEnabled;
    SpawnButton().SetActive(isEnabled);
    // Enabling can happen twice in a row, and a second subscription would start two spawn routines
    // for one press.
    SpawnButton().PressedSpawn.Unsubscribe(*this);
    if (!isEnabled) return;
    SpawnButton().PressedSpawn.Subscribe(*this, &PlayerManualSpawnCarService::SpawnCarOnClick);
    // OnUpdate may have left the HUD element hidden before the service was switched off, while
    // _isButtonVisible now says it is shown.
    Services::Get<HudVisibilitySwitcher>().SetVisible(HudElementType::TransportSpawnButton, true, true);
}

bool PlayerManualSpawnCarService::CanBeCalled() const {
    auto& player = Services::Get<PlayerService>();
    // This check comes first because the later ones read the player's state.
    if (!player.HasPlayer() || !Services::Get<CharacterTransportService>().IsOnFoot(player.Player())) return false;
    if (player.IsInsideBuilding() || Services::Get<HomeService>().IsPlayerAtHome()) return false;
    if (player.CombatController().InsideBattleArea || IfPlayerInWrongMoveState()) return false;
    if (Services::Get<InventoryService>().IsInventoryShown()) return false;
    if (Services::Get<StreetRobberyService>().IsHackingRunning()) return false;
    return !Services::Get<TimelineCinematicService>().IsPlayingCinematic();
}

// While the HUD is hidden the button doesn't come back: it would fade in alone.
void PlayerManualSpawnCarService::OnUpdate() {
    auto& hud = Services::Get<HudVisibilitySwitcher>();
    // The button also makes room for the one that enters a nearby car.
    bool isVisible = CanBeCalled() && !UISystem::Get<UITransportEnterButton>().IsActive();
    if (!_enabled || isVisible == _isButtonVisible) return;
    // Hiding is not held back by this. _isButtonVisible stays false here, so the next update tries
    // again.
    if (!_isButtonVisible && hud.IsTemporarilyInvisible()) return;
    _isButtonVisible = !_isButtonVisible;
    hud.SetVisible(HudElementType::TransportSpawnButton, _isButtonVisible, true);
}

Routine PlayerManualSpawnCarService::TutorialRoutine() {
    // A listener of its own, because SetEnabled drops the subscriptions made under this service
    // and would end the wait for a press.
    Own<Owner> listener = Make<Owner>();
    bool isPressed = false;
    SpawnButton().PressedSpawn.Subscribe(*listener, [&isPressed] { isPressed = true; });
    SpawnButton().SetTutorial(true);
    Undo hides([button = Ref(SpawnButton())] {
        if (button) button->SetTutorial(false);
    });
    co_await Until([&isPressed] { return isPressed; });
}

// The car

void PlayerManualSpawnCarService::OnLateUpdate() {
    if (_enabled) _transportSpawnSystem->Update();
}

void PlayerManualSpawnCarService::DestroyTransportInCircle(Vector3 center, float radius) {
    // A bike handed over by SetAsBike counts as well. The distance is taken to the car's position,
    // and a car exactly on the radius is removed.
    if (_car && Distance(_car->GetPosition(), center) <= radius) SmartDestroyCar();
}

// Looks the point up on first use and registers it with the spawn system once. When the reference
// has become empty, the next call searches again. It gives null in a scene without a point, so
// callers have to check.
DynamicTransportSpawnPoint* PlayerManualSpawnCarService::FindSpawnPoint() {
    if (_currentSpawnPoint) return _currentSpawnPoint.Get();
    _currentSpawnPoint = FindPlacedSpawnPoint();
    if (_currentSpawnPoint) _transportSpawnSystem->AddPoint(*_currentSpawnPoint, false, true);
    return _currentSpawnPoint.Get();
}

void PlayerManualSpawnCarService::SpawnCarOnClick() {
    // The button is hidden only at the next update, so a press can still arrive just after a
    // cinematic has begun.
    if (Services::Get<TimelineCinematicService>().IsPlayingCinematic()) return;
    StartRoutine(SpawnCarRoutine());
}

Routine PlayerManualSpawnCarService::SpawnCarRoutine() {
    // A box 1.9 m wide, 2 m high and 3.6 m long.
    constexpr Vector3 halfSize{0.95f, 1, 1.8f};
    if (!FindSpawnPoint()) co_return;
    auto& player = Services::Get<PlayerService>();
    const Object& root = player.Player().GetObject();
    // Only the level part of the player's direction is used, so that the car stands upright.
    Quaternion heading = LookRotation(Flat(root.Forward()));
    std::optional<Vector3> spot = co_await SeekBoxPosition({root.Position(), heading, SpawnPossiblePositions, AvoidedByCar}, halfSize);
    // The search can take many frames, in which the player may have started to swim, climb or
    // carry something.
    if (!spot || IfPlayerInWrongMoveState()) co_return;
    RespawnCar({ProjectToGround(*spot), heading});
    co_await Seconds(0.1f);
    // The car may have been removed during the wait.
    if (_car) player.CarEnterer().ForceEnterCar(*_car);
}

void PlayerManualSpawnCarService::SpawnCarAtInitialPosition() {
    // This is the pose the point has now. RespawnCar moves the point, so after a call by the
    // button it is the place of that call.
    if (auto* point = FindSpawnPoint()) RespawnCar(point->GetObject().GetPose());
}

// Callers run FindSpawnPoint first, as the point is used here without a check. The old car has to
// go before the new one is made: ForceDestroy is given the point and not a car, so afterwards it
// would hit the new one.
void PlayerManualSpawnCarService::RespawnCar(const Pose& pose) {
    _currentSpawnPoint->GetObject().SetPose(pose);
    SmartDestroyCar();
    _car = _transportSpawnSystem->Instantiate(*_currentSpawnPoint);
    _car->EnableBase();
    _car->GetObject().SetName("My Car");
}

void PlayerManualSpawnCarService::SmartDestroyCar() {
    // _car is emptied before anything is destroyed, so that the CarLeaving handler and listeners
    // of the event no longer find the old car here.
    Ref<Vantor::Car> car = std::exchange(_car, nullptr);
    if (!car) return;
    // A handed-over bike doesn't belong to the spawn system, so its owner is asked to remove it.
    // The flag is cleared along with it, since the next car comes from the spawn point.
    if (std::exchange(_hasUniqueCar, false))
        DestroyCarKOSTYLed.Raise(*car);
    else if (auto* point = FindSpawnPoint())
        _transportSpawnSystem->ForceDestroy(*point);
}

// The motorbike

void PlayerManualSpawnCarService::SetBikeTimer(float timeLeftSeconds) { SpawnButton().SetBikeTimer(timeLeftSeconds); }

void PlayerManualSpawnCarService::SetBikeBlinking() { SpawnButton().StartBlinking(); }

void PlayerManualSpawnCarService::SetAsBike(Vantor::Car& newCar) {
    SpawnButton().SetAsBike();
    // Runs before the flag is set, or a car made by the spawn system would be sent to the bike's
    // owner instead.
    SmartDestroyCar();
    _hasUniqueCar = true;
    _car = newCar;
    // The handed-over bike is only the first one: a later press makes the next from the
    // alternative config.
    if (auto* point = FindSpawnPoint()) point->SetAlternativeConfig();
}

void PlayerManualSpawnCarService::SetAsCar() {
    SpawnButton().DisableBlinking();
    SpawnButton().SetAsCar();
    // The button has already changed back, but a bike that the player is driving must not vanish
    // under them.
    if (_car && Services::Get<CharacterTransportService>().HasDriver(*_car, Services::Get<PlayerService>().Player())) {
        StartRoutine(SoftTransportChange());
        return;
    }
    SmartDestroyCar();
    if (auto* point = FindSpawnPoint()) point->SetMainConfig();
}

// The bike's time ran out during a ride: it stays until the player has got off.
Routine PlayerManualSpawnCarService::SoftTransportChange() {
    auto& player = Services::Get<PlayerService>();
    // Kept apart from _car, which a press of the button can replace during the waits below.
    Ref<Vantor::Car> bike = _car;
    co_await Until([] { return !IsPlayerInCar(); });
    // For the second that the bike still stands there, the player next to it must not be put back
    // on it.
    player.CarEnterer().AddIgnoredCar(*bike);
    // Switched before the wait, so that a press during that second already brings the car.
    if (auto* point = FindSpawnPoint()) point->SetMainConfig();
    co_await Seconds(1);
    if (_car == bike) SmartDestroyCar(); // not a car called meanwhile
    co_await NextFrame();
    player.CarEnterer().RemoveIgnoredCar(*bike); // it is back in the pool, and the next bike is the same object
}

} // namespace Vantor
