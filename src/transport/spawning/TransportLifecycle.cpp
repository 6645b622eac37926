/*
 * Turns what the spawn system finds into cars made and cars removed. A new car is blocked as soon
 * as it exists, and each removal here first sends the occupants out and lifts that block. Cars
 * that belong to a point go in two steps: `Update` only lists their points with a reason, and
 * `DestroyPoints` removes them later, so the owner can act on the list in between.
 */
#include "transport/spawning/TransportLifecycle.h"

#include "transport/seats/CharacterTransportService.h"
#include "transport/service/TransportService.h"

namespace Vantor {

// Hands the car back so that the call can stand as an argument: the exit and the unblocking are
// then done before the spawn system takes the car.
static Car& PrepareTransportDestroy(Car& car) {
    Services::Get<CharacterTransportService>().ScheduleInstantExit(car, 0, 0);
    Services::Get<TransportService>().UnblockCar(car);
    return car;
}

void TransportLifecycle::InstantiateTransportIfNeeded(std::vector<SpawnedTransport>& spawnedTransport, bool withCulling) {
    std::vector<ITransportSpawnPoint*> points;
    _transportSpawnSystem.FindInstantiatePoints(points, withCulling);
    for (ITransportSpawnPoint* point : points) {
        Car& car = _transportSpawnSystem.Instantiate(*point);
        Services::Get<TransportService>().BlockCar(car);
        spawnedTransport.push_back({&car, point});
    }
}

void TransportLifecycle::Update(std::vector<DestroyingPoint>& destroyingPoints, bool withCulling) {
    TransportSpawnSystem& system = _transportSpawnSystem;
    std::vector<ITransportSpawnPoint*> points;
    std::vector<Car*> cars;
    std::vector<TransportSpawnSystem::DeadTransport> deadCars;
    auto addPoints = [&](DestroyTransportReason reason) { // the first reason found for a point stays
        for (ITransportSpawnPoint* point : points)
            if (!Contains(destroyingPoints, point, &DestroyingPoint::Point)) destroyingPoints.push_back({point, reason});
    };
    destroyingPoints.clear();

    // Explode is looked for before Drown and Cull, so a point whose car is both dead and drowned
    // is listed once, as Explode.
    system.FindDeadPoints(points);
    addPoints(DestroyTransportReason::Explode);
    system.FindDeadTransport(deadCars);
    for (auto [car, wreck] : deadCars) system.ExplodeTransport(PrepareTransportDestroy(*car), *wreck);

    system.FindDrownSpawnPoints(points);
    addPoints(DestroyTransportReason::Drown);
    system.FindDrownCars(cars);
    for (Car* car : cars) system.DrownTransport(PrepareTransportDestroy(*car));

    if (withCulling) {
        system.FindCulledPointsByCarDistance(points, _maxDistanceToCar);
        addPoints(DestroyTransportReason::Cull);
    }
    // This call gets the distance squared, the one above the plain distance: for 30 m, 900 and 30.
    // It also runs without culling.
    system.FindCulledIndependentTransport(cars, _maxDistanceToCar * _maxDistanceToCar);
    for (Car* car : cars) system.CullIndependentTransport(PrepareTransportDestroy(*car));
}

void TransportLifecycle::DestroyPoints(std::span<const DestroyingPoint> destroyingPoints) {
    for (auto [point, reason] : destroyingPoints) {
        // The car is fetched through its point, so a listed point must still have its car when
        // this runs.
        PrepareTransportDestroy(_transportSpawnSystem.GetSpawnedTransport(*point));
        switch (reason) {
        case DestroyTransportReason::Cull: _transportSpawnSystem.CullTransportIfPossible(*point); break;
        case DestroyTransportReason::Drown: _transportSpawnSystem.DrownTransport(*point); break;
        case DestroyTransportReason::Explode: _transportSpawnSystem.ExplodeTransport(*point); break;
        case DestroyTransportReason::Force: _transportSpawnSystem.ForceDestroy(*point); break;
        default: throw OutOfRange("reason");
        }
    }
}

} // namespace Vantor
