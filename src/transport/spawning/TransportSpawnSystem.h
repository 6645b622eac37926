#pragma once

#include "city_life/population/SplineCullObjectMover.h"
#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "transport/spawning/ITransportSpawnPoint.h"

#include <optional>
#include <span>
#include <string>
#include <vector>

namespace Vantor {

class CharacterTransportService;
class TransportService;
class TransportUnitService;
class UpdatesCullingService;

// Makes cars at spawn points and removes them again: for traffic, quests, races and the player's own car. Each of those services owns one,
// made in its start hook, and decides when each operation runs. A lane point without a car drives on virtually along its lane.
// It follows the car events itself to know when a point's car was left empty. Lists that are passed in are cleared first.
class TransportSpawnSystem final : public Owner {
public:
    using Point = ITransportSpawnPoint;

    struct DeadTransport {
        Vantor::Car* Car;
        const Object* DestroyedCarPrefab;
    };

    TransportSpawnSystem();

    // Points
    void AddPoint(Point& point, bool isDelivery, bool isPassengerThrowAllowed);

    void RemovePoint(Point& point); // detach or destroy its car first

    bool Contains(const Point& point) const { return _pointContexts.Contains(point); }

    int GetPointCount() const { return int(_pointContexts.size()); }

    void SetPoints(std::span<Point* const> points);
    void SetActiveStateToPoints(std::span<const std::string> pointIds, bool isActive);

    // Making cars
    void ReturnRespawnedPointsToSimulation();
    void FindInstantiatePoints(std::vector<Point*>& points, bool withCulling);
    Car& Instantiate(Point& point);

    // Which car belongs to which point
    Car& GetSpawnedTransport(const Point& point) const { return *_spawnedTransport.Get(point); }

    Car* TryGetSpawnedTransport(const Point& point) const;

    bool HasSpawnedTransport(const Point& point) const { return _spawnedTransport.Contains(point); }

    bool IsSpawnedTransport(const Car& car) const { return TryGetPoint(car); }

    bool IsIndependentTransport(const Car& car) const;
    Point* TryGetPoint(const Car& car) const;
    Point& GetPoint(const Car& car) const;
    bool ContainsCar(std::span<Point* const> points, const Car& spawnedCar) const;
    void GetSpawnedPoints(std::vector<Point*>& points) const;
    void GetSpawnedTransport(std::vector<Car*>& cars) const;
    std::optional<Vector3> TryGetSimulatedPosition(Point& point); // advances the virtual car

    // Cars that should go
    void FindCulledPoints(std::vector<Point*>& points) const;
    void FindCulledPointsByCarDistance(std::vector<Point*>& points, float maxDistanceCarToPoint) const;
    void FindStalePoints(std::vector<Point*>& points) const;
    void FindDeadPoints(std::vector<Point*>& points) const;
    void FindDrownSpawnPoints(std::vector<Point*>& points) const;
    void FindCulledIndependentTransport(std::vector<Car*>& cars, float sqrDistance) const;
    void FindDeadTransport(std::vector<DeadTransport>& cars) const;
    void FindDrownCars(std::vector<Car*>& cars) const;

    // Removing the car of a point. All but `ForceDestroy` only queue it.
    void CullTransportIfPossible(Point& point); // not while the player sits in it
    void DestroyStaleTransport(Point& point);
    void ExplodeTransport(Point& point);
    void DrownTransport(Point& point);
    void ForceDestroy(Point& point);

    // Independent cars: detached from their points
    void SetIndependent(Car& car);
    void CullIndependentTransport(Car& car);
    void DrownTransport(Car& car);
    void ExplodeTransport(Car& car, const Object& destroyedCarPrefab);
    void DestroyAbandonedTransportInCircle(Vector3 center, float radius); // wrecks, and released cars that are empty
    void DestroyIndependentTransportInCircle(Vector3 center, float radius);
    void RemoveTransport(Car& car);

    void DestroyDeadCars(double now); // once a late frame: queued cars that are due, out of view and away from the player

private:
    struct PointContext {
        bool IsDelivery = false, IsPassengerThrowAllowed = false;
    };

    struct DisabledPointContext {
        Ref<ITransportSpawnPoint> Point;
        TransportSpawnSystem::PointContext PointContext;
    };

    void OnTransportEntering(const Car& car);
    void SetTransportExitTimeIfNeeded(const Car& car);

    bool IsTransportPointCulled(Vector3 position, const std::string* playerDistrictId) const;
    bool CanSpawnFreePoint(Vector3 position) const;
    bool IsPointOverlappingTransport(const Pose& pose, const Car& prefab) const;
    bool TrySimulateCulledPoint(IBezierPoint& lane, double now, Pose& pose);
    bool CanInstantiate(Point& point, bool withCulling, const std::string* playerDistrictId);
    Car& InstantiateTransport(Point& point, const Pose& pose);
    void CreateUnit(const Point& point, Car& car);

    template <class F> void FindPoints(std::vector<Point*>& points, F matches) const;
    template <class F> void FindIndependent(std::vector<Car*>& cars, F matches) const;
    template <class F> void DestroyIndependentWhere(F matches);
    Car& TakeCar(Point& point);
    void TakeIndependent(Car& car);
    void Queue(Car& car, float wait);
    void Destroy(Car& car);

    OrderedMap<Ref<Point>, PointContext> _pointContexts; // the enabled points
    OrderedMap<std::string, DisabledPointContext> _disabledPoints;
    OrderedMap<Ref<Point>, Ref<Car>> _spawnedTransport;
    OrderedMap<Ref<Car>, const Object*> _spawnedIndependentTransport; // with their wreck templates
    OrderedMap<Ref<Car>, double> _deadCars; // queued, with the game time from which they may go
    OrderedMap<Ref<Point>, double> _respawnGameTimes, _transportExitGameTimes;
    SplineCullObjectMover _splineCullObjectMover;

    Uses<TransportService> _transportService;
    Uses<TransportUnitService> _transportUnitService;
    Uses<CharacterTransportService> _characterTransportService;
    Uses<UpdatesCullingService> _updatesCullingService;
};

} // namespace Vantor
