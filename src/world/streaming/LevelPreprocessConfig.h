#pragma once

#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "platform/math/Math.h"
#include "world/streaming/BattleAreaPreprocessConfig.h"
#include "world/streaming/BusinessId.h"
#include "world/streaming/TaxiPointSpecifications.h"

#include <span>
#include <string>
#include <vector>

namespace Vantor {

struct FarmItemConfig;

struct CargoDeliverySourcePointConfig {
    Vector3 Position, Rotation; // where the van stops; degrees
    Vector3 PilePosition, PileRotation;
};

// Data about the objects in all parts of a level, available even while a part is inactive. It is read from the parts' scenes when the level
// begins. A feature that needs such data adds its list here.
class LevelPreprocessConfig final : public Owner, public IService {
public:
    LevelPreprocessConfig();

    struct PartBinding {
        int PartIndex = 0;
        Rect XzRect; // the bounds of its objects on the ground plane
    };

    struct DistrictSpecification {
        std::string Id;
        std::vector<Rect> XzRects;
    };

    struct PlayerRespawnPointSpecification {
        std::string Id;
        bool IsDefault = false;
        Pose Placement;
    };

    struct FarmItemPreprocessConfig {
        std::string Id;
        Vector3 SpawnPosition;
        const FarmItemConfig* Config = nullptr;
        bool ManualSpawn = false;
    };

    struct RobberyItemPreprocessConfig {
        std::string Id;
        Vector3 SpawnPosition; // where the player stands to rob it
    };

    struct QuestTransportSpawnPointPreprocessConfig {
        std::string Id;
        Vector3 Position;
        float PointerYOffset = 0; // m
    };

    struct QuestNpcSpawnPointPreprocessConfig {
        std::string Id;
        Vector3 Position;
    };

    // These throw InvalidOperation for an unknown id.
    Vector3 GetQuestTransportSpawnPosition(std::string_view id) const;
    float GetQuestTransportPointerYOffset(std::string_view id) const;
    Vector3 GetQuestNpcSpawnPosition(std::string_view id) const;

    struct CompetitiveRacePreprocessConfig {
        std::string Id; // of the track
        Vector3 PlayerTransportPosition;
    };

    Vector3 GetCompetitiveRacePlayerTransportPosition(std::string_view trackId) const;

    std::vector<CompetitiveRacePreprocessConfig> CompetitiveRacePreprocessConfigs;
    std::vector<QuestTransportSpawnPointPreprocessConfig> QuestTransportSpawnPointPreprocessConfigs;
    std::vector<QuestNpcSpawnPointPreprocessConfig> QuestNpcSpawnPointPreprocessConfigs;

    std::span<const Vector3> GetBusinessSpotWorldPoints(const BusinessId& id) const; // empty for an unknown business
    std::vector<BusinessId> GetLevelBusinessIds() const;

    OrderedMap<std::string, std::vector<Vector3>> BusinessSpots; // this and the next are keyed by business id
    OrderedMap<std::string, std::vector<Pose>> TransportDeliveryBusinessSpots;
    std::vector<std::string> TransportDeliverySpawnPointIds; // of quest cars
    std::vector<CargoDeliverySourcePointConfig> CargoDeliverySourcePointConfigs;

    struct ClothShopSpawnPointPreprocessConfig {
        std::string Id;
        Vector3 Position; // of its show area
    };

    std::vector<ClothShopSpawnPointPreprocessConfig> ClothShopSpawnPointPreprocessConfigs;
    std::vector<FarmItemPreprocessConfig> FarmItemPreprocessConfigs;
    std::vector<RobberyItemPreprocessConfig> RobberyItemPreprocessConfigs;
    std::vector<TaxiPassengerPointSpecification> TaxiPassengerPointSpecifications;
    std::vector<TaxiTargetPointSpecification> TaxiTargetPointSpecifications;
    OrderedMap<std::string, Vector3> HomesData; // positions by id
    std::vector<PartBinding> PartBindings; // sorted by part index
    std::vector<BattleAreaActivityPreprocessConfig> BattleAreaActivityPreprocessConfigs;
    std::vector<DistrictSpecification> DistrictSpecifications;
    std::vector<PlayerRespawnPointSpecification> PlayerRespawnPointSpecifications;
};

} // namespace Vantor
