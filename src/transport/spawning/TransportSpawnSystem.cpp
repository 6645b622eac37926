#include "transport/spawning/TransportSpawnSystem.h"

#include "city_life/citizens/NpcConfig.h"
#include "city_life/population/SpawnPointFinder.h"
#include "core/geometry/BezierSpline.h"
#include "core/utility/LayerMasks.h"
#include "platform/time/Clock.h"
#include "player/hub/Player.h"
#include "player/hub/PlayerService.h"
#include "transport/seats/CharacterTransportService.h"
#include "transport/seats/TransportDeathService.h"
#include "transport/service/TransportService.h"
#include "units/model/TransportUnitService.h"
#include "vehicles/body/Car.h"
#include "vehicles/body/CarConfig.h"
#include "vehicles/damage/TransportSmokeActivator.h"
#include "world/culling/UpdatesCullingService.h"

namespace Vantor {

namespace {

constexpr int SimulateAccuracy = 3;
constexpr float RespawnDelay = 5, StaleTransportTimeout = 5, WreckStay = 5; // s
constexpr float MinSpawnDistanceToPlayer = 10; // m: half the side of a square
constexpr float OverlapHalfHeight = 2; // m

IBezierPoint* LaneOf(ITransportSpawnPoint& point) { return dynamic_cast<IBezierPoint*>(&point); }

float VirtualCarSpeed() { return Content::Only<NpcConfig>().CitizenConfig.CarControlConfig.LineCarControlTargetsConfig.StandardSpeed; }

Player* FindPlayerCharacter() {
    auto& service = Services::Get<PlayerService>();
    return service.HasPlayer() ? &service.Player() : nullptr;
}

const std::string* FindPlayerDistrictId() {
    Player* player = FindPlayerCharacter();
    return player ? Services::Get<DistrictService>().TryGetDistrictIdByPoint(player->Position()) : nullptr;
}

float SqrDistanceToCar(const Player& player, const Car& car) {
    Vector3 way = car.GetPosition() - player.Position();
    return Dot(way, way);
}

// Whether a T that has a unit stands in the box.
template <class T> bool HasUnitInBox(const IUnitService& units, const Pose& pose, Vector2 halfSize, LayerMask layers) {
    static std::array<Ref<Collider>, 64> buffer;
    auto found = Physics::Overlap(Shape::Box({halfSize.x, OverlapHalfHeight, halfSize.y}), pose, layers, buffer);
    return std::ranges::any_of(found, [&](const Ref<Collider>& collider) { return units.IsExist(collider->Find<T>()); });
}

bool IsPointOverlappingCharacter(const Pose& pose, const Car& prefab) {
    const CarCollisionShape& shape = prefab.CollisionShape();
    Pose center{pose.Position + pose.Rotation * shape.Shift, pose.Rotation};
    return HasUnitInBox<Character>(Services::Get<CharacterUnitService>(), center, shape.Size / 2, LayerMasks::Characters);
}

} // namespace

TransportSpawnSystem::TransportSpawnSystem() {
    auto& seats = *_characterTransportService;
    seats.CarEntering.Subscribe(*this, [this](const TransportEnterEventArgs& args) { OnTransportEntering(args.Car); });
    seats.CarEnteringCanceled.Subscribe(*this, [this](const TransportEnterEventArgs& args) { SetTransportExitTimeIfNeeded(args.Car); });
    seats.CarExited.Subscribe(*this, [this](const TransportExitEventArgs& args) { SetTransportExitTimeIfNeeded(args.Car); });
}

void TransportSpawnSystem::OnTransportEntering(const Car& car) {
    if (Point* point = TryGetPoint(car)) _transportExitGameTimes.Remove(*point);
}

void TransportSpawnSystem::SetTransportExitTimeIfNeeded(const Car& car) {
    if (_characterTransportService->HasSeatedCharacter(car) || _characterTransportService->HasTransitioningCharacter(car)) return;
    if (Point* point = TryGetPoint(car)) _transportExitGameTimes[point] = Clock::Time();
}

// Points

void TransportSpawnSystem::AddPoint(Point& point, bool isDelivery, bool isPassengerThrowAllowed) {
    PointContext context{isDelivery, isPassengerThrowAllowed};
    const std::string* id = point.TryGetId();
    if (DisabledPointContext* disabled = id ? _disabledPoints.Find(*id) : nullptr)
        *disabled = {point, context};
    else
        _pointContexts.Add(point, context);
}

void TransportSpawnSystem::RemovePoint(Point& point) {
    _pointContexts.Remove(point);
    const std::string* id = point.TryGetId();
    if (DisabledPointContext* disabled = id ? _disabledPoints.Find(*id) : nullptr) *disabled = {};
}

void TransportSpawnSystem::SetPoints(std::span<Point* const> points) {
    _respawnGameTimes.clear();
    _pointContexts.clear();
    _splineCullObjectMover.ClearPoints();
    for (Point* point : points) {
        _pointContexts.Add(point);
        Car* car = TryGetSpawnedTransport(*point);
        if (IBezierPoint* lane = LaneOf(*point))
            _splineCullObjectMover.TryAddPoint(*lane, car ? car->GetPosition() : point->Position(), true, Clock::Time());
    }
}

void TransportSpawnSystem::SetActiveStateToPoints(std::span<const std::string> pointIds, bool isActive) {
    if (isActive) {
        for (const std::string& id : pointIds)
            if (auto [point, context] = _disabledPoints.Take(id); point) _pointContexts.Add(point, context);
        return;
    }
    for (auto [point, context] : _pointContexts) {
        const std::string* id = point->TryGetId();
        if (!id || !Vantor::Contains(pointIds, *id)) continue;
        _disabledPoints.Add(*id, DisabledPointContext{point, context});
        ForceDestroy(*point);
        _pointContexts.Remove(point);
    }
    for (const std::string& id : pointIds) // so that a point of an inactive part stays off when it is added
        if (!_disabledPoints.Contains(id)) _disabledPoints.Add(id, DisabledPointContext{});
}

// Which car belongs to which point

Car* TransportSpawnSystem::TryGetSpawnedTransport(const Point& point) const { return _spawnedTransport.ValueOr(point).Get(); }

bool TransportSpawnSystem::IsIndependentTransport(const Car& car) const { return _spawnedIndependentTransport.Contains(car); }

ITransportSpawnPoint* TransportSpawnSystem::TryGetPoint(const Car& car) const {
    for (const auto& [point, spawned] : _spawnedTransport)
        if (spawned.Identity() == car.Identity()) return point.Get();
    return nullptr;
}

ITransportSpawnPoint& TransportSpawnSystem::GetPoint(const Car& car) const {
    if (Point* point = TryGetPoint(car)) return *point;
    throw OutOfRange("car");
}

bool TransportSpawnSystem::ContainsCar(std::span<Point* const> points, const Car& spawnedCar) const {
    return std::ranges::any_of(points, [&](const Point* point) { return TryGetSpawnedTransport(*point) == &spawnedCar; });
}

template <class F> void TransportSpawnSystem::FindPoints(std::vector<Point*>& points, F matches) const {
    points.clear();
    for (const auto& [point, car] : _spawnedTransport)
        if (matches(*point, *car)) points.push_back(point.Get());
}

template <class F> void TransportSpawnSystem::FindIndependent(std::vector<Car*>& cars, F matches) const {
    cars.clear();
    for (const auto& [car, wreck] : _spawnedIndependentTransport)
        if (matches(*car)) cars.push_back(car.Get());
}

void TransportSpawnSystem::GetSpawnedPoints(std::vector<Point*>& points) const {
    FindPoints(points, [](const Point&, const Car&) { return true; });
}

void TransportSpawnSystem::GetSpawnedTransport(std::vector<Car*>& cars) const {
    cars.clear();
    for (const auto& [point, car] : _spawnedTransport) cars.push_back(car.Get());
}

// Places

// A place in another district is culled however near it is.
bool TransportSpawnSystem::IsTransportPointCulled(Vector3 position, const std::string* playerDistrictId) const {
    return !playerDistrictId || !_updatesCullingService->ShouldBeUpdated(position) ||
           !Services::Get<DistrictService>().IsPointInDistrict(position, *playerDistrictId);
}

// True at the edge of the simulated square, or out of view and not next to the player.
bool TransportSpawnSystem::CanSpawnFreePoint(Vector3 position) const {
    constexpr float edge = 5; // m
    const UpdatesCullingService& culling = *_updatesCullingService;
    if (!culling.IsInPlayerRange(position, culling.VisionRange() - edge)) return true;
    return !culling.IsVisibleToCameraByAngle(position) && !culling.IsInPlayerRange(position, MinSpawnDistanceToPlayer);
}

// The box is twice the car's width and length, which leaves room to pull away.
bool TransportSpawnSystem::IsPointOverlappingTransport(const Pose& pose, const Car& prefab) const {
    return HasUnitInBox<Car>(*_transportUnitService, pose, prefab.CollisionShape().Size, LayerMasks::Cars);
}

// Virtual cars

// Moves a simulated point on, at most once a second. False: too soon, and the pose is unchanged.
bool TransportSpawnSystem::TrySimulateCulledPoint(IBezierPoint& lane, double now, Pose& pose) {
    constexpr float leastStep = 1; // s
    SplineCullData data = _splineCullObjectMover.GetCullData(lane);
    if (now - data.CullTime < leastStep) return false;
    auto moved = _splineCullObjectMover.Simulate(lane, now, VirtualCarSpeed(), SimulateAccuracy);
    pose = {moved.Position, moved.Rotation};
    data.CullTime = now;
    data.CullSplineProgress = Clamp01(moved.Progress - std::floor(moved.Progress));
    _splineCullObjectMover.UpdateCullData(lane, data);
    return true;
}

std::optional<Vector3> TransportSpawnSystem::TryGetSimulatedPosition(Point& point) {
    IBezierPoint* lane = LaneOf(point);
    if (!lane || !_splineCullObjectMover.ContainsPointData(*lane)) return std::nullopt;
    Pose pose = point.GetObject().GetPose();
    TrySimulateCulledPoint(*lane, Clock::Time(), pose);
    return pose.Position;
}

void TransportSpawnSystem::ReturnRespawnedPointsToSimulation() {
    for (const auto& [point, respawnTime] : _respawnGameTimes) {
        IBezierPoint* lane = point && Contains(*point) && Clock::Time() >= respawnTime ? LaneOf(*point) : nullptr;
        BezierSpline* spline = lane ? lane->TryGetSpline() : nullptr;
        if (!spline || _splineCullObjectMover.ContainsPointData(*lane)) continue;
        auto controls = spline->Points();
        SpawnPointFinder finder(*_updatesCullingService, Services::Get<MainCameraService>().CameraTransform());
        Vector3 start = controls.empty() ? point->Position() : controls[finder.GetBestPointToSpawnIndex(controls)]->Position();
        _splineCullObjectMover.TryAddPoint(*lane, start, true, Clock::Time());
    }
}

// Making cars

void TransportSpawnSystem::FindInstantiatePoints(std::vector<Point*>& points, bool withCulling) {
    Scope scope("TransportSpawnSystem.FindInstantiatePoints");
    const std::string* district = FindPlayerDistrictId();
    points.clear();
    for (const auto& [point, context] : _pointContexts)
        if (!HasSpawnedTransport(*point) && CanInstantiate(*point, withCulling, district)) points.push_back(point.Get());
}

bool TransportSpawnSystem::CanInstantiate(Point& point, bool withCulling, const std::string* playerDistrictId) {
    double now = Clock::Time();
    Pose pose = point.GetObject().GetPose();
    IBezierPoint* lane = LaneOf(point);
    bool isSimulated = lane && _splineCullObjectMover.ContainsPointData(*lane);
    float oldProgress = isSimulated ? _splineCullObjectMover.GetCullData(*lane).CullSplineProgress : 0;
    if (isSimulated && !TrySimulateCulledPoint(*lane, now, pose)) return false;
    if (withCulling && IsTransportPointCulled(pose.Position, playerDistrictId)) return false;
    if (now < _respawnGameTimes.ValueOr(point, now)) return false;
    if (point.IsForceSpawn()) return true;

    if (IsPointOverlappingTransport(pose, point.CarPrefab())) {
        if (!isSimulated) return false;
        SplineCullData data = _splineCullObjectMover.GetCullData(*lane); // a virtual car waits behind a real one
        data.CullSplineProgress = oldProgress;
        _splineCullObjectMover.UpdateCullData(*lane, data);
        return false;
    }
    if (!isSimulated && !point.GuaranteeSpawn() && !CanSpawnFreePoint(pose.Position)) return false;
    return !IsPointOverlappingCharacter(pose, point.CarPrefab());
}

Car& TransportSpawnSystem::Instantiate(Point& point) {
    Pose pose = point.GetObject().GetPose();
    IBezierPoint* lane = LaneOf(point);
    bool isSimulated = lane && _splineCullObjectMover.ContainsPointData(*lane);
    if (isSimulated) {
        auto moved = _splineCullObjectMover.Simulate(*lane, Clock::Time(), VirtualCarSpeed(), SimulateAccuracy);
        pose = {moved.Position, moved.Rotation};
    }
    Car& car = InstantiateTransport(point, pose);
    CreateUnit(point, car);
    _spawnedTransport.Add(point, car);
    _respawnGameTimes.Remove(point);
    _transportExitGameTimes.Remove(point); // it belonged to the point's last car
    if (isSimulated) _splineCullObjectMover.RemovePoint(*lane);
    return car;
}

Car& TransportSpawnSystem::InstantiateTransport(Point& point, const Pose& pose) {
    const PointContext context = _pointContexts.Get(point);
    IBezierPoint* lane = LaneOf(point);
    Car& car = _transportService->InstantiateTransport({.Prefab = &point.CarPrefab(),
        .Position = pose.Position,
        .Rotation = pose.Rotation,
        .IsDelivery = context.IsDelivery,
        .Spline = lane ? lane->TryGetSpline() : nullptr,
        .Material = point.TryGetFixedMaterial()});
    // Set in both cases, because cars are pooled.
    _characterTransportService->SetPassengerThrowAllowed(car, context.IsPassengerThrowAllowed);
    return car;
}

void TransportSpawnSystem::CreateUnit(const Point& point, Car& car) {
    TransportUnit& unit = _transportUnitService->CreateUnit(car, point.Health());
    if (point.ShouldHaveHealthBar()) {
        auto& bars = Services::Get<HealthBarService>();
        bars.CreateTransport(car, car.HealthBarTransform(), 1);
        unit.HealthChanged.Subscribe(car, [&bars](Car& hurt, const HealthChangedContext& change) { bars.OnChangeHealth(hurt, change); });
        unit.Died.Subscribe(car, [&bars](Car& dead) { bars.HideBarOnDeath(dead, true); });
    }
    const CarExplosionConfig& config = _transportService->GetExplosionConfig(car);
    auto smoke = Make<TransportSmokeActivator>(*config.SmokeEffect, car.SmokeTransform(), point.Health(), config.PercentToSmoke);
    unit.HealthChanged.Subscribe(*smoke, &TransportSmokeActivator::OnHealthChanged);
    unit.Died.Subscribe(*smoke, &TransportSmokeActivator::OnDeath);
    unit.Smoke = std::move(smoke);
}

// Cars that should go

void TransportSpawnSystem::FindCulledPoints(std::vector<Point*>& points) const {
    const std::string* district = FindPlayerDistrictId();
    FindPoints(points, [&](const Point&, const Car& car) {
        return !_updatesCullingService->IsVisibleToCameraByAngle(car.GetPosition()) && IsTransportPointCulled(car.GetPosition(), district);
    });
}

void TransportSpawnSystem::FindCulledPointsByCarDistance(std::vector<Point*>& points, float maxDistanceCarToPoint) const {
    const std::string* district = FindPlayerDistrictId();
    FindPoints(points, [&](const Point& point, const Car& car) {
        Vector3 place = car.GetPosition();
        return IsTransportPointCulled(place, district) ||
               (Distance(place, point.Position()) > maxDistanceCarToPoint && _updatesCullingService->IsVisibleToCameraByAngle(place));
    });
}

void TransportSpawnSystem::FindStalePoints(std::vector<Point*>& points) const {
    Player* player = FindPlayerCharacter();
    FindPoints(points, [&](const Point& point, const Car& car) {
        const double* exitTime = _transportExitGameTimes.Find(point);
        if (!exitTime || !player || Services::Get<PlayerService>().TryGetTransportAutoRunTarget() == &car) return false;
        return SqrDistanceToCar(*player, car) > _updatesCullingService->SqrCullingDistance &&
               Clock::Time() >= *exitTime + StaleTransportTimeout;
    });
}

void TransportSpawnSystem::FindDeadPoints(std::vector<Point*>& points) const {
    FindPoints(points, [&](const Point&, const Car& car) { return _transportUnitService->IsDead(car); });
}

void TransportSpawnSystem::FindDrownSpawnPoints(std::vector<Point*>& points) const {
    FindPoints(points, [&](const Point&, const Car& car) { return _transportService->HasDrowned(car); });
}

void TransportSpawnSystem::FindCulledIndependentTransport(std::vector<Car*>& cars, float sqrDistance) const {
    Player* player = FindPlayerCharacter();
    FindIndependent(cars, [&](const Car& car) { return !player || SqrDistanceToCar(*player, car) > sqrDistance; });
}

void TransportSpawnSystem::FindDeadTransport(std::vector<DeadTransport>& cars) const {
    cars.clear();
    for (const auto& [car, wreck] : _spawnedIndependentTransport)
        if (_transportUnitService->IsDead(*car)) cars.push_back({car.Get(), wreck});
}

void TransportSpawnSystem::FindDrownCars(std::vector<Car*>& cars) const {
    FindIndependent(cars, [&](const Car& car) { return _transportService->HasDrowned(car); });
}

// Removing cars

Car& TransportSpawnSystem::TakeCar(Point& point) {
    Ref<Car> car = _spawnedTransport.Take(point);
    if (!car) throw InvalidOperation("The spawn point has no car");
    _transportExitGameTimes.Remove(point);
    return *car;
}

void TransportSpawnSystem::TakeIndependent(Car& car) {
    if (!_spawnedIndependentTransport.Remove(car)) throw InvalidOperation("The car is not independent");
}

void TransportSpawnSystem::Queue(Car& car, float wait) {
    _transportUnitService->RemoveUnit(car);
    _deadCars[car] = Clock::Time() + wait;
}

// Anyone still on board would be switched off with the car.
void TransportSpawnSystem::Destroy(Car& car) {
    _characterTransportService->Clear(car);
    _characterTransportService->ScheduleInstantExit(car, 0, 0);
    _transportUnitService->RemoveUnit(car);
    Services::Get<HealthBarService>().Destroy(car);
    Services::Get<TransportDeathService>().Cleanup(car);
    _transportService->DestroyCar(car);
}

void TransportSpawnSystem::CullTransportIfPossible(Point& point) {
    if (Car* driven = Services::Get<PlayerService>().TryGetCar(); driven && driven == &GetSpawnedTransport(point)) return;
    Car& car = TakeCar(point);
    if (IBezierPoint* lane = LaneOf(point)) _splineCullObjectMover.TryAddPoint(*lane, car.GetPosition(), true, Clock::Time());
    Queue(car, 0);
}

void TransportSpawnSystem::DestroyStaleTransport(Point& point) {
    Queue(TakeCar(point), 0);
    _respawnGameTimes[point] = Clock::Time() + RespawnDelay;
}

void TransportSpawnSystem::ExplodeTransport(Point& point) {
    Car& car = TakeCar(point);
    Services::Get<TransportDeathService>().PlayWithExplosion(car, point.CarDestroyedPrefab());
    Queue(car, WreckStay);
    _respawnGameTimes[point] = Clock::Time() + RespawnDelay;
}

void TransportSpawnSystem::DrownTransport(Point& point) {
    Queue(TakeCar(point), WreckStay);
    _respawnGameTimes[point] = Clock::Time() + RespawnDelay;
}

void TransportSpawnSystem::ForceDestroy(Point& point) {
    if (HasSpawnedTransport(point)) Destroy(TakeCar(point));
}

void TransportSpawnSystem::SetIndependent(Car& car) {
    Point* point = TryGetPoint(car);
    if (point) _spawnedIndependentTransport.Add(TakeCar(*point), &point->CarDestroyedPrefab());
}

void TransportSpawnSystem::CullIndependentTransport(Car& car) {
    TakeIndependent(car);
    Queue(car, 0);
}

void TransportSpawnSystem::DrownTransport(Car& car) {
    TakeIndependent(car);
    Queue(car, WreckStay);
}

void TransportSpawnSystem::ExplodeTransport(Car& car, const Object& destroyedCarPrefab) {
    TakeIndependent(car);
    Services::Get<TransportDeathService>().PlayWithExplosion(car, destroyedCarPrefab);
    Queue(car, WreckStay);
}

template <class F> void TransportSpawnSystem::DestroyIndependentWhere(F matches) {
    std::vector<Car*> cars;
    FindIndependent(cars, matches);
    for (Car* car : cars) {
        TakeIndependent(*car);
        Destroy(*car);
    }
}

void TransportSpawnSystem::DestroyIndependentTransportInCircle(Vector3 center, float radius) {
    DestroyIndependentWhere([&](const Car& car) { return Distance(car.GetPosition(), center) <= radius; });
}

void TransportSpawnSystem::DestroyAbandonedTransportInCircle(Vector3 center, float radius) {
    const auto& seats = Services::Get<CharacterTransportService>();
    auto isAbandonedThere = [&](const Car& car) {
        return Distance(car.GetPosition(), center) <= radius && !seats.HasSeatedCharacter(car) && !seats.HasTransitioningCharacter(car);
    };
    DestroyIndependentWhere(isAbandonedThere);
    for (auto [car, dueTime] : _deadCars) {
        if (!isAbandonedThere(*car)) continue;
        _deadCars.Remove(car);
        Destroy(*car);
    }
}

void TransportSpawnSystem::RemoveTransport(Car& car) { _spawnedIndependentTransport.Remove(car); }

void TransportSpawnSystem::DestroyDeadCars(double now) {
    const UpdatesCullingService& culling = *_updatesCullingService;
    for (auto [car, dueTime] : _deadCars) {
        Vector3 place = car->GetPosition();
        if (dueTime > now || culling.IsVisibleToCameraByAngle(place) || culling.IsInPlayerRange(place, MinSpawnDistanceToPlayer)) continue;
        _deadCars.Remove(car);
        Destroy(*car);
    }
}

} // namespace Vantor
