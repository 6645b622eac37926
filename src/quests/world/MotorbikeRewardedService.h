#pragma once

#include "core/services/FrameSkipper.h"
#include "economy/world_items/WorldOfferService.h"
#include "platform/content/Content.h"

#include <string>

namespace Vantor {

class Car;
class PlayerManualSpawnCarService;
class QuestTransportService;

struct MotorbikeRewardedConfig {
    float ActiveTimeSeconds = 0;
    float MaxShowDistance = 0; // m
    float TimeToStartBlink = 0; // seconds before the end
};

// Lends motorbikes, which stand at quest car points, as the player's own vehicle for a while. Every level load offers them again.
class MotorbikeRewardedService final : public WorldOfferService, public ISceneContent {
public:
    MotorbikeRewardedService();

    void TrySpawnBike(const std::string& spawnPointId) { TrySpawn(spawnPointId); }

    bool IsOffered(std::string_view spawnPointId) const override;

    bool IsActive() const override { return _timeLeft.has_value(); }

    void OnStart() override;
    void AddScene(Scene loadedScene) override;

    void SetSceneActive(Scene, bool) override { _fastUpdateTicks = 60; }

private:
    struct Bike {
        Ref<Car> Vehicle; // null until a refresh has seen it
        bool IsLent = false;
    };

    void SpawnPassed() override;
    void Spawn(const std::string& id) override;
    void Update() override;

    void ShowOffer(const Component& point) override { ShowOverhead(point, 2, _config.MaxShowDistance); }

    Routine Give(std::string id) override;
    void UpdateLoan();
    void RefreshSpawnPoints();
    void OnUniqueCarDestroy(Car& toDestroyCar);

    const MotorbikeRewardedConfig& _config = Content::Only<MotorbikeRewardedConfig>();
    Uses<QuestTransportService> _questTransportService;
    Uses<PlayerManualSpawnCarService> _spawnCarService;
    OrderedMap<std::string, Bike> _bikes; // of the points that are switched on
    FrameSkipper _skipper;
    int _fastUpdateTicks = 0; // frames left with a refresh in each
    std::optional<float> _timeLeft; // seconds
};

} // namespace Vantor
