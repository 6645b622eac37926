/*
 * Takes cars through their whole life: a point becomes due, gets a car, and loses it when the car
 * is wrecked, culled or detached. `_points` and `_cars` hold the two ends of the link between a
 * point and its car; `Instantiate` sets both and `SetIndependent` clears both. A car out of play
 * keeps its record, with a `RemovalTime`, until `Update` finds that it may vanish; with `Force` it
 * goes at once. A lane point whose car is culled goes to `_splineCullObjectMover`, which holds its
 * virtual car until `Instantiate` takes it out again.
 */
#include "transport/spawning/TransportSpawnSystem.h"

#include "city_life/citizens/NpcConfig.h"
#include "core/geometry/BezierSpline.h"
#include "core/utility/GameplayUtility.h"
#include "core/utility/LayerMasks.h"
#include "platform/time/Clock.h"
#include "player/hub/PlayerService.h"
#include "transport/seats/CharacterTransportService.h"
#include "transport/seats/TransportDeathService.h"
#include "transport/service/TransportService.h"
#include "transport/spawning/SpawnPointFinder.h"
#include "transport/spawning/SpawnPositionRayCastSeeker.h"
#include "units/character/Player.h"
#include "units/model/TransportUnitService.h"
#include "vehicles/body/Car.h"
#include "vehicles/body/CarConfig.h"
#include "vehicles/damage/TransportSmokeActivator.h"
#include "world/culling/UpdatesCullingService.h"

namespace Vantor {

namespace {

constexpr int SimulateAccuracy = 3;
constexpr float MinSpawnDistanceToPlayer = 10; // m: half the side of a square
constexpr float OverlapHalfHeight = 2; // m
constexpr float CarLength = 4.7f; // m
constexpr float RespawnDelay = 5; // s

// Null for a point that isn't on a lane. Such a point has no virtual car and is tested at its own
// place.
IBezierPoint* LaneOf(ITransportSpawnPoint& point) { return dynamic_cast<IBezierPoint*>(&point); }

float VirtualCarSpeed() { return Content::Only<NpcConfig>().CitizenConfig.CarControlConfig.LineCarControlTargetsConfig.StandardSpeed; }

// Out of view, and not next to the player.
bool IsOutOfSight(Vector3 place, const UpdatesCullingService& culling) {
    return !culling.IsVisibleToCameraByAngle(place) && !culling.IsInPlayerRange(place, MinSpawnDistanceToPlayer);
}

// False without a player, so callers that ask for "not within" must decide what a missing player
// means.
bool IsPlayerWithin(float distance, const Car& car) {
    const Player* player = Services::TryGet<Player>();
    return player && Distance(player->Position(), car.GetPosition()) <= distance;
}

// The buffer is kept between calls to save an allocation and holds 64 colliders at most. `counts`
// must not start another search with the same predicate type, which would overwrite the results
// being read.
template <class F> bool IsAnyInBox(const Pose& pose, Vector2 halfSize, LayerMask layers, F counts) {
    static std::array<Ref<Collider>, 64> buffer;
    auto found = Physics::Overlap(Shape::Box({halfSize.x, OverlapHalfHeight, halfSize.y}), pose, layers, buffer);
    return std::ranges::any_of(found, [&](const Ref<Collider>& collider) { return counts(*collider); });
}

// Tests the car's real footprint, not the doubled one used against cars. The shift is given in the
// car's own axes, so it is turned with the pose before it is added.
bool IsPointOverlappingCharacter(const Pose& pose, const Car& prefab) {
    const CarCollisionShape& shape = prefab.CollisionShape();
    Pose center{pose.Position + pose.Rotation * shape.Shift, pose.Rotation};
    const auto& units = Services::Get<CharacterUnitService>();
    return IsAnyInBox(center, shape.Size / 2, LayerMasks::Characters,
        [&](const Collider& collider) { return units.IsExist(collider.Find<Character>()); });
}

// Beside whatever car stands in the place, if there is one: a wreck of the traffic, or what the player has parked.
Pose FindRoom(const Pose& place, const Car& prefab) {
    const CarCollisionShape& shape = prefab.CollisionShape();
    Pose center{place.Position + place.Rotation * shape.Shift, place.Rotation};
    const auto& cars = Services::Get<TransportService>();
    auto stays = [&](const Collider& collider) {
        const Car* car = collider.Find<Car>();
        return car && !cars.IsBeingDestroyed(*car);
    };
    if (!IsAnyInBox(center, shape.Size / 2, LayerMasks::Cars, stays)) return place;
    // `Size` is flat: its x is the width and its y the length, which lies along z in the world.
    Vector3 halfSize(shape.Size.x / 2, 1, shape.Size.y / 2);
    std::optional<Vector3> spot = FindFreeBoxPosition({place.Position, place.Rotation, SpawnPossiblePositions, AvoidedByCar}, halfSize);
    // Without a free spot the original place is used, so a forced spawn still gets its car.
    return spot ? Pose{ProjectToGround(*spot), place.Rotation} : place;
}

} // namespace

TransportSpawnSystem::TransportSpawnSystem(TransportSpawnRules rules) : _rules(rules) {
    auto& seats = *_characterTransportService;
    // These events also come for cars that this system didn't make, hence the lookups that may
    // find nothing. Someone getting in stops the clock that `IsAbandoned` reads.
    seats.CarEntering.Subscribe(*this, [this](const TransportEnterEventArgs& args) {
        if (CarRecord* record = _cars.Find(args.Car)) record->LeftEmptyTime.reset();
    });
    seats.CarEnteringCanceled.Subscribe(*this, [this](const TransportEnterEventArgs& args) { NoteOccupants(args.Car); });
    seats.CarExited.Subscribe(*this, [this](const TransportExitEventArgs& args) { NoteOccupants(args.Car); });
}

bool TransportSpawnSystem::IsPlayersCar(const Car& car) const {
    const Player* player = Services::TryGet<Player>();
    return player && _characterTransportService->IsUsing(*player, car);
}

// The clock starts only once nobody is left: if the driver gets out and a passenger stays, nothing
// is noted until the passenger leaves too. A car that nobody has used has no time and is never
// released as abandoned.
void TransportSpawnSystem::NoteOccupants(const Car& car) {
    CarRecord* record = _cars.Find(car);
    if (record && _characterTransportService->IsEmpty(car)) record->LeftEmptyTime = Clock::Time();
}

// Points

void TransportSpawnSystem::AddPoint(Point& point, bool isDelivery, bool isPassengerThrowAllowed) {
    // A point that was removed earlier gets its old record back, with any respawn time still
    // running.
    PointRecord& record = _points[point];
    if (IsEnabled(record)) throw ArgumentError("The spawn point was added twice");
    const std::string* id = point.TryGetId();
    record.IsAdded = true;
    // The ids switched off earlier are looked up here, because `SetActiveStateToPoints` can only
    // change the records that exist when it is called.
    record.IsSwitchedOff = id && _switchedOffIds.Contains(*id);
    record.IsDelivery = isDelivery;
    record.IsPassengerThrowAllowed = isPassengerThrowAllowed;
}

// Only the flag is cleared. The record stays, because `SetIndependent` and `Release` look it up
// through a car that may still be linked to the point.
void TransportSpawnSystem::RemovePoint(Point& point) {
    if (PointRecord* record = _points.Find(point)) record->IsAdded = false;
}

bool TransportSpawnSystem::Contains(const Point& point) const {
    const PointRecord* record = _points.Find(point);
    return record && IsEnabled(*record);
}

void TransportSpawnSystem::SetActiveStateToPoints(std::span<const std::string> pointIds, bool isActive) {
    for (const std::string& id : pointIds) isActive ? _switchedOffIds.Remove(id) : _switchedOffIds.Add(id);
    for (auto& [point, record] : _points) {
        const std::string* id = point->TryGetId();
        if (!id || !Vantor::Contains(pointIds, *id)) continue;
        // Set before the car goes, so that listeners of `CarLeaving` already find the point
        // disabled. Points without an id can't be switched.
        record.IsSwitchedOff = !isActive;
        if (!isActive) ForceDestroy(*point);
    }
}

// Which car belongs to which point

Car* TransportSpawnSystem::TryGetSpawnedTransport(const Point& point) const {
    const PointRecord* record = _points.Find(point);
    return record ? record->Car.Get() : nullptr;
}

ITransportSpawnPoint* TransportSpawnSystem::TryGetPoint(const Car& car) const {
    const CarRecord* record = _cars.Find(car);
    return record ? record->Point.Get() : nullptr;
}

// A wreck has no point either; only its `RemovalTime` tells it from an independent car.
bool TransportSpawnSystem::IsIndependentTransport(const Car& car) const {
    const CarRecord* record = _cars.Find(car);
    return record && !record->Point && !record->RemovalTime;
}

// Places

// True at the edge of the simulated square, or out of sight.
bool TransportSpawnSystem::CanSpawnFreePoint(Vector3 position) const {
    constexpr float edge = 5; // m
    const UpdatesCullingService& culling = *_updatesCullingService;
    // With a vision range of 60 m, a place 57 m ahead of the player passes even in full view,
    // while one at 30 m must be out of sight.
    return !culling.IsInPlayerRange(position, culling.VisionRange() - edge) || IsOutOfSight(position, culling);
}

// The box is twice the car's width and length, which leaves room to pull away. Traffic also waits behind a wreck, which other cars
// replace.
bool TransportSpawnSystem::IsPointOverlappingTransport(const Pose& pose, const Car& prefab) const {
    return IsAnyInBox(pose, prefab.CollisionShape().Size, LayerMasks::Cars, [this](const Collider& collider) {
        const Car* car = collider.Find<Car>();
        // For parked cars a wreck doesn't count, since `DestroyTransport` has removed its unit;
        // `Instantiate` then clears it away.
        return _rules.IsTraffic ? _transportService->IsValid(car) : _transportUnitService->IsExist(car);
    });
}

// Virtual cars

// Moves a simulated point on, at most once a second. False: too soon, and the pose is unchanged.
bool TransportSpawnSystem::TrySimulateCulledPoint(IBezierPoint& lane, double now, Pose& pose) {
    constexpr float leastStep = 1; // s
    // This is a copy, so the new time and progress last only through `UpdateCullData` below.
    SplineCullData data = _splineCullObjectMover.GetCullData(lane);
    if (now - data.CullTime < leastStep) return false;
    auto moved = _splineCullObjectMover.Simulate(lane, now, VirtualCarSpeed(), SimulateAccuracy);
    pose = {moved.Position, moved.Rotation};
    data.CullTime = now;
    // Keeps only the fraction, so the car starts over at the end of its lane: 1.1 is stored as
    // 0.1.
    data.CullSplineProgress = Clamp01(moved.Progress - std::floor(moved.Progress));
    _splineCullObjectMover.UpdateCullData(lane, data);
    return true;
}

// A successful step here uses up this second's step, so `CanInstantiate` passes the point over
// until the next one is due.
std::optional<Vector3> TransportSpawnSystem::TryGetSimulatedPosition(Point& point) {
    IBezierPoint* lane = LaneOf(point);
    if (!lane || !_splineCullObjectMover.ContainsPointData(*lane)) return std::nullopt;
    Pose pose = point.GetObject().GetPose();
    TrySimulateCulledPoint(*lane, Clock::Time(), pose);
    return pose.Position;
}

// Brings a lane point back after its car was wrecked, drowned or released; a culled one is put
// back by `DestroyTransport` itself. The respawn time stays set until `Instantiate`, so the
// `ContainsPointData` check is what keeps a point from being added again on each call.
void TransportSpawnSystem::ReturnRespawnedPointsToSimulation() {
    for (const auto& [point, record] : _points) {
        bool isDue = IsEnabled(record) && record.RespawnTime && Clock::Time() >= *record.RespawnTime;
        IBezierPoint* lane = isDue ? LaneOf(*point) : nullptr;
        BezierSpline* spline = lane ? lane->TryGetSpline() : nullptr;
        if (!spline || _splineCullObjectMover.ContainsPointData(*lane)) continue;
        auto controls = spline->Points();
        SpawnPointFinder finder(*_updatesCullingService, Services::Get<MainCameraService>().CameraTransform());
        // A spline without control points leaves nothing to choose from, so the car starts at the
        // point itself.
        Vector3 start = controls.empty() ? point->Position() : controls[finder.GetBestPointToSpawnIndex(controls)]->Position();
        _splineCullObjectMover.TryAddPoint(*lane, start, true, Clock::Time());
    }
}

// Making cars

void TransportSpawnSystem::FindInstantiatePoints(std::vector<Point*>& points) {
    Scope scope("TransportSpawnSystem.FindInstantiatePoints");
    static std::vector<Vector3> taken; // by the cars of this pass, which don't exist yet; reused
    taken.clear();
    points.clear();
    for (const auto& [point, record] : _points) {
        if (!IsEnabled(record) || record.Car) continue;
        Pose pose = point->GetObject().GetPose();
        if (!CanInstantiate(*point, record, pose)) continue;
        auto isNear = [&](Vector3 place) { return Distance(place, pose.Position) < CarLength; };
        // The overlap test can't see cars that are only planned. Of two traffic points 3 m apart,
        // the first is listed and the second must wait for a later pass.
        if (_rules.IsTraffic && std::ranges::any_of(taken, isNear)) continue;
        taken.push_back(pose.Position);
        points.push_back(point.Get());
    }
}

// Moves the pose to where the point's virtual car is.
bool TransportSpawnSystem::CanInstantiate(Point& point, const PointRecord& record, Pose& pose) {
    double now = Clock::Time();
    IBezierPoint* lane = LaneOf(point);
    bool isSimulated = lane && _splineCullObjectMover.ContainsPointData(*lane);
    float oldProgress = isSimulated ? _splineCullObjectMover.GetCullData(*lane).CullSplineProgress : 0;
    if (isSimulated && !TrySimulateCulledPoint(*lane, now, pose)) return false;
    if (_rules.IsTraffic && !_updatesCullingService->ShouldBeUpdated(pose.Position)) return false;
    if (isSimulated && _updatesCullingService->IsInPlayerRange(pose.Position, MinSpawnDistanceToPlayer)) return false; // it drives on
    // Without a respawn time this compares now with itself and lets the point through.
    if (now < record.RespawnTime.value_or(now)) return false;
    if (point.IsForceSpawn()) return true;

    if (IsPointOverlappingTransport(pose, point.CarPrefab())) {
        if (!isSimulated) return false;
        SplineCullData data = _splineCullObjectMover.GetCullData(*lane); // a virtual car waits behind a real one
        // Only the progress is put back; the new time stays. From 0.40 the car tries 0.45, finds
        // it taken, and tries again from 0.40 a second later.
        data.CullSplineProgress = oldProgress;
        _splineCullObjectMover.UpdateCullData(*lane, data);
        return false;
    }
    // A simulated point needs no test of sight here: it has already been kept clear of the
    // player's surroundings above.
    if (!isSimulated && !point.GuaranteeSpawn() && !CanSpawnFreePoint(pose.Position)) return false;
    return !IsPointOverlappingCharacter(pose, point.CarPrefab());
}

void TransportSpawnSystem::InstantiateTransportIfNeeded(std::vector<Point*>& points) {
    FindInstantiatePoints(points);
    for (Point* point : points) _transportService->BlockCar(Instantiate(*point));
}

// The point must have been added. Nothing is tested again, so the caller answers for the point
// being due.
Car& TransportSpawnSystem::Instantiate(Point& point) {
    PointRecord& record = _points.Get(point);
    Pose pose = point.GetObject().GetPose();
    IBezierPoint* lane = LaneOf(point);
    if (lane && _splineCullObjectMover.ContainsPointData(*lane)) {
        // Simulated directly, because `TrySimulateCulledPoint` would refuse: the point was stepped
        // moments ago in `CanInstantiate`. The result isn't stored, as the virtual car ends here
        // and the real one takes over.
        auto moved = _splineCullObjectMover.Simulate(*lane, Clock::Time(), VirtualCarSpeed(), SimulateAccuracy);
        pose = {moved.Position, moved.Rotation};
        _splineCullObjectMover.RemovePoint(*lane);
    }
    // Wrecks still waiting for their `RemovalTime` would stand inside the new car, so they go now,
    // in sight or not.
    for (const auto& [wreck, old] : _cars)
        if (old.RemovalTime && Distance(wreck->GetPosition(), pose.Position) < CarLength) Destroy(*wreck);
    if (point.IsForceSpawn()) {
        // Empty independent cars are cleared first, so that `FindRoom` has to move aside only for
        // cars that stay.
        DestroyAbandonedTransportInCircle(pose.Position, CarLength);
        pose = FindRoom(pose, point.CarPrefab());
    }
    Car& car = _transportService->InstantiateTransport({.Prefab = &point.CarPrefab(),
        .Position = pose.Position,
        .Rotation = pose.Rotation,
        .IsDelivery = record.IsDelivery,
        .Spline = lane ? lane->TryGetSpline() : nullptr,
        .Material = point.TryGetFixedMaterial()});
    // Set in both cases, because cars are pooled.
    _characterTransportService->SetPassengerThrowAllowed(car, record.IsPassengerThrowAllowed);
    CreateUnit(point, car);
    _cars.Add(car, CarRecord{.Point = point, .DestroyedPrefab = &point.CarDestroyedPrefab()});
    record.Car = car;
    record.RespawnTime.reset();
    return car;
}

void TransportSpawnSystem::CreateUnit(const Point& point, Car& car) {
    TransportUnit& unit = _transportUnitService->CreateUnit(car, point.Health());
    if (point.ShouldHaveHealthBar()) {
        auto& bars = Services::Get<HealthBarService>();
        bars.CreateTransport(car, car.HealthBarTransform(), 1);
        // The handlers keep a reference to the service, which must outlive these subscriptions.
        unit.HealthChanged.Subscribe(car, [&bars](Car& hurt, const HealthChangedContext& change) { bars.OnChangeHealth(hurt, change); });
        unit.Died.Subscribe(car, [&bars](Car& dead) { bars.HideBarOnDeath(dead, true); });
    }
    const CarExplosionConfig& config = _transportService->GetExplosionConfig(car);
    auto smoke = Make<TransportSmokeActivator>(*config.SmokeEffect, car.SmokeTransform(), point.Health(), config.PercentToSmoke);
    unit.HealthChanged.Subscribe(*smoke, &TransportSmokeActivator::OnHealthChanged);
    unit.Died.Subscribe(*smoke, &TransportSmokeActivator::OnDeath);
    // Must come last: the move leaves `smoke` empty, and the subscriptions above still need it.
    // The unit then owns the activator that listens to it.
    unit.Smoke = std::move(smoke);
}

// Removing cars

void TransportSpawnSystem::Update() {
    // A car lost in this pass goes on to the second test at once. A culled one has no delay and
    // was just found out of sight, so it is destroyed in the same pass.
    for (auto& [car, record] : _cars) {
        if (!record.RemovalTime) {
            if (auto reason = FindLoss(*car, record))
                DestroyTransport(*car, *reason);
            else if (IsAbandoned(*car, record))
                Release(*car, *record.Point);
        }
        if (record.RemovalTime && CanVanish(*car, *record.RemovalTime)) Destroy(*car);
    }
}

// Death and drowning come first, so they also take the car the player is using. Only then is the
// player's car, or the one the player is running to, kept from being culled.
std::optional<DestroyTransportReason> TransportSpawnSystem::FindLoss(const Car& car, const CarRecord& record) const {
    using enum DestroyTransportReason;
    if (_transportUnitService->IsDead(car)) return Explode;
    if (_transportService->HasDrowned(car)) return Drown;
    if (IsPlayersCar(car)) return std::nullopt;
    if (Services::TryGet<Player>() && Services::Get<PlayerService>().TryGetTransportAutoRunTarget() == &car) return std::nullopt;
    Vector3 place = car.GetPosition();
    if (!IsOutOfSight(place, *_updatesCullingService)) return std::nullopt; // out of play, it could no longer be entered
    // Parked cars that still have a point are never culled for distance. Independent ones are,
    // also when there is no player.
    bool isLeftBehind =
        record.Point ? _rules.IsTraffic && !_updatesCullingService->ShouldBeUpdated(place) : !IsPlayerWithin(_rules.MaxDistanceToCar, car);
    return isLeftBehind ? std::optional(Cull) : std::nullopt;
}

// If the last occupant leaves at 100 s, the car is abandoned from 105 s, provided the player is
// beyond `MaxDistanceToCar`. The player must exist, because `IsPlayerWithin` is false without one.
bool TransportSpawnSystem::IsAbandoned(const Car& car, const CarRecord& record) const {
    constexpr float staleTransportTimeout = 5; // s
    return _rules.IsTraffic && record.Point && record.LeftEmptyTime && Clock::Time() >= *record.LeftEmptyTime + staleTransportTimeout &&
           Services::TryGet<Player>() && !IsPlayerWithin(_rules.MaxDistanceToCar, car);
}

// From the next update the car is judged as an independent one: it is culled when out of sight,
// unless the player has come back within range.
void TransportSpawnSystem::Release(Car& car, const Point& point) {
    _points.Get(point).RespawnTime = Clock::Time() + RespawnDelay;
    SetIndependent(car);
}

bool TransportSpawnSystem::CanVanish(const Car& car, double removalTime) const {
    return Clock::Time() >= removalTime && IsOutOfSight(car.GetPosition(), *_updatesCullingService);
}

void TransportSpawnSystem::SetIndependent(Car& car) {
    // The point's side goes first, because `TryGetPoint` reads the car's side. No respawn time is
    // set here, so the point may get a new car at once.
    if (Point* point = TryGetPoint(car)) _points.Get(*point).Car = nullptr;
    if (CarRecord* record = _cars.Find(car)) record->Point = nullptr;
}

void TransportSpawnSystem::DestroyTransport(Car& car, DestroyTransportReason reason) {
    constexpr float wreckStay = 5; // s
    using enum DestroyTransportReason;
    CarRecord& record = _cars.Get(car);
    // Copied before `SetIndependent` clears it in the record, since the steps below still need the
    // point.
    Ref<Point> point = record.Point;
    // A car already out of play has been announced, so destroying its wreck with `Force` raises
    // nothing more.
    if (!record.RemovalTime) CarLeaving.Raise(car, point.Get());
    SetIndependent(car);
    // `Destroy` removes the record, so `record` must not be used after it; it also does the
    // clean-up that the lines below would do.
    if (reason == Force) return Destroy(car);

    IBezierPoint* lane = point ? LaneOf(*point) : nullptr;
    // A culled car drives on virtually from where it stood, without a respawn delay; after an
    // explosion or drowning the point waits instead.
    if (lane && reason == Cull) _splineCullObjectMover.TryAddPoint(*lane, car.GetPosition(), true, Clock::Time());
    if (point && reason != Cull) _points.Get(*point).RespawnTime = Clock::Time() + RespawnDelay;
    _characterTransportService->ScheduleInstantExit(car, 0, 0);
    _transportService->UnblockCar(car);
    if (reason == Explode) Services::Get<TransportDeathService>().PlayWithExplosion(car, *record.DestroyedPrefab);
    _transportUnitService->RemoveUnit(car);
    // A car that explodes at 40 s may vanish from 45 s, and then only out of sight.
    record.RemovalTime = Clock::Time() + (reason == Explode || reason == Drown ? wreckStay : 0);
}

// Anyone still on board would be switched off with the car.
void TransportSpawnSystem::Destroy(Car& car) {
    // With the record gone first, exits caused by the next lines find nothing to note in
    // `NoteOccupants`.
    _cars.Remove(car);
    _characterTransportService->Clear(car);
    _characterTransportService->ScheduleInstantExit(car, 0, 0);
    _transportUnitService->RemoveUnit(car);
    Services::Get<HealthBarService>().Destroy(car);
    Services::Get<TransportDeathService>().Cleanup(car);
    _transportService->DestroyCar(car);
}

void TransportSpawnSystem::ForceDestroy(Point& point) {
    if (Car* car = TryGetSpawnedTransport(point)) DestroyTransport(*car, DestroyTransportReason::Force);
}

// Takes wrecks and occupied cars as well; a car exactly at the radius counts as inside.
void TransportSpawnSystem::DestroyTransportInCircle(Vector3 center, float radius, const Car* except) {
    for (const auto& [car, record] : _cars)
        if (car.Get() != except && Distance(car->GetPosition(), center) <= radius) DestroyTransport(*car, DestroyTransportReason::Force);
}

void TransportSpawnSystem::DestroyAbandonedTransportInCircle(Vector3 center, float radius) {
    for (const auto& [car, record] : _cars)
        if (!record.Point && Distance(car->GetPosition(), center) <= radius && _characterTransportService->IsEmpty(*car))
            DestroyTransport(*car, DestroyTransportReason::Force);
}

} // namespace Vantor
