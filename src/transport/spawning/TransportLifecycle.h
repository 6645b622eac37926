#pragma once

#include "transport/spawning/TransportSpawnSystem.h"

#include <vector>

namespace Vantor {

enum class DestroyTransportReason { Cull, Drown, Explode, Force };

// Drives a spawn system for a service whose cars stand parked: makes the cars that are due, and removes those that are dead, drowned or
// left far behind. The owner calls `Update`, `DestroyPoints` and the spawn system's `DestroyDeadCars` late in every frame.
class TransportLifecycle {
public:
    struct SpawnedTransport {
        Vantor::Car* Car;
        ITransportSpawnPoint* Point;
    };

    struct DestroyingPoint {
        ITransportSpawnPoint* Point;
        DestroyTransportReason Reason;
    };

    TransportLifecycle(TransportSpawnSystem& transportSpawnSystem, float maxDistanceToCar)
        : _transportSpawnSystem(transportSpawnSystem), _maxDistanceToCar(maxDistanceToCar) {}

    void InstantiateTransportIfNeeded(std::vector<SpawnedTransport>& spawnedTransport, bool withCulling);
    // Lists the points whose cars must go, each once. Independent cars are removed at once.
    void Update(std::vector<DestroyingPoint>& destroyingPoints, bool withCulling);
    void DestroyPoints(std::span<const DestroyingPoint> destroyingPoints);

private:
    TransportSpawnSystem& _transportSpawnSystem;
    float _maxDistanceToCar; // m
};

} // namespace Vantor
