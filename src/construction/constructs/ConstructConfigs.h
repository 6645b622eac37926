#pragma once

#include "core/Core.h"
#include "core/persistence/ResourceType.h"
#include "core/utility/TimeSpanExtensions.h"

namespace Vantor::Platform {
class Problems;
struct Sprite;
} // namespace Vantor::Platform

namespace Vantor {

class WorkbenchView;

// A workbench that makes a resource.
struct ProduceWorkbenchConfig {
    std::string Id, Title;
    std::vector<ResourceAmount> ConstructionResourcesNeeded;
    int ConstructionBuildTimeSeconds = 0;
    std::vector<ResourceAmount> ProduceResourcesNeeded; // for one item
    ResourceType ProduceResourceType = ResourceType::Dollar;
    int ProduceAmountPerItem = 0;
    int MaxGenerated = 0; // above 0: a generator that shows this many items at most; 0: a converter that works on order
    int ProduceBuildTimeSeconds = 0; // for one item
    bool CollectablePrikol = false; // the product flies into the wallet; otherwise it is carried by hand
};

// A workbench that upgrades the bat.
struct UpgradeWorkbenchConfig {
    std::string Id;
    int MaxToolLevelUpgradeTo = 0; // as shown to the player
    std::vector<ResourceAmount> ConstructionResourcesNeeded;
    int ConstructionBuildTimeSeconds = 0;
    std::string Title;
};

// A construct that is built from parts carried by hand, and does nothing afterwards.
struct DummyWorkbenchConfig {
    std::string Id, Title;
    std::vector<ResourceAmount> ConstructionResourcesNeeded;
    int ConstructionBuildTimeSeconds = 0; // hauling has no timer
};

// A room of the home: paid from the wallet, and without orders.
struct RoomWorkbenchConfig {
    std::string Id, Title;
    std::vector<ResourceAmount> ConstructionResourcesNeeded;
    int ConstructionBuildTimeSeconds = 0;
};

struct ToolUpgradeConfig {
    std::vector<ResourceAmount> ResourcesNeeded;
    int UpgradeTimeSeconds = 0;
};

// The place where a van unloads a resource of the player's choice.
struct StashConfig {
    std::string Id;
    std::vector<ResourceAmount> ConstructionResourcesNeeded;
    float ConstructionBuildTimeSeconds = 0;
    int MaxStash = 0; // of all types together
    float IncomeTimeInMinutes = 0; // despite the name, in units of five seconds
    std::vector<ResourceAmount> ResourcesBrought; // the choices, each with the size of one delivery
    std::vector<std::shared_ptr<const Sprite>> ResourcesSprites; // one for each choice
    float PickupInterval = 0; // seconds

    TimeSpan IncomeTimeSpan() const { return TimeSpan(IncomeTimeInMinutes * 5); }

    int IndexOf(ResourceType type) const; // -1: not brought
    ResourceAmount GetResourcesPerTick(ResourceType type) const; // empty if it is not brought
};

// One complete set of prices and times for all constructs. If an id is listed under two kinds, the first in this order wins: produce,
// upgrade, dummy, stash, room.
struct ConstructConfigs {
    std::string Id;
    std::vector<ProduceWorkbenchConfig> ProduceWorkbenchConfigs;
    std::vector<UpgradeWorkbenchConfig> UpgradeWorkbenchConfigs;
    std::vector<DummyWorkbenchConfig> DummyWorkbenchConfigs;
    std::vector<RoomWorkbenchConfig> RoomWorkbenchConfigs;
    std::vector<ToolUpgradeConfig> ToolUpgradeConfigs; // the first one leads to the saved tool level 1
    Vantor::StashConfig StashConfig;

    // Null if the id is not of that kind.
    const ProduceWorkbenchConfig* TryGetProduceWorkbenchConfig(std::string_view id) const;
    const UpgradeWorkbenchConfig* TryGetUpgradeWorkbenchConfig(std::string_view id) const;
    const DummyWorkbenchConfig* TryGetDummyWorkbenchConfig(std::string_view id) const;
    const RoomWorkbenchConfig* TryGetRoomWorkbenchConfig(std::string_view id) const;
    const Vantor::StashConfig* TryGetStashConfig(std::string_view id) const;

    // Empty or zero for an unknown id.
    bool IsWorkbenchConfig(std::string_view id) const;
    std::span<const ResourceAmount> GetWorkbenchBuildCost(std::string_view id) const;
    TimeSpan GetWorkbenchBuildTime(std::string_view id) const;
    std::string_view GetWorkbenchTitle(std::string_view id) const; // the stash has none
    int GetUpgradeLevelMax(std::string_view id) const;

    // By the saved tool level that the upgrade leads to. A negative level gives empty or zero; 0 or one above the last throws OutOfRange.
    std::span<const ResourceAmount> GetUpgradeResourcesNeeded(int nextLevel) const;
    TimeSpan GetUpgradeBuildTime(int nextLevel) const;

    bool IsHaulingConstruction(std::string_view id) const { return TryGetDummyWorkbenchConfig(id); }

    bool HasCompleteProduceButton(std::string_view id) const { return TryGetProduceWorkbenchConfig(id); } // not used in this city

    const std::vector<ProduceWorkbenchConfig>& GetAllProduceWorkbenchConfigs() const { return ProduceWorkbenchConfigs; }

    std::vector<std::string> GetIds() const;
};

void Check(const ConstructConfigs& configs, Problems& problems);

const ConstructConfigs& GetConstructConfigs(int configSuiteIndex); // the index is clamped into the list of suites
const ConstructConfigs& GetConstructConfigs(); // the suite that the remote configuration has chosen

// The look of each construct.
struct ConstructAssets {
    struct WorkbenchAsset {
        std::string Id;
        std::shared_ptr<const Sprite> Icon;
        const WorkbenchView* View = nullptr;
    };

    std::vector<WorkbenchAsset> WorkbenchAssets;

    const WorkbenchAsset* GetWorkbenchAsset(std::string_view id) const { return FindBy(WorkbenchAssets, id, &WorkbenchAsset::Id); }

    bool HasWorkbenchAsset(std::string_view id) const { return GetWorkbenchAsset(id); } // not used in this city

    // An unknown id throws KeyNotFound.
    const WorkbenchView& GetWorkbenchPrefab(std::string_view id) const;
    const std::shared_ptr<const Sprite>& GetWorkbenchIcon(std::string_view id) const;
};

void Check(const ConstructAssets& assets, Problems& problems);

} // namespace Vantor
