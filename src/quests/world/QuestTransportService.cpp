/*
 * Keeps a car at the spawn point of each id that is requested and loaded, and replaces cars the
 * player can no longer enter. Requests and points are stored separately, and whichever comes
 * second hands the point to the spawn system. OnUpdate creates the cars and turns the guidance to
 * them; OnLateUpdate updates the spawn system and then checks the requested cars. When a car
 * leaves its point, the guidance returns to the spawn point until the next car.
 */
#include "quests/world/QuestTransportService.h"

#include "platform/navigation/Navigation.h"
#include "platform/time/Clock.h"
#include "player/vehicles/BlockedDoorValidator.h"
#include "quests/world/QuestTransportSpawnPoint.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
#include "transport/seats/CharacterTransportService.h"
#include "transport/service/TransportService.h"
#include "transport/spawning/TransportSpawnSystem.h"
#include "vehicles/body/Car.h"
#include "world/streaming/LevelPreprocessConfig.h"
#include "world/streaming/SceneRootsProvider.h"

#include <algorithm>
#include <array>
#include <utility>

namespace Vantor {

// The cast holds because AddIfRequested is the only place that adds points to this spawn system,
// and it takes a QuestTransportSpawnPoint.
static const std::string& QuestCarIdOf(const ITransportSpawnPoint& point) {
    return static_cast<const QuestTransportSpawnPoint&>(point).Id();
}

QuestTransportService::QuestTransportService() = default;
QuestTransportService::~QuestTransportService() = default;

void QuestTransportService::OnStart() {
    _transportSpawnSystem = Make<TransportSpawnSystem>(TransportSpawnRules{.MaxDistanceToCar = 15});
    // The car goes back to the pool, and would take the guidance with it.
    _transportSpawnSystem->CarLeaving.Subscribe(*this, [this](Car&, ITransportSpawnPoint* point) {
        // Without a point there is no id to look up. An id that has no guidance is ignored by
        // Move.
        if (point) _transportAttraction.Move(QuestCarIdOf(*point), nullptr);
    });
    // The spawn system has to exist by now, since Apply may hand it a loaded point at once.
    for (const auto* step : Services::Get<QuestLineStateService>().FindDone<SetEnabledTransportSpawnConfig>()) Apply(*step);
}

void QuestTransportService::AddScene(Scene scene) {
    for (QuestTransportSpawnPoint* point : FindAllPlaced<QuestTransportSpawnPoint>(scene)) {
        // The first point keeps the id; a later one is only logged and gets no car from this
        // service.
        if (_spawnPointsById.Contains(point->Id())) {
            LogError("Two quest cars have the id " + point->Id());
            continue;
        }
        _spawnPointsById.Add(point->Id(), point);
        AddIfRequested(*point);
    }
}

void QuestTransportService::AddIfRequested(QuestTransportSpawnPoint& point) {
    if (const QuestTransportRequest* request = _requests.Find(point.Id()))
        _transportSpawnSystem->AddPoint(point, request->IsDelivery, request->IsPassengerThrowAllowed);
}

// Requests

void QuestTransportService::Apply(const SetEnabledTransportSpawnConfig& step) {
    // A finished or running step that turns a point off leaves the car open to the player unless
    // the step destroys it.
    step.Enabled ? EnablePoint(step.Id, false, step.IsPassengerThrowAllowed) : DisablePoint(step.Id, step.DestroysCar(), true);
}

void QuestTransportService::EnablePoint(const std::string& id, bool needHack, bool isPassengerThrowAllowed) {
    // A repeated request keeps the first one's flags and its running ShutTime.
    if (_requests.Contains(id)) return;
    // needHack is stored as IsDelivery, and ShutTime starts at 0.
    _requests.Add(id, QuestTransportRequest{needHack, isPassengerThrowAllowed});
    if (auto point = _spawnPointsById.ValueOr(id)) AddIfRequested(*point);
}

void QuestTransportService::DisablePoint(const std::string& id, bool forceDestroy, bool isAvailableToSeat) {
    Ref<QuestTransportSpawnPoint> point = _spawnPointsById.ValueOr(id);
    // Remove runs before the point is tested, so a request is withdrawn even if its point isn't
    // loaded. Otherwise the car would appear once the point loads.
    if (!_requests.Remove(id) || !point) return;
    if (forceDestroy) {
        _transportSpawnSystem->ForceDestroy(*point);
    } else if (Car* car = TryGetTransport(id)) {
        // The released car no longer stands for this id, so its guidance goes back to the spawn
        // point first.
        _transportAttraction.Move(id, nullptr);
        _transportSpawnSystem->SetIndependent(*car);
        if (!isAvailableToSeat) Services::Get<TransportService>().SetCarAvailableToSeat(*car, false);
    }
    // Done last, because the steps above still find the car through its point.
    _transportSpawnSystem->RemovePoint(*point);
}

void QuestTransportService::EnableAttraction(const std::string& id, const NavigationLayer& navigationLayer, NavigationType navigationType) {
    // Without a car the guidance starts at the spawn point, and OnUpdate moves it once a car has
    // been made.
    _transportAttraction.Enable(id, TryGetTransport(id), navigationLayer, navigationType);
}

// Cars

Car* QuestTransportService::TryGetTransport(std::string_view id) const {
    Ref<QuestTransportSpawnPoint> point = _spawnPointsById.ValueOr(id);
    return point ? _transportSpawnSystem->TryGetSpawnedTransport(*point) : nullptr;
}

Car& QuestTransportService::GetTransport(std::string_view id) const {
    if (Car* car = TryGetTransport(id)) return *car;
    throw OutOfRange("id: " + std::string(id));
}

bool QuestTransportService::IsQuestCar(const Car& car) const {
    return _transportSpawnSystem->IsSpawnedTransport(car) || _transportSpawnSystem->IsIndependentTransport(car);
}

Vector3 QuestTransportService::GetSpawnPointPosition(std::string_view id) const {
    return Services::Get<LevelPreprocessConfig>().GetQuestTransportSpawnPosition(id);
}

void QuestTransportService::UnblockCar(std::string_view id) {
    if (Car* car = _transportSpawnSystem->TryGetSpawnedTransport(*_spawnPointsById.Get(id)))
        Services::Get<TransportService>().UnblockCar(*car);
}

void QuestTransportService::DestroyCar(QuestTransportSpawnPoint& point) { _transportSpawnSystem->ForceDestroy(point); }

void QuestTransportService::DestroyTransportInCircle(Vector3 center, float radius, std::string_view exceptId) {
    for (const auto& [id, point] : _spawnPointsById) {
        Car* car = id == exceptId ? nullptr : TryGetTransport(id);
        // Only cars with a live request are handled here, because only those may return later. The
        // edge counts as inside: with a radius of 10, a car at exactly 10 is cleared and one at
        // 10.1 stays.
        if (!car || !_requests.Contains(id) || Distance(car->GetPosition(), center) > radius) continue;
        _transportSpawnSystem->ForceDestroy(*point);
        // Taking the point out keeps the spawn system from making a new car in the cleared circle.
        // The request itself stays, and ReturnClearedCars relies on it.
        _transportSpawnSystem->RemovePoint(*point);
        _clearedIds.push_back(id);
    }
    // The spawn system clears its own cars in the circle too, so the excepted car has to be named
    // again; it is null if that car doesn't exist.
    _transportSpawnSystem->DestroyTransportInCircle(center, radius, TryGetTransport(exceptId));
}

// The quest of a cleared car may have ended or started again meanwhile.
void QuestTransportService::ReturnClearedCars() {
    // The list is emptied before the loop, so each clearing is undone once and a second call does
    // nothing.
    for (const std::string& id : std::exchange(_clearedIds, {})) {
        // The lookup finds its point: the ids were taken from this table, and nothing here removes
        // entries from it.
        QuestTransportSpawnPoint& point = *_spawnPointsById.Get(id);
        // A quest that started again has already added its point, so it is skipped. If the quest
        // ended, AddIfRequested finds no request and the point stays empty.
        if (!_transportSpawnSystem->Contains(point)) AddIfRequested(point);
    }
}

// Every frame

void QuestTransportService::OnUpdate() {
    std::vector<ITransportSpawnPoint*> points;
    // Fills the list with the points that need their guidance turned to a car.
    _transportSpawnSystem->InstantiateTransportIfNeeded(points);
    for (const ITransportSpawnPoint* point : points)
        _transportAttraction.Move(QuestCarIdOf(*point), _transportSpawnSystem->TryGetSpawnedTransport(*point));
}

// The conditions of the player's button (`PlayerEnterTransportLookup`), wherever the player comes from. A walk can also end well above the
// ground: a car that stands on another one can still be entered.
static bool CanBeEntered(const Car& car) {
    // One usable door is enough, whether the driver's or the passenger's.
    return std::ranges::any_of(std::array{false, true}, [&car](bool isPassengerDoor) {
        Vector3 feet = car.Doors().GetDoor(isPassengerDoor).EnterPoint->Position();
        // The path from the spot to itself is only tried when no walkable ground is found within
        // the margin, which is the case of a car on top of another one.
        return BlockedDoorValidator::IsReachable(car, feet) &&
               (Navigation::Nearest(feet, BlockedDoorValidator::GroundMargin) || Navigation::HasPath(feet, feet, {}, 1));
    });
}

// A quest would fail or wait forever for a car that was left where the player can't get in. One on its roof is replaced at once, like one
// that has sunk. One between two walls, or on its nose against the quay, gets some time: traffic may drive on, or the player break a crate.
void QuestTransportService::OnLateUpdate() {
    constexpr float patience = 30; // s
    const auto& seats = Services::Get<CharacterTransportService>();
    _transportSpawnSystem->Update();
    for (auto& [id, request] : _requests) {
        Car* car = TryGetTransport(id);
        // A car with a driver, or with somebody getting in or out, is left alone however it
        // stands. This flag also implies that the car exists, which the lines below depend on.
        bool isDriverless = car && !seats.HasDriver(*car) && !seats.HasTransitioningCharacter(*car);
        // Only unbroken time counts: after 29 s shut, a single frame with a usable door sets it
        // back to 0.
        request.ShutTime = isDriverless && !CanBeEntered(*car) ? request.ShutTime + Clock::Delta() : 0;
        // A bad rotation skips the wait. The request and the point both stay, so the spawn system
        // can supply a new car. CarLeaving only moves guidance and doesn't touch _requests, so the
        // loop may go on.
        if (isDriverless && (request.ShutTime > patience || Services::Get<TransportService>().IsTransportAtBadRotation(*car)))
            _transportSpawnSystem->DestroyTransport(*car, DestroyTransportReason::Drown);
    }
}

} // namespace Vantor
