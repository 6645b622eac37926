/*
 * Indexes the battle area activities of loaded scenes, so that later lookups between areas,
 * groups, points and handles are map reads. AddScene picks the district and passes what it keeps
 * to Index, which fills the maps. The queries read those maps without changing them, so they know
 * nothing of a scene until AddScene has run for it.
 */
#include "bandits/battle_areas/SceneBattleAreaActivities.h"

#include "platform/base/Text.h"
#include "world/districts/DistrictService.h"
#include "world/streaming/LevelPreprocessConfig.h"

namespace Vantor {

void SceneBattleAreaActivities::AddScene(Scene scene) {
    for (BattleAreaActivity* activity : scene.Components<BattleAreaActivity>(Inactive::Include)) {
        const std::string* districtId = Services::Get<DistrictService>().TryGetDistrictIdByPoint(CalculateAreaCenter(*activity));
        // With no districts configured, the activity is kept and filed under an empty district id.
        if (!districtId && !Services::Get<LevelPreprocessConfig>().DistrictSpecifications.empty())
            continue; // islands and dungeons have none
        Index(*activity);
        _districtActivities[districtId ? *districtId : std::string()].emplace_back(activity);
    }
}

void SceneBattleAreaActivities::Index(BattleAreaActivity& activity) {
    BattleAreaActivityHandle handle = _activityDataService->GetActivityHandle(activity);
    _activities.Add(handle, activity);
    _activityHandlesByArea.Add(activity.Area(), handle);
    for (int layoutIndex = 0; layoutIndex < activity.LayoutCount(); ++layoutIndex) {
        // A group's handle comes from its place: activity id, layout, index within the layout. The
        // second group of layout 1 is {id, 1, 1}, so the index must advance once per group, in the
        // order of GetGroups.
        BanditSpawnGroupPlacement placement{activity.GetId(), layoutIndex, 0};
        for (BanditSpawnGroup* group : activity.GetGroups(layoutIndex)) {
            BanditSpawnGroupHandle groupHandle = _activityDataService->GetGroupHandle(placement);
            _banditSpawnGroupHandles.Add(group, groupHandle);
            // Handles and points are paired by order alone, so the data service must give as many
            // handles as the group has points.
            auto pointHandle = _activityDataService->GetPointHandles(groupHandle).begin();
            for (BanditSpawnPoint* point : group->Points()) {
                _activitiesByBanditSpawnPoint.Add(point, activity);
                _banditSpawnPoints.Add(*pointHandle++, point);
            }
            ++placement.GroupIndexInLayout;
        }
    }
}

void SceneBattleAreaActivities::GetAll(std::vector<BattleAreaActivity*>& buffer) const {
    buffer.clear();
    for (const auto& [district, activities] : _districtActivities)
        for (const Ref<BattleAreaActivity>& activity : activities) buffer.push_back(activity.Get());
}

BattleAreaActivity& SceneBattleAreaActivities::GetById(std::string_view id) const {
    for (const auto& [handle, activity] : _activities)
        if (activity->GetId() == id) return *activity;
    throw InvalidOperation(Format("No loaded battle area has the activity {0}", id));
}

// An area that was not indexed falls through both lookups to null, which HasBattleAreaActivity
// relies on.
BattleAreaActivity* SceneBattleAreaActivities::GetByBattleArea(const BattleArea& battleArea) const {
    return FindByActivityHandle(_activityHandlesByArea.ValueOr(battleArea));
}

std::optional<BattleAreaHandle> SceneBattleAreaActivities::FindAreaByActivityHandle(BattleAreaActivityHandle handle) const {
    return FindByActivityHandle(handle) ? std::optional(_activityDataService->GetAreaHandle(handle)) : std::nullopt;
}

// The mean of the group centers. A group counts once however many points it has: centers at x 0, 0
// and 30 give x 10.
Vector3 SceneBattleAreaActivities::CalculateAreaCenter(const BattleAreaActivity& areaActivity) {
    std::vector<BanditSpawnGroup*> groups = areaActivity.GetAllGroupsAlloc();
    if (groups.empty()) return Vector3(NAN);
    Vector3 sum;
    for (const BanditSpawnGroup* group : groups) sum += group->Center();
    return sum / float(groups.size());
}

} // namespace Vantor
