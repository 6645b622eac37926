/*
 * Looks up the reward tables of a chest and checks that the configured data can support those
 * lookups. Free and priced chests are resolved by id, then by level band, then by unlock index,
 * while roll chests have a lookup of their own. The checks guard what the lookups assume: bands in
 * ascending order, no empty lists, and ids that are unique and match the chest assets in both
 * directions.
 */
#include "economy/loot_chests/LootChestsConfig.h"

#include "platform/base/Text.h"

namespace Vantor {

const RewardGeneratorConfig& FreeLootChestConfig::GetRewardGeneratorConfig(int level, int index) const {
    const LevelBinding* band = &LevelBindings.at(0);
    // The last band whose MinLevel is reached wins. With bands at 1, 5 and 10, level 7 takes the
    // band at 5; level 0 reaches none and keeps the first.
    for (const LevelBinding& next : LevelBindings)
        if (next.MinLevel <= level) band = &next;
    const auto& tables = band->IndexedRewardGeneratorConfigs;
    // With three tables, indexes 0, 1 and 2 take their own table and index 5 is cut to 2.
    return tables.at(std::min<size_t>(index, tables.size() - 1));
}

const RewardGeneratorConfig& LootChestsConfig::GetRewardGeneratorConfig(std::string_view chestId, int level, int index) const {
    for (const auto* bindings : {&PricedChestConfigBindings, &FreeChestConfigBindings})
        if (const auto* binding = FindBy(*bindings, chestId, &ChestConfigBinding<FreeLootChestConfig>::Id))
            return binding->Config.GetRewardGeneratorConfig(level, index);
    // Roll chest ids end up here too, since their list isn't searched; callers must sort them out
    // first.
    throw OutOfRange(Format("chestId: {0}", chestId));
}

const RollChestRewardConfig* LootChestsConfig::GetRollChestRewardConfig(std::string_view chestId) const {
    const auto* binding = FindBy(RollChestConfigBindings, chestId, &ChestConfigBinding<RollChestRewardConfig>::Id);
    // Null is the normal answer for a chest of another kind, and IsRollChest relies on it.
    return binding ? &binding->Config : nullptr;
}

std::vector<std::string> LootChestsConfig::GetAllChestIds() const {
    std::vector<std::string> ids;
    for (const auto& binding : PricedChestConfigBindings) ids.push_back(binding.Id);
    for (const auto& binding : FreeChestConfigBindings) ids.push_back(binding.Id);
    for (const auto& binding : RollChestConfigBindings) ids.push_back(binding.Id);
    return ids;
}

void Check(const FreeLootChestConfig& config, Problems& problems) {
    if (config.LevelBindings.empty()) problems.Add("LevelBindings", "a chest needs one band at least");
    // With bands at 10 and then 1, level 12 would match both and end with the lower one.
    if (!std::ranges::is_sorted(config.LevelBindings, {}, &FreeLootChestConfig::LevelBinding::MinLevel))
        problems.Add("LevelBindings", "the bands must ascend");
    for (const auto& band : config.LevelBindings)
        if (band.IndexedRewardGeneratorConfigs.empty()) problems.Add("LevelBindings", "each band needs one table at least");
}

void Check(const LootChestsConfig& configs, Problems& problems) {
    OrderedSet<std::string> known;
    for (const std::string& id : configs.GetAllChestIds()) {
        if (!known.Add(id)) problems.Add("", Format("There are multiple configs with id={0}.", id));
        for (const LootChestAssets* assets : Content::All<LootChestAssets>())
            if (!assets->IdBindings.Contains(id)) problems.Add("", Format("LootChestAssets has no chest for {0}", id));
    }
    // Must follow the loop above, which fills the set of known ids.
    for (const LootChestAssets* assets : Content::All<LootChestAssets>())
        for (const auto& [id, prefab] : assets->IdBindings)
            if (!known.Contains(id)) problems.Add("", Format("the chest {0} has no rewards", id));
}

} // namespace Vantor
