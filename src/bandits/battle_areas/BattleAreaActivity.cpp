/*
 * Describes a battle area activity as plain data. CreatePreprocessConfig walks layouts, groups and
 * points in order and copies what it finds, so positions in the config match the layout indices
 * used by GetGroups.
 */
#include "bandits/battle_areas/BattleAreaActivity.h"

#include "core/utility/ArrayExtensions.h"

namespace Vantor {

const std::string& BattleAreaActivity::GetId() const {
    // Finds no visible character in an empty id or one of only spaces, tabs and line breaks.
    if (_id.find_first_not_of(" \t\r\n") == _id.npos)
        throw InvalidOperation("BattleAreaActivity " + GetObject().Name() + " has invalid Id");
    return _id;
}

int BattleAreaActivity::GetLayoutIndexById(std::string_view layoutName) const {
    return FindIndex(Layouts(), [&](const BattleAreaActivityLayout* layout) { return layout->GetObject().Name() == layoutName; });
}

BattleAreaActivityPreprocessConfig BattleAreaActivity::CreatePreprocessConfig() const {
    BattleAreaActivityPreprocessConfig config{GetId(), _gangType, Area().TryGetNavigationPointerPosition()};
    for (const BattleAreaActivityLayout* layout : Layouts()) {
        // This reference points into config.Layouts and is used up before the next layout is
        // added, which could move the elements.
        auto& groups =
            config.Layouts.emplace_back(layout->NpcModifierCount(), layout->NpcModifierConfigPool()).BanditSpawnGroupPreprocessConfigs;
        for (const BanditSpawnGroup* group : layout->Groups()) {
            auto& points = groups.emplace_back(group->Id(), group->Center()).PointPreprocessConfigs;
            for (const BanditSpawnPoint* point : group->Points()) points.push_back({point->Position()});
        }
    }
    return config;
}

} // namespace Vantor
