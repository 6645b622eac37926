#pragma once

#include "core/persistence/CharacterGender.h"
#include "core/persistence/ConstructStates.h"
#include "core/persistence/GangType.h"
#include "core/persistence/InventoryState.h"
#include "core/persistence/QualityLevel.h"
#include "core/persistence/QuestStates.h"
#include "core/persistence/Vector3Light.h"

namespace Vantor {

struct CityLoadState {
    int ActiveCityIndex = 1; // 90 to 98: islands of the robbery missions
};

struct PlayerState {
    OrderedMap<int, Vector3Light> LatestCityPositions;
    int MaxRespect = 0;
    bool SpawnInDungeonSpawnPoint = false; // read and cleared by the next respawn
    CharacterGender Gender = CharacterGender::Male;
    SavedText PlayerName; // absent until the player has created a character
    SavedText HairId;
    SavedText BeardId;
    SavedText SkinColorId;
    SavedText HairColorId;
    int ToolLevel = 0;
    SavedList<std::string> UsedGoldenBats;
    SavedList<std::string> UsedWeaponCollectables;
    SavedList<std::string> UsedResourceCollectables;
};

struct CollectablesState {
    OrderedMap<std::string, int> PointCollectionCount;
    SavedList<std::string> FarmCollectedIds;
    SavedList<WeaponSpecification> WaitingWeapons; // the player's; they lie on the ground until the bag has room

    int GetPointCollectionCount(std::string_view id) const { return PointCollectionCount.ValueOr(id); }

    int IncrementCollectionCount(const std::string& id) { return ++PointCollectionCount[id]; }

    void ResetCollectionCount(const std::string& id) { PointCollectionCount[id] = 0; }

    // A city has only a few dozen breakable objects, so a linear search is enough.
    bool IsFarmCollected(std::string_view id) const { return Contains(FarmCollectedIds, id); }

    void AddFarmAsCollected(std::string id) { FarmCollectedIds.Add(std::move(id)); }
};

// One weapon promised for a gang's defeat.
struct BanditKillRewardRequestState {
    Vantor::WeaponSpecification WeaponSpecification;
    int KillsRemaining = 0;
};

struct BanditKillRewardState {
    OrderedMap<GangType, BanditKillRewardRequestState> RequestStates;
};

struct DungeonState {
    int64_t CooldownStartDate = 0; // unix seconds
    int CompletedDungeonCount = 0;
};

struct LootChestsState {
    OrderedMap<std::string, int> LevelUnlockCount;

    int GetUnlockCount(std::string_view id) const { return LevelUnlockCount.ValueOr(id); }

    int IncrementUnlockCount(const std::string& id) { return ++LevelUnlockCount[id]; }
};

struct SingleUnlockLootChestsState {
    OrderedMap<std::string, int> PointChestUnlockCounts;

    int GetPointChestUnlockCount(std::string_view id) const { return PointChestUnlockCounts.ValueOr(id); }

    void IncrementPointChestUnlockCount(const std::string& id) { ++PointChestUnlockCounts[id]; }
};

struct AppSessionsState {
    int64_t LatestAppPauseTimestamp = 0; // unix seconds
};

struct RewardGenerationState {
    int WeaponGenerationCount = 0;
    int LatestLegendaryWeaponGenerationIndex = 0;
    bool IsLegendaryWeaponGenerationScheduled = false;
    SavedList<std::string> LastGivenWeaponConfigIds = nullptr;
};

struct QualityState {
    QualityLevel QualityTestResult = QualityLevel::Low;
    bool QualityTestCompleted = false;
    int TargetFpsIndex = 2;
};

struct TutorialsState {
    bool IsSalvageCompleted = false;
    bool IsEquipCompleted = false;
    bool IsMapCompleted = false;
};

// The wallet's balances. Amounts are checked by the wallet, not here.
struct ResourcesState {
    OrderedMap<ResourceType, int> Resources;

    int GetResource(ResourceType type) const { return Resources.ValueOr(type); }

    void SetResource(ResourceType type, int amount) { Resources[type] = amount; } // not used in this city

    int AddResource(ResourceType type, int amount) { return Resources[type] += amount; }

    int SpendResource(ResourceType type, int amount) { return Resources[type] -= amount; } // not used in this city
};

struct TalentsState {
    int CountPurchased = 0;
};

struct ToolState {
    bool IsNotEmpty = false; // the player owns the tool
};

// The cloud's copy that this game goes on from.
struct CloudState {
    SavedText Revision; // the name of the copy that was read or written last
    SavedText Attempt; // the name of a write that has had no answer: it may have arrived
};

// All progress of the game, saved as "save.dat". The field names and their order are the file's format. Raise Version with every new field
// or name that a player would miss: an older build neither opens nor replaces a save with a higher one.
struct GameState {
    int Version = 4;
    Vantor::CityLoadState CityLoadState;
    Vantor::PlayerState PlayerState;
    Vantor::CollectablesState CollectablesState;
    Vantor::QuestLineState QuestLineState;
    Vantor::LocalQuestsState LocalQuestsState;
    Vantor::BanditKillRewardState BanditKillRewardState;
    Vantor::InventoryState InventoryState;
    Vantor::DungeonState DungeonState;
    Vantor::LootChestsState LootChestsState;
    Vantor::SingleUnlockLootChestsState SingleUnlockLootChestsState;
    Vantor::AppSessionsState AppSessionsState;
    Vantor::RewardGenerationState RewardGenerationState;
    Vantor::ConstructStates ConstructStates;
    Vantor::QualityState QualityState;
    Vantor::TutorialsState TutorialsState;
    Vantor::ResourcesState ResourcesState;
    Vantor::OneTimeSegmentState OneTimeSegmentState;
    Vantor::RepeatedBattleAreaStates RepeatedBattleAreaStates;
    Vantor::DailyQuestsState DailyQuestsState;
    Vantor::RobberyMissionsState RobberyMissionsState;
    Vantor::TalentsState TalentsState;
    Vantor::ToolState ToolState;
    Vantor::CloudState CloudState;
};

} // namespace Vantor
