/*
 * Indexes the level's fights, filled from preprocessed configs through Add and read through the
 * getters. Three tables keyed by handle hold the records of activities, groups and points, and two
 * more turn text ids into handles. Lookups upward are chained: a point's record names its group,
 * and a group's record names its activity. Lookups downward return views of vectors kept inside
 * the records, either for one layout or for the whole activity.
 */
#pragma once

#include "bandits/spawning/BanditHandles.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "platform/data/Type.h"
#include "world/streaming/BattleAreaPreprocessConfig.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor {

class BattleAreaActivity;
struct NpcModifierConfig;

// Gives every activity, spawn group and spawn point of the level a handle, loaded or not, and maps between them. An unknown id, handle or
// layout throws KeyNotFound. The returned lists last as long as the level.
class BattleAreaActivityDataService final : public Owner, public IService, public IAwake {
public:
    // The pointers are borrowed; this struct neither copies nor frees the configs behind them.
    struct NpcModifierSetup {
        std::vector<const OneOf<NpcModifierConfig>*> Configs; // to draw from
        int Count = 0;
    };

    using Groups = std::span<const BanditSpawnGroupHandle>;
    using Points = std::span<const BanditSpawnPointHandle>;

    void OnAwake() override;
    void Add(const BattleAreaActivityPreprocessConfig& config); // the config must outlive this service; a repeated id throws ArgumentError

    BattleAreaActivityHandle GetActivityHandle(std::string_view activityId) const { return _activityHandlesById.Get(activityId); }

    BattleAreaActivityHandle GetActivityHandle(const BattleAreaActivity& activity) const;

    // Takes two steps, from the point to its group and from the group to its activity, since a
    // point's record does not name the activity itself.
    BattleAreaActivityHandle GetActivityHandle(BanditSpawnPointHandle point) const { return GetActivityHandle(GetGroupHandle(point)); }

    BattleAreaActivityHandle GetActivityHandle(BanditSpawnGroupHandle group) const { return _groups.Get(group).Activity; }

    // The reference leads into the config passed to Add, not to a copy, which is one reason why
    // that config must stay alive.
    const std::string& GetActivityId(BattleAreaActivityHandle activity) const { return _activities.Get(activity).Config->Id; }

    BattleAreaHandle GetAreaHandle(BattleAreaActivityHandle activity) const { return _activities.Get(activity).Area; }

    GangType GetGangType(BattleAreaActivityHandle activity) const { return _activities.Get(activity).Config->GangType; }

    // Callers must expect an empty result; the minimap presenter, for one, then makes no icon.
    std::optional<Vector3> TryGetNavigationPointerPosition(BattleAreaActivityHandle activity) const;
    const BattleAreaActivityLayoutPreprocessConfig& GetActivityLayoutPreprocessConfig(
        BattleAreaActivityHandle activity, int layoutIndex) const;
    NpcModifierSetup GetNpcModifierSetup(BattleAreaActivityHandle activity, int layoutIndex, int banditLevel) const;

    // Returns a view of the vector in the layout's record without copying it, so that vector must
    // not grow or shrink while a caller holds the span.
    Groups GetGroupHandles(BattleAreaActivityHandle activity, int layoutIndex) const {
        return _activities.Get(activity).Layouts.Get(layoutIndex).Groups;
    }

    Groups GetAllGroupHandles(BattleAreaActivityHandle activity) const { return _activities.Get(activity).All.Groups; }

    BanditSpawnGroupHandle GetGroupHandle(std::string_view groupId) const { return _groupHandlesById.Get(groupId); }

    BanditSpawnGroupHandle GetGroupHandle(const BanditSpawnGroupPlacement& placement) const;

    BanditSpawnGroupHandle GetGroupHandle(BanditSpawnPointHandle point) const { return _points.Get(point).Group; }

    Vector3 GetGroupCenter(BanditSpawnGroupHandle group) const { return _groups.Get(group).Center; }

    Points GetPointHandles(BanditSpawnGroupHandle group) const { return _groups.Get(group).Points; }

    Points GetPointHandles(BattleAreaActivityHandle activity, int layoutIndex) const {
        return _activities.Get(activity).Layouts.Get(layoutIndex).Points;
    }

    // Covers every layout together, which lets a caller such as CombatSlowMoService count bandits
    // without knowing which layout is being fought.
    Points GetAllPointHandles(BattleAreaActivityHandle activity) const { return _activities.Get(activity).All.Points; }

    int GetPointCount(BanditSpawnGroupHandle group) const { return int(GetPointHandles(group).size()); }

    // Not used in this city.
    const BanditSpawnPointPlacement& GetPointPlacement(BanditSpawnPointHandle point) const { return _points.Get(point).Placement; }

    Vector3 GetPointPosition(BanditSpawnPointHandle point) const { return _points.Get(point).Position; }

private:
    // The same pair of lists serves one layout in Layouts and the whole activity in All.
    struct Members {
        std::vector<BanditSpawnGroupHandle> Groups;
        std::vector<BanditSpawnPointHandle> Points;
    };

    struct ActivityData {
        // Borrowed and read without a null check by GetActivityId and GetGangType, so it must be
        // set before a record can be looked up.
        const BattleAreaActivityPreprocessConfig* Config = nullptr;
        BattleAreaHandle Area{};
        // Keyed by layout index, so an index that the activity lacks fails the lookup instead of
        // reading past the end of a list.
        OrderedMap<int, Members> Layouts;
        Members All;
    };

    struct GroupData {
        BattleAreaActivityHandle Activity{};
        Vector3 Center;
        std::vector<BanditSpawnPointHandle> Points;
    };

    struct PointData {
        BanditSpawnGroupHandle Group{};
        BanditSpawnPointPlacement Placement;
        Vector3 Position;
    };

    BanditSpawnGroupHandle AddGroup(
        BattleAreaActivityHandle activity, const BanditSpawnGroupPlacement& placement, const BanditSpawnGroupPreprocessConfig& config);

    OrderedMap<BattleAreaActivityHandle, ActivityData> _activities;
    OrderedMap<BanditSpawnGroupHandle, GroupData> _groups;
    OrderedMap<BanditSpawnPointHandle, PointData> _points;
    OrderedMap<std::string, BattleAreaActivityHandle> _activityHandlesById;
    OrderedMap<std::string, BanditSpawnGroupHandle> _groupHandlesById;
};

} // namespace Vantor
