/*
 * Answers questions about the prices, times and titles of constructs, and checks that the content
 * fits together. Lookups of building terms go through FindBuildingTerms, which tries one kind of
 * construct after another and reduces the match to what all kinds share. GetConstructConfigs
 * chooses the suite, by index or by remote configuration. The Check functions add what they find
 * to Problems and carry on, so one pass can report several mismatches.
 */
#include "construction/constructs/ConstructConfigs.h"

#include "construction/constructs/ConstructService.h"
#include "construction/constructs/UIConstructionOverhead.h"
#include "construction/constructs/WorkbenchView.h"
#include "construction/orders/OrderOverheads.h"
#include "core/services/Services.h"
#include "online/analytics/RemoteConfig.h"
#include "platform/base/Text.h"
#include "platform/content/Content.h"
#include "player/farming/HaulerConfig.h"
#include "player/farming/PlayerMeleeView.h"

#include <algorithm>

namespace Vantor {

int StashConfig::IndexOf(ResourceType type) const {
    const ResourceAmount* found = FindBy(ResourcesBrought, type, &ResourceAmount::Type);
    // FindBy returns a pointer into the vector, so its distance from the start is the index: the
    // second entry gives 1. The same index fits ResourcesSprites, which Check holds to the same
    // length.
    return found ? static_cast<int>(found - ResourcesBrought.data()) : -1;
}

ResourceAmount StashConfig::GetResourcesPerTick(ResourceType type) const {
    int index = IndexOf(type);
    return index < 0 ? ResourceAmount{} : ResourcesBrought[index];
}

const ProduceWorkbenchConfig* ConstructConfigs::TryGetProduceWorkbenchConfig(std::string_view id) const {
    return FindBy(ProduceWorkbenchConfigs, id, &ProduceWorkbenchConfig::Id);
}

const UpgradeWorkbenchConfig* ConstructConfigs::TryGetUpgradeWorkbenchConfig(std::string_view id) const {
    return FindBy(UpgradeWorkbenchConfigs, id, &UpgradeWorkbenchConfig::Id);
}

const DummyWorkbenchConfig* ConstructConfigs::TryGetDummyWorkbenchConfig(std::string_view id) const {
    return FindBy(DummyWorkbenchConfigs, id, &DummyWorkbenchConfig::Id);
}

const RoomWorkbenchConfig* ConstructConfigs::TryGetRoomWorkbenchConfig(std::string_view id) const {
    return FindBy(RoomWorkbenchConfigs, id, &RoomWorkbenchConfig::Id);
}

const StashConfig* ConstructConfigs::TryGetStashConfig(std::string_view id) const { return StashConfig.Id == id ? &StashConfig : nullptr; }

namespace {

// What all kinds of construct have in common.
struct BuildingTerms {
    // Tells an unknown id from a known construct that is free and has no building time, since cost
    // and time look the same for both.
    bool IsKnown = false;
    // Points into the suite, as Title does for most kinds, so the terms must not outlive it.
    std::span<const ResourceAmount> Cost{};
    TimeSpan Time{};
    std::string_view Title{};
};

BuildingTerms FindBuildingTerms(const ConstructConfigs& configs, std::string_view id) {
    // Works for each kind because they all name their cost and time fields alike. The title is
    // passed separately because StashConfig has no such field.
    auto of = [](const auto& config, std::string_view title) {
        return BuildingTerms{true, config.ConstructionResourcesNeeded, TimeSpan(config.ConstructionBuildTimeSeconds), title};
    };
    if (const auto* config = configs.TryGetProduceWorkbenchConfig(id)) return of(*config, config->Title);
    if (const auto* config = configs.TryGetUpgradeWorkbenchConfig(id)) return of(*config, config->Title);
    if (const auto* config = configs.TryGetDummyWorkbenchConfig(id)) return of(*config, config->Title);
    if (const auto* config = configs.TryGetStashConfig(id)) return of(*config, "");
    if (const auto* config = configs.TryGetRoomWorkbenchConfig(id)) return of(*config, config->Title);
    return {};
}

// The ladder starts at level 1, which is entry 0. With three entries, levels 1 to 3 give entries 0
// to 2, while 0 and 4 throw.
const ToolUpgradeConfig& LadderEntry(const ConstructConfigs& configs, int nextLevel) {
    if (nextLevel < 1 || nextLevel > std::ssize(configs.ToolUpgradeConfigs))
        throw OutOfRange(Format("There is no upgrade to tool level {0}", nextLevel));
    return configs.ToolUpgradeConfigs[nextLevel - 1];
}

} // namespace

bool ConstructConfigs::IsWorkbenchConfig(std::string_view id) const { return FindBuildingTerms(*this, id).IsKnown; }

std::span<const ResourceAmount> ConstructConfigs::GetWorkbenchBuildCost(std::string_view id) const {
    return FindBuildingTerms(*this, id).Cost;
}

TimeSpan ConstructConfigs::GetWorkbenchBuildTime(std::string_view id) const { return FindBuildingTerms(*this, id).Time; }

std::string_view ConstructConfigs::GetWorkbenchTitle(std::string_view id) const { return FindBuildingTerms(*this, id).Title; }

int ConstructConfigs::GetUpgradeLevelMax(std::string_view id) const {
    const UpgradeWorkbenchConfig* config = TryGetUpgradeWorkbenchConfig(id);
    return config ? config->MaxToolLevelUpgradeTo : 0;
}

std::span<const ResourceAmount> ConstructConfigs::GetUpgradeResourcesNeeded(int nextLevel) const {
    // Must come before LadderEntry, which throws for a negative level.
    if (nextLevel < 0) return {};
    return LadderEntry(*this, nextLevel).ResourcesNeeded;
}

TimeSpan ConstructConfigs::GetUpgradeBuildTime(int nextLevel) const {
    return TimeSpan(nextLevel < 0 ? 0 : LadderEntry(*this, nextLevel).UpgradeTimeSeconds);
}

// Lists each id once, in the order produce, upgrade, dummy, room, stash. Check relies on both: a
// missing duplicate reveals a shared id, and the order is compared between suites.
std::vector<std::string> ConstructConfigs::GetIds() const {
    std::vector<std::string> ids;
    auto add = [&](const auto&... kinds) {
        (std::ranges::for_each(kinds, [&](const auto& config) { Contains(ids, config.Id) ? void() : ids.push_back(config.Id); }), ...);
    };
    // The single stash is passed as a span of one element, so that the same loop can take it.
    add(ProduceWorkbenchConfigs, UpgradeWorkbenchConfigs, DummyWorkbenchConfigs, RoomWorkbenchConfigs, std::span(&StashConfig, 1));
    return ids;
}

const ConstructConfigs& GetConstructConfigs(int configSuiteIndex) {
    auto suites = Content::All<ConstructConfigs>();
    // Without a suite the upper bound below would be -1, under the lower one, which std::clamp
    // does not allow.
    if (suites.empty()) throw OutOfRange("There are no construct configs");
    // With three suites, index 7 gives the last one and -1 the first.
    return *suites[std::clamp<int>(configSuiteIndex, 0, std::ssize(suites) - 1)];
}

const ConstructConfigs& GetConstructConfigs() {
    return GetConstructConfigs(Services::Get<IRemoteConfigService>().GetRemoteConfig().ConstructsConfigIndex);
}

// Turns the null of GetWorkbenchAsset into an exception, so that the two getters below can return
// references.
static const ConstructAssets::WorkbenchAsset& RequireWorkbenchAsset(const ConstructAssets& assets, std::string_view id) {
    if (const auto* asset = assets.GetWorkbenchAsset(id)) return *asset;
    throw KeyNotFound(Format("The construct {0} has no assets", id));
}

const WorkbenchView& ConstructAssets::GetWorkbenchPrefab(std::string_view id) const { return *RequireWorkbenchAsset(*this, id).View; }

const std::shared_ptr<const Sprite>& ConstructAssets::GetWorkbenchIcon(std::string_view id) const {
    return RequireWorkbenchAsset(*this, id).Icon;
}

// Content checks

// The sign of that kind shows each type in a row of its own, and the player hands the types in one by one.
template <class Sign> static void CheckCost(std::string_view id, std::span<const ResourceAmount> cost, Problems& problems) {
    // The cost is compared with every sign of the kind, so the one with the fewest rows sets the
    // limit: four types fail on a sign with three rows.
    for (const Sign* sign : Content::All<Sign>())
        if (cost.size() > sign->CostRows())
            problems.Add("Id", Format("{0} costs more types than {1} has rows", id, sign->GetObject().Name()));
    for (const ResourceAmount& entry : cost) {
        // Payments are recorded by type, so two entries of one type would not add up: costs of 5
        // and 3 would both be met by an entered amount of 5.
        if (std::ranges::count(cost, entry.Type, &ResourceAmount::Type) > 1)
            problems.Add("Id", Format("{0} costs {1} twice", id, entry.Type));
        for (const HaulerConfig* hauler : Content::All<HaulerConfig>())
            if (ConstructService::IsHauling(entry.Type) && !hauler->GetHaulingItemConfig(entry.Type))
                problems.Add("Id", Format("{0} costs {1}, which Hauler cannot carry", id, entry.Type));
    }
}

void Check(const ConstructConfigs& configs, Problems& problems) {
    std::vector<std::string> ids = configs.GetIds();
    // The sum counts duplicates and the stash as 1, while GetIds drops duplicates. Any difference
    // means that an id is used twice, within one kind or across two.
    size_t count = configs.ProduceWorkbenchConfigs.size() + configs.UpgradeWorkbenchConfigs.size() + configs.DummyWorkbenchConfigs.size() +
                   configs.RoomWorkbenchConfigs.size() + 1;
    if (ids.size() != count) problems.Add("Id", "two of its constructs share an id");

    // Saved games hold what was paid, and the suite may change between two starts.
    const ConstructConfigs& first = GetConstructConfigs(0);
    // The lists are compared element by element, so the same constructs in another order are
    // reported too.
    if (ids != first.GetIds()) problems.Add("Id", "must list the same constructs as the first suite");
    for (const std::string& id : ids) {
        auto cost = configs.GetWorkbenchBuildCost(id);
        // Both sides are reduced to their types, so amounts may differ between suites, but the
        // types and their order may not: 5 wheels against 8 wheels passes.
        if (!std::ranges::equal(cost, first.GetWorkbenchBuildCost(id), {}, &ResourceAmount::Type, &ResourceAmount::Type))
            problems.Add("Id", Format("{0} must cost the same types as in the first suite", id));
        CheckCost<UIConstructionOverhead>(id, cost, problems);
        // Dummy constructs take only types that are carried by hand, and all others take only
        // types from the wallet. A cost that mixes the two is therefore reported for either kind
        // of construct.
        for (const ResourceAmount& entry : cost)
            if (ConstructService::IsHauling(entry.Type) != configs.IsHaulingConstruction(id))
                problems.Add("Id", Format("{0} cannot be paid in {1}", id, entry.Type));
    }

    for (const ProduceWorkbenchConfig& produce : configs.ProduceWorkbenchConfigs) {
        // Orders are paid at another sign than construction, so their cost is measured against the
        // rows of UIOrderOverhead.
        CheckCost<UIOrderOverhead>(produce.Title, produce.ProduceResourcesNeeded, problems);
        if (produce.ProduceBuildTimeSeconds <= 0 || produce.ProduceAmountPerItem <= 0)
            problems.Add("ProduceWorkbenchConfigs", Format("{0} needs a time and an amount for an item", produce.Id));
        // Equal values are the error here: a product that flies into the wallet must not be a
        // hauled type, and one that is carried must be. A Wheel with CollectablePrikol set is
        // reported.
        if (produce.CollectablePrikol == ConstructService::IsHauling(produce.ProduceResourceType))
            problems.Add("ProduceWorkbenchConfigs", Format("{0} cannot hand out {1} in this way", produce.Id, produce.ProduceResourceType));
    }
    // The maximum is the level as the player sees it, one above the saved level, so a maximum of 5
    // needs 4 entries in the ladder.
    for (const UpgradeWorkbenchConfig& upgrade : configs.UpgradeWorkbenchConfigs)
        if (upgrade.MaxToolLevelUpgradeTo - 1 > std::ssize(configs.ToolUpgradeConfigs))
            problems.Add("ToolUpgradeConfigs", Format("is too short for {0}", upgrade.Id));
    for (const ToolUpgradeConfig& upgrade : configs.ToolUpgradeConfigs) {
        CheckCost<UIOrderOverhead>("a bat", upgrade.ResourcesNeeded, problems);
        if (upgrade.UpgradeTimeSeconds <= 0) problems.Add("ToolUpgradeConfigs", "UpgradeTimeSeconds must be above 0");
    }
    // The bat before the first upgrade needs an asset as well, so 4 upgrades need 5 bats.
    for (const MeleeFarmerAssets* bats : Content::All<MeleeFarmerAssets>())
        if (bats->ToolLevelAssets.size() <= configs.ToolUpgradeConfigs.size())
            problems.Add("ToolUpgradeConfigs", "MeleeFarmerAssets needs a bat for each level");
    if (configs.StashConfig.ResourcesSprites.size() != configs.StashConfig.ResourcesBrought.size())
        problems.Add("StashConfig", "needs one sprite for each resource");
}

// Goes through all suites rather than the chosen one, since the remote configuration may pick any
// of them.
void Check(const ConstructAssets& assets, Problems& problems) {
    for (const ConstructConfigs* configs : Content::All<ConstructConfigs>()) {
        for (const std::string& id : configs->GetIds()) {
            const auto* asset = assets.GetWorkbenchAsset(id);
            if (!asset) {
                problems.Add("WorkbenchAssets", Format("{0} has no view", id));
                // The checks below read from the asset, so a construct without one goes no
                // further.
                continue;
            }
            const WorkbenchView& view = *asset->View;
            bool isStash = configs->TryGetStashConfig(id);
            if ((isStash || configs->TryGetProduceWorkbenchConfig(id)) && view.PileSlots() < 2)
                problems.Add("WorkbenchAssets", Format("{0} needs a pile of two slots or more", id));
            if (isStash && !view.StashView()) problems.Add("WorkbenchAssets", Format("{0} has no StashView", id));
            if (configs->IsHaulingConstruction(id) && !view.HaulingConstructionView())
                problems.Add("WorkbenchAssets", Format("{0} has no HaulingConstructionView", id));
        }
    }
}

void Check(const ConstructSpawnPoint& point, Problems& problems) {
    // The first suite is enough, because the check of the suites demands the same ids in each.
    if (!GetConstructConfigs(0).IsWorkbenchConfig(point._id)) problems.Add("id", Format("there is no construct {0}", point._id));
}

} // namespace Vantor
