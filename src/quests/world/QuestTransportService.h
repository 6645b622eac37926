#pragma once

#include "core/services/Hooks.h"
#include "platform/scene/Scenes.h"
#include "quests/world/QuestTransportAttraction.h"
#include "world/streaming/SceneReceivers.h"

namespace Vantor {

class QuestTransportSpawnPoint;
class TransportSpawnSystem;
struct SetEnabledTransportSpawnConfig;

// The cars of quests, races and jobs. A requested car stands at its spawn point however far away the player is, and comes back when it is
// wrecked. Ask for it by its id each time: it may not exist yet, or may have been replaced.
class QuestTransportService final : public Owner,
                                    public IService,
                                    public ISceneReceiver,
                                    public IStart,
                                    public IUpdate,
                                    public ILateUpdate {
public:
    QuestTransportService();
    ~QuestTransportService() override;

    void AddScene(Scene scene) override;

    void EnablePoint(const std::string& id, bool needHack, bool isPassengerThrowAllowed); // a second request changes nothing
    // Without `forceDestroy` the car stays until the player is 15 m away from it.
    void DisablePoint(const std::string& id, bool forceDestroy, bool isAvailableToSeat);

    void Apply(const SetEnabledTransportSpawnConfig& step);

    Car* TryGetTransport(std::string_view id) const;
    Car& GetTransport(std::string_view id) const; // throws OutOfRange if there is no car
    bool IsQuestCar(const Car& car) const; // released cars count too

    Vector3 GetSpawnPointPosition(std::string_view id) const; // works before its level part has loaded

    void EnableAttraction(const std::string& id, const NavigationLayer& navigationLayer, NavigationType navigationType);

    void DisableAttraction(const std::string& id) { _transportAttraction.Disable(id); }

    void UnblockCar(std::string_view id); // lets a new car be pushed; throws KeyNotFound for an unknown id
    void DestroyCar(QuestTransportSpawnPoint& point);
    // Requested cars stay away until `ReturnClearedCars`, and the guidance waits at their spawn points.
    void DestroyTransportInCircle(Vector3 center, float radius, std::string_view exceptId);
    void ReturnClearedCars();

    void OnStart() override;
    void OnUpdate() override;
    void OnLateUpdate() override;

private:
    struct QuestTransportRequest {
        bool IsDelivery = false, IsPassengerThrowAllowed = false;
        float ShutTime = 0; // s for which the car has stood without a driver where the player can't get in
    };

    void AddIfRequested(QuestTransportSpawnPoint& point);

    OrderedMap<std::string, Ref<QuestTransportSpawnPoint>> _spawnPointsById;
    OrderedMap<std::string, QuestTransportRequest> _requests; // a point spawns while it is both loaded and requested
    std::vector<std::string> _clearedIds;
    Own<TransportSpawnSystem> _transportSpawnSystem;
    QuestTransportAttraction _transportAttraction;
};

} // namespace Vantor
