#include "transport/spawning/PlayerManualSpawnCarService.h"

#include "activities/street_robbery/StreetRobberyService.h"
#include "app/cinematics/TimelineCinematicService.h"
#include "construction/home/HomeService.h"
#include "core/utility/GameplayUtility.h"
#include "core/utility/LayerMasks.h"
#include "core/utility/NavMeshAreas.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "hud/transport/TransportButtons.h"
#include "inventory/InventoryService.h"
#include "platform/navigation/Navigation.h"
#include "platform/scene/Scenes.h"
#include "platform/time/Clock.h"
#include "player/combat/PlayerCombatController.h"
#include "player/hub/Player.h"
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
#include "units/feedback/SimpleCharacterFlyingText.h"
#include "vehicles/body/Car.h"
#include "world/props/Prop.h"

#include <array>

namespace Vantor {

static UITransportSpawnButton& SpawnButton() { return UISystem::Get<UITransportSpawnButton>(); }

// Also not while the player is dead, held by a scripted look or in a car: all of those switch the movement off.
static bool IfPlayerInWrongMoveState() {
    auto& player = Services::Get<PlayerService>();
    return !player.Movement().IsEnabled() || player.IsInMovementState<SwimState, AutoRunToCarState, IClimbState, CarryState>();
}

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
    if (Services::Get<QuestLineStateService>().AreAllDone<TutorialSpawnCarConfig>() && FindPlacedSpawnPoint()) Activate();
}

// The button

void PlayerManualSpawnCarService::Activate() {
    _isActivated = true;
    SetEnabled(!_deactivations.Any());
}

void PlayerManualSpawnCarService::SetEnabled(bool isEnabled) {
    _enabled = _isButtonVisible = isEnabled;
    SpawnButton().SetActive(isEnabled);
    SpawnButton().PressedSpawn.Unsubscribe(*this);
    if (!isEnabled) return;
    SpawnButton().PressedSpawn.Subscribe(*this, &PlayerManualSpawnCarService::SpawnCarOnClick);
    Services::Get<HudVisibilitySwitcher>().SetVisible(HudElementType::TransportSpawnButton, true, true);
}

bool PlayerManualSpawnCarService::CanBeCalled() const {
    auto& player = Services::Get<PlayerService>();
    if (!player.HasPlayer() || !Services::Get<CharacterTransportService>().IsOnFoot(player.Player())) return false;
    if (player.IsInsideBuilding() || Services::Get<HomeService>().IsPlayerAtHome()) return false;
    if (player.CombatController().InsideBattleArea || IfPlayerInWrongMoveState()) return false;
    if (Services::Get<InventoryService>().IsInventoryShown()) return false;
    if (Services::Get<StreetRobberyService>().IsHackingRunning()) return false;
    return !Services::Get<TimelineCinematicService>().IsPlayingCinematic();
}

// DRIVE comes and goes with passing traffic. This button makes room for it, and comes back, only after a moment: a thumb may be on its way.
void PlayerManualSpawnCarService::YieldToNearCar() {
    constexpr float thumbTime = 1; // s
    bool isCarNear = UISystem::Get<UITransportEnterButton>().IsActive() && !SpawnButton().ShowingTutorial();
    _yieldingTime = isCarNear == _yieldsToCar ? 0 : _yieldingTime + Clock::Delta();
    if (_yieldingTime > thumbTime) _yieldsToCar = isCarNear;
}

// While the HUD is hidden the button doesn't come back: it would fade in alone.
void PlayerManualSpawnCarService::OnUpdate() {
    auto& hud = Services::Get<HudVisibilitySwitcher>();
    YieldToNearCar();
    if (!_enabled || ShouldShowButton() == _isButtonVisible) return;
    if (!_isButtonVisible && hud.IsTemporarilyInvisible()) return;
    _isButtonVisible = !_isButtonVisible;
    hud.SetVisible(HudElementType::TransportSpawnButton, _isButtonVisible, true);
}

Routine PlayerManualSpawnCarService::TutorialRoutine() {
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
    if (_car && Distance(_car->GetPosition(), center) <= radius) SmartDestroyCar();
}

DynamicTransportSpawnPoint* PlayerManualSpawnCarService::FindSpawnPoint() {
    if (_currentSpawnPoint) return _currentSpawnPoint.Get();
    _currentSpawnPoint = FindPlacedSpawnPoint();
    if (_currentSpawnPoint) _transportSpawnSystem->AddPoint(*_currentSpawnPoint, false, true);
    return _currentSpawnPoint.Get();
}

void PlayerManualSpawnCarService::SpawnCarOnClick() {
    if (Services::Get<TimelineCinematicService>().IsPlayingCinematic()) return;
    StartRoutine(SpawnCarRoutine());
}

static constexpr Vector3 CarHalfSize{0.95f, 1, 1.8f};

// Things that break before a car are not in its way.
static bool HasWayAhead(const Pose& place) {
    constexpr float way = 9; // m
    constexpr LayerMask solid = MaskOf(Layer::Default) | MaskOf(Layer::Fences) | LayerMasks::Walls | LayerMasks::Props;
    static std::array<Hit, 32> hits;
    Pose start{place.Position + WorldUp, place.Rotation};
    Shape hull = Shape::Box({CarHalfSize.x, 0.5f, CarHalfSize.z});
    return std::ranges::none_of(Physics::SweepAll(hull, start, place.Rotation * Vector3(0, 0, 1), way, solid, hits, Triggers::Skip),
        [](const Hit& hit) { return !hit.Find<IBreakable>(); });
}

// A place at the kerb of a street that is a few steps away, along the right-hand lane.
static RoutineOf<std::optional<Pose>> FindPlaceInStreet(Vector3 from) {
    constexpr float reach = 14, farthestWalk = 20, fromKerb = 1.6f; // m
    static constexpr Vector3 alongKerb[] = {{}, {0, 0, 4}, {0, 0, -4}, {0, 0, 8}, {0, 0, -8}};
    std::optional<Vector3> kerb = Navigation::Nearest(from, reach, {NavMeshAreaMasks::Roads});
    if (!kerb || Flat(*kerb - from).Length() < 0.1f) co_return std::nullopt;
    Vector3 toStreet = Normalize(Flat(*kerb - from));
    Quaternion heading = LookRotation(Cross(WorldUp, toStreet));
    std::optional<Vector3> spot = co_await SeekBoxPosition({*kerb + toStreet * fromKerb, heading, alongKerb, AvoidedByCar}, CarHalfSize);
    if (!spot || !HasWayAhead({*spot, heading})) co_return std::nullopt;
    std::vector<Vector3> walk;
    bool isNear = Navigation::FindPath(from, *spot, {}, walk) == PathStatus::Complete && PathLength(walk) < farthestWalk;
    co_return isNear ? std::optional(Pose{*spot, heading}) : std::nullopt;
}

static bool IsByStreet(Vector3 point) {
    constexpr uint32_t street = NavMeshAreaMasks::Roads | NavMeshAreaMasks::Of(NavMeshArea::Sidewalks);
    return Navigation::Nearest(point, 1, {street}).has_value();
}

// Beside the player, as the player looks, if the car can drive off there. For a player in a garden or yard it waits in the near street;
// without one, it at least turns its nose to where there is a way.
static RoutineOf<std::optional<Pose>> FindPlaceForCar(Pose player) {
    if (!IsByStreet(player.Position))
        if (std::optional<Pose> street = co_await FindPlaceInStreet(player.Position)) co_return street;
    std::optional<Pose> first;
    for (float turn : {0, 180, 90, -90}) {
        Quaternion heading = player.Rotation * AngleAxis(turn, WorldUp);
        std::optional<Vector3> spot =
            co_await SeekBoxPosition({player.Position, heading, SpawnPossiblePositions, AvoidedByCar}, CarHalfSize);
        if (spot && HasWayAhead({*spot, heading})) co_return Pose{*spot, heading};
        if (spot && !first) first = {*spot, heading};
    }
    co_return first;
}

Routine PlayerManualSpawnCarService::SpawnCarRoutine() {
    if (!FindSpawnPoint()) co_return;
    auto& player = Services::Get<PlayerService>();
    const Object& root = player.Player().GetObject();
    std::optional<Pose> place = co_await FindPlaceForCar({root.Position(), LookRotation(Flat(root.Forward()))});
    if (IfPlayerInWrongMoveState()) co_return;
    if (!place) co_return SimpleCharacterFlyingText(FlyingType::Error).ShowText(player.Player(), "NO ROOM FOR A CAR");
    RespawnCar({ProjectToGround(place->Position), place->Rotation});
    co_await Seconds(0.1f);
    if (_car) player.CarEnterer().ForceEnterCar(*_car);
}

void PlayerManualSpawnCarService::SpawnCarAtInitialPosition() {
    if (auto* point = FindSpawnPoint()) RespawnCar(point->GetObject().GetPose());
}

void PlayerManualSpawnCarService::RespawnCar(const Pose& pose) {
    _currentSpawnPoint->GetObject().SetPose(pose);
    SmartDestroyCar();
    _car = _transportSpawnSystem->Instantiate(*_currentSpawnPoint);
    _car->EnableBase();
    _car->GetObject().SetName("My Car");
}

void PlayerManualSpawnCarService::SmartDestroyCar() {
    Ref<Vantor::Car> car = std::exchange(_car, nullptr);
    if (!car) return;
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
    SmartDestroyCar();
    _hasUniqueCar = true;
    _car = newCar;
    if (auto* point = FindSpawnPoint()) point->SetAlternativeConfig();
}

void PlayerManualSpawnCarService::SetAsCar() {
    SpawnButton().DisableBlinking();
    SpawnButton().SetAsCar();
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
    Ref<Vantor::Car> bike = _car;
    co_await Until([] { return !IsPlayerInCar(); });
    player.CarEnterer().AddIgnoredCar(*bike);
    if (auto* point = FindSpawnPoint()) point->SetMainConfig();
    co_await Seconds(1);
    if (_car == bike) SmartDestroyCar(); // not a car called meanwhile
    co_await NextFrame();
    player.CarEnterer().RemoveIgnoredCar(*bike); // it is back in the pool, and the next bike is the same object
}

} // namespace Vantor
