#pragma once

#include "economy/world_items/ItemOfferService.h"
#include "platform/content/Content.h"
#include "world/buildings/AreaChecker.h"

#include <string>
#include <vector>

namespace Vantor {

class FarmSpawnPoint;

struct GoldBatConfig {
    float DamageMultiply = 0; // the offer shows it rounded down
    float ActiveTimeSeconds = 0;
    float MaxShowDistance = 0; // m
    float TimeToStartBlink = 0; // seconds before the end
};

// A spawn point of a golden bat. It exists only while enough unbroken resource nodes lie around it.
class GoldBatSpawnPoint final : public Component {
public:
    const std::string& Id() const { return _id; }

    void CollectFarmNodes(); // those in its zone that are not broken yet

    void RemoveFarmNode(const std::string& nodeId) { std::erase(_farmNodeIds, nodeId); }

    bool HasEnoughFarmNodes() const { return std::ssize(_farmNodeIds) >= _minFarmElementsToExist; }

    static void Describe(Describer<GoldBatSpawnPoint>& type) {
        type.Fields<&GoldBatSpawnPoint::_id, &GoldBatSpawnPoint::_minFarmElementsToExist, &GoldBatSpawnPoint::_calculationZone>();
    }

private:
    std::string _id; // saved once the bat is taken
    int _minFarmElementsToExist = 0;
    Ref<AreaChecker> _calculationZone;
    std::vector<std::string> _farmNodeIds;
};

// Offers golden bats, which multiply the bat's damage for a while. The time stands still in battle areas, and is not saved.
class GoldBatService final : public ItemOfferService {
public:
    GoldBatService();

    void TrySpawnBat(const std::string& spawnPointId) { TrySpawn(spawnPointId); }

    void OnFarmDeath(const FarmSpawnPoint& farmedPoint);

    bool IsActive() const override { return _timeLeft.has_value(); }

    void OnStart() override;
    void AddScene(Scene loadedScene) override;

private:
    void SpawnPassed() override;

    void Spawn(const std::string& id) override { Lay(id, {.RewardType = RewardType::Bat, .Amount = 1}); }

    void Update() override;

    void ShowOffer(const Component& point) override { ShowOverhead(point, 2, _config.MaxShowDistance); }

    Routine Give(std::string id) override;

    const GoldBatConfig& _config = Content::Only<GoldBatConfig>();
    std::optional<float> _timeLeft; // seconds
};

} // namespace Vantor
