/*
 * Builds tables of activities, spawn groups and spawn points from the level's preprocess config,
 * and answers questions about them by handle. OnAwake adds each activity, Add walks its layouts,
 * and AddGroup stores a group with its points. Since the answers come from the config, they don't
 * need the scene objects. Lookups by id or placement first find the activity's handle, then go on
 * from there.
 */
#include "bandits/battle_areas/BattleAreaActivityDataService.h"

#include "bandits/battle_areas/BattleAreaActivity.h"
#include "bandits/behaviour/perks/NpcModifierConfigs.h"
#include "platform/base/Text.h"
#include "world/streaming/LevelPreprocessConfig.h"

namespace Vantor {

// Numbers entries from 1 in the order they are added: a table of two gives 3. This works only
// while nothing is erased, or a number in use could be given out again. Take the handle before
// inserting, as the insertion changes the size.
template <class Handle, class Data> static Handle NextHandle(const OrderedMap<Handle, Data>& table) { return Handle(table.size() + 1); }

void BattleAreaActivityDataService::OnAwake() {
    for (const auto& config : Services::Get<LevelPreprocessConfig>().BattleAreaActivityPreprocessConfigs) Add(config);
}

void BattleAreaActivityDataService::Add(const BattleAreaActivityPreprocessConfig& config) {
    BattleAreaActivityHandle handle = NextHandle(_activities);
    _activityHandlesById.Add(config.Id, handle);
    ActivityData& activity = _activities[handle];
    // Keeps a pointer, not a copy, so the level's config must outlive this service and its list
    // must not be rebuilt.
    activity.Config = &config;
    // The area shares its activity's number: activity 3 has area 3.
    activity.Area = BattleAreaHandle(std::to_underlying(handle));

    for (int layoutIndex = 0; layoutIndex < std::ssize(config.Layouts); ++layoutIndex) {
        Members& layout = activity.Layouts[layoutIndex];
        for (const auto& groupConfig : config.Layouts[size_t(layoutIndex)].BanditSpawnGroupPreprocessConfigs) {
            // The group's index is the number of groups already in this layout, so the third group
            // of layout 1 gets {id, 1, 2}. It must be read before the push below.
            BanditSpawnGroupHandle group = AddGroup(handle, {config.Id, layoutIndex, int(layout.Groups.size())}, groupConfig);
            // Each group and its points go into both the layout's list and the list of the whole
            // activity.
            for (Members* members : {&layout, &activity.All}) {
                members->Groups.push_back(group);
                std::ranges::copy(GetPointHandles(group), std::back_inserter(members->Points));
            }
        }
    }
}

BanditSpawnGroupHandle BattleAreaActivityDataService::AddGroup(
    BattleAreaActivityHandle activity, const BanditSpawnGroupPlacement& placement, const BanditSpawnGroupPreprocessConfig& config) {
    BanditSpawnGroupHandle handle = NextHandle(_groups);
    // An id is optional for a group. Without one it can still be reached by its placement or its
    // activity.
    if (!config.IdMaybe.empty()) _groupHandlesById.Add(config.IdMaybe, handle);
    GroupData& group = _groups[handle] = {activity, config.Center};
    for (const BanditSpawnPointPreprocessConfig& pointConfig : config.PointPreprocessConfigs) {
        BanditSpawnPointHandle point = NextHandle(_points);
        // A point's index counts within its group from 0, while its handle counts across the whole
        // level.
        _points[point] = {handle, {placement, int(group.Points.size())}, pointConfig.Position};
        group.Points.push_back(point);
    }
    return handle;
}

BattleAreaActivityHandle BattleAreaActivityDataService::GetActivityHandle(const BattleAreaActivity& activity) const {
    return GetActivityHandle(activity.GetId());
}

std::optional<Vector3> BattleAreaActivityDataService::TryGetNavigationPointerPosition(BattleAreaActivityHandle activity) const {
    return _activities.Get(activity).Config->NavigationPointerPosition;
}

const BattleAreaActivityLayoutPreprocessConfig& BattleAreaActivityDataService::GetActivityLayoutPreprocessConfig(
    BattleAreaActivityHandle activity, int layoutIndex) const {
    const auto& layouts = _activities.Get(activity).Config->Layouts;
    // Checked by hand, because the unchecked [] below would read outside the list.
    if (layoutIndex < 0 || layoutIndex >= std::ssize(layouts)) throw OutOfRange(Format("layoutIndex {0}", layoutIndex));
    return layouts[size_t(layoutIndex)];
}

BattleAreaActivityDataService::NpcModifierSetup BattleAreaActivityDataService::GetNpcModifierSetup(
    BattleAreaActivityHandle activity, int layoutIndex, int banditLevel) const {
    const auto& layout = GetActivityLayoutPreprocessConfig(activity, layoutIndex);
    // Without a pool or a positive count there are no configs to draw from, yet the count is
    // returned unchanged. A wrong layout index has already thrown above.
    if (layout.NpcModifierCount < 1 || !layout.NpcModifierConfigPoolMaybe) return {{}, layout.NpcModifierCount};
    return {layout.NpcModifierConfigPoolMaybe->GetConfigs(banditLevel), layout.NpcModifierCount};
}

BanditSpawnGroupHandle BattleAreaActivityDataService::GetGroupHandle(const BanditSpawnGroupPlacement& placement) const {
    Groups groups = GetGroupHandles(GetActivityHandle(placement.ActivityId), placement.LayoutIndex);
    // A negative index turns into a huge unsigned number, so the one check below catches both
    // ends.
    auto index = size_t(placement.GroupIndexInLayout);
    if (index >= groups.size()) throw KeyNotFound(Format("{0} has no group {1} in that layout", placement.ActivityId, index));
    return groups[index];
}

} // namespace Vantor
