/*
 * Looks up islands and their mission layouts in the content, and checks that content for mistakes.
 * The lookups accept unknown indexes and answer with an empty record, null or no value, which lets
 * the generator test a saved offer against the config. Check reports what the other code relies on
 * being absent, such as an island without layouts.
 */
#include "activities/robbery_missions/RobberyMissionsConfig.h"

#include "world/levels/AppScenes.h"

namespace Vantor {

const RobberyMissionsConfig::IslandConfig& RobberyMissionsConfig::GetIslandConfig(int islandIndex) const {
    // Static, so the returned reference outlives the call. Its empty Layouts make FindLayout
    // return null for an unknown island.
    static const IslandConfig none;
    const IslandConfig* island = FindBy(IslandConfigs, islandIndex, &IslandConfig::IslandIndex);
    return island ? *island : none;
}

const RobberyMissionsConfig::Layout* RobberyMissionsConfig::FindLayout(int islandIndex, int layoutIndex) const {
    const std::vector<Layout>& layouts = GetIslandConfig(islandIndex).Layouts;
    return layoutIndex >= 0 && layoutIndex < std::ssize(layouts) ? &layouts[size_t(layoutIndex)] : nullptr;
}

std::optional<int> RobberyMissionsConfig::TryGetSceneIndex(std::string_view sceneName) {
    int index = AppScenes::FindLevelIndex(sceneName);
    return index >= 0 ? std::optional(index) : std::nullopt;
}

bool RobberyMissionsConfig::IsMissionScene(Scene scene) const {
    std::optional<int> index = TryGetSceneIndex(scene.Name());
    return index && Contains(IslandConfigs, *index, &IslandConfig::IslandIndex);
}

void Check(const RobberyMissionsConfig& config, Problems& problems) {
    auto need = [&](bool holds, const char* text) {
        if (!holds) problems.Add("IslandConfigs", text);
    };
    need(!config.IslandConfigs.empty(), "needs an island");
    for (const auto& island : config.IslandConfigs) {
        need(AppScenes::IsIslandScene(island.IslandIndex), "has an index outside 90 to 98");
        // The lookup yields one entry per index, so of two entries that share it, one has a
        // different address and is reported.
        need(&config.GetIslandConfig(island.IslandIndex) == &island, "names an island twice");
        need(!island.Layouts.empty(), "has an island without a layout");
        for (const auto& layout : island.Layouts)
            for (const auto& area : layout.BattleAreaLayouts) {
                need(!area.Layouts.empty(), "has a battle area without a bandit layout");
                need(FindBy(layout.BattleAreaLayouts, area.Id, &RobberyMissionsConfig::BattleAreasLayout::Id) == &area,
                    "names a battle area twice in one layout");
            }
    }
    // Ages wrap at 86400 seconds, so a period of 1440 minutes or more would never run out.
    if (config.MinutesToMissionsUpdate <= 0 || config.MinutesToMissionsUpdate >= 24 * 60)
        problems.Add("MinutesToMissionsUpdate", "must be above 0 and less than a day");
}

} // namespace Vantor
