/*
 * Keeps a traffic driver in one of two records at a time. While it is seated, its context is part
 * of the car's entry; once out, it moves to the released drivers, keyed by the character, with a
 * time to vanish. Scene calls and point ids feed the spawn system, and the regular updates act on
 * the points it returns.
 */
#pragma once

#include "bandits/spawning/NpcContext.h"
#include "city_life/citizens/CitizenNpcBehaviour.h"
#include "core/services/FrameSkipper.h"
#include "core/services/Hooks.h"
#include "transport/spawning/TrafficTransportSpawnPoint.h"
#include "transport/spawning/TransportSpawnSystem.h"
#include "world/streaming/SceneReceivers.h"

#include <optional>
#include <span>
#include <string>
#include <vector>

namespace Vantor {

class CharacterUnitService;

// Keeps cars on the roads around the player: runs the spawn system, seats a citizen in each car, and looks after drivers that were thrown
// out.
class TrafficTransportService final : public Owner,
                                      public IService,
                                      public IStart,
                                      public IUpdate,
                                      public ILateUpdate,
                                      public ISceneReceiver,
                                      public ISceneContent {
public:
    using DriverContext = NpcContext<CitizenNpcBehaviour>;

    // Made along with the car and dropped when it leaves. An empty driver means a car that was
    // spawned without one, or a driver already out.
    struct TrafficTransportContext {
        Ref<TrafficTransportSpawnPoint> Point;
        std::optional<DriverContext> Driver; // while it sits in the car
    };

    struct ReleasedDriver {
        DriverContext Context;
        // Game time in seconds, set to five seconds after the exit; a death that has started
        // overrides it.
        double DestroyGameTime;
    };

    void OnStart() override;
    void OnUpdate() override;
    void OnLateUpdate() override;
    void AddScene(Scene scene) override;
    void SetSceneActive(Scene scene, bool isActive) override;

    void SetActiveTransportPoints(std::span<const std::string> pointIds, bool isActive);
    void DestroyTransportInCircle(Vector3 center, float radius);
    // Null if the car is not, or no longer, kept by this service.
    TrafficTransportSpawnPoint* TryGetSpawnPoint(const Car& car) const;

    const OrderedMap<Ref<Car>, TrafficTransportContext>& Cars() const { return _transportContexts; }

    const OrderedMap<Ref<Character>, ReleasedDriver>& ReleasedDrivers() const { return _releasedDrivers; }

private:
    void Instantiate(TrafficTransportSpawnPoint& point);
    DriverContext SeatDriver(const TrafficTransportSpawnPoint& point, Car& car);
    void OnCarExited(const TransportExitEventArgs& args);

    void OnCarLeaving(Car& car); // forgets it, empties it and removes its driver
    void UpdateReleasedDrivers();
    void RemoveDriver(DriverContext& driver);
    void RemoveReleasedDriver(Character& character);
    Routine DeathRoutine(Ref<Character> character);

    Uses<CharacterTransportService> _characterTransportService;
    Uses<CharacterUnitService> _characterUnitService;
    // Empty until OnStart makes it.
    Own<TransportSpawnSystem> _spawnSystem;
    OrderedMap<Scene, std::vector<Ref<TrafficTransportSpawnPoint>>> _spawnPointsByScene;
    OrderedMap<Ref<Car>, TrafficTransportContext> _transportContexts; // by car, since a stolen car outlives its point
    // An entry ends with the driver's return to the character pool.
    OrderedMap<Ref<Character>, ReleasedDriver> _releasedDrivers;
    FrameSkipper _frameSkipper;
};

} // namespace Vantor
