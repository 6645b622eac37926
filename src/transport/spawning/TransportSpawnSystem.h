#pragma once

#include "core/services/Services.h"
#include "platform/base/Event.h"
#include "platform/base/Tables.h"
#include "transport/spawning/ITransportSpawnPoint.h"
#include "transport/spawning/SplineCullObjectMover.h"

#include <optional>
#include <span>
#include <string>
#include <vector>

namespace Vantor {

class CharacterTransportService;
class TransportService;
class TransportUnitService;
class UpdatesCullingService;

enum class DestroyTransportReason { Cull, Drown, Explode, Force };

// How the cars of one spawn system come and go.
struct TransportSpawnRules {
    float MaxDistanceToCar = 0; // m from the player at which an independent car is removed
    bool IsTraffic = false; // cars live only in the simulated square around the player; other cars stand parked until they are lost
};

// Makes cars at spawn points and removes them again. Traffic, quest cars, races and the player's own car have one system each, which their
// service makes in its start hook and updates late in every frame. A lane point without a car drives on virtually along its lane.
class TransportSpawnSystem final : public Owner {
public:
    using Point = ITransportSpawnPoint;

    explicit TransportSpawnSystem(TransportSpawnRules rules);

    Event<Car&, Point*> CarLeaving; // before a car is taken out of play, for whatever reason. Independent cars have no point

    // Removes cars that are wrecked, drowned or left behind. They stay in sight for a while, unless the player looks away.
    void Update();

    // Points
    void AddPoint(Point& point, bool isDelivery, bool isPassengerThrowAllowed);
    void RemovePoint(Point& point); // detach or destroy its car first
    bool Contains(const Point& point) const;
    void SetActiveStateToPoints(std::span<const std::string> pointIds, bool isActive); // also for points that are added later

    // Making cars
    void ReturnRespawnedPointsToSimulation();
    void FindInstantiatePoints(std::vector<Point*>& points); // clears the list first
    void InstantiateTransportIfNeeded(std::vector<Point*>& points); // parks a car at each due point, and lists these points
    Car& Instantiate(Point& point);

    // Which car belongs to which point
    Car* TryGetSpawnedTransport(const Point& point) const;

    bool HasSpawnedTransport(const Point& point) const { return TryGetSpawnedTransport(point); }

    Point* TryGetPoint(const Car& car) const;

    bool IsSpawnedTransport(const Car& car) const { return TryGetPoint(car); }

    bool IsPlayersCar(const Car& car) const; // the player sits in it, or is getting in or out

    bool IsIndependentTransport(const Car& car) const;
    std::optional<Vector3> TryGetSimulatedPosition(Point& point); // advances the virtual car; not used in this city

    // Removing cars
    void SetIndependent(Car& car); // detaches it from its point, which may then get another
    void DestroyTransport(Car& car, DestroyTransportReason reason); // at once with `Force`, otherwise when the player doesn't see it
    void ForceDestroy(Point& point); // its car, if it has one
    void DestroyTransportInCircle(Vector3 center, float radius, const Car* except = nullptr); // at once

private:
    struct PointRecord {
        bool IsAdded = false, IsSwitchedOff = false;
        bool IsDelivery = false, IsPassengerThrowAllowed = false;
        Ref<Vantor::Car> Car;
        std::optional<double> RespawnTime; // game time before which it gets no car, after it has lost one
    };

    struct CarRecord {
        Ref<ITransportSpawnPoint> Point; // null: independent, or out of play
        const Object* DestroyedPrefab = nullptr; // the wreck
        std::optional<double> LeftEmptyTime; // game time at which the last occupant got out
        std::optional<double> RemovalTime; // set once it is out of play: the game time from which it may vanish
    };

    static bool IsEnabled(const PointRecord& record) { return record.IsAdded && !record.IsSwitchedOff; }

    void NoteOccupants(const Car& car);

    bool CanSpawnFreePoint(Vector3 position) const;
    bool IsPointOverlappingTransport(const Pose& pose, const Car& prefab) const;
    bool TrySimulateCulledPoint(IBezierPoint& lane, double now, Pose& pose);
    bool CanInstantiate(Point& point, const PointRecord& record, Pose& pose);
    void CreateUnit(const Point& point, Car& car);

    std::optional<DestroyTransportReason> FindLoss(const Car& car, const CarRecord& record) const;
    bool IsAbandoned(const Car& car, const CarRecord& record) const;
    void Release(Car& car, const Point& point); // the point gets another car, and the player may come back for this one
    bool CanVanish(const Car& car, double removalTime) const;
    void Destroy(Car& car);
    void DestroyAbandonedTransportInCircle(Vector3 center, float radius); // wrecks, and independent cars that are empty

    TransportSpawnRules _rules;
    OrderedMap<Ref<Point>, PointRecord> _points;
    OrderedMap<Ref<Car>, CarRecord> _cars;
    OrderedSet<std::string> _switchedOffIds;
    SplineCullObjectMover _splineCullObjectMover;

    Uses<TransportService> _transportService;
    Uses<TransportUnitService> _transportUnitService;
    Uses<CharacterTransportService> _characterTransportService;
    Uses<UpdatesCullingService> _updatesCullingService;
};

} // namespace Vantor
