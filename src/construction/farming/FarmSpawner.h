#pragma once

#include "construction/farming/FarmItemConfig.h"
#include "construction/farming/FarmService.h"
#include "platform/base/Tables.h"

#include <string>
#include <vector>

namespace Vantor {

class FarmUnitService;

// A spawn point and its node. The view is null until a manual point is spawned, and again soon after the node breaks.
struct FarmNode {
    Ref<FarmSpawnPoint> Point;
    Ref<FarmUnitView> View;
};

// Creates the nodes of FarmService, switches them with their level part, and finds those that a swing would hit.
class FarmSpawner final : public Owner {
public:
    void AddScene(Scene scene);
    void SetSceneFarmActive(Scene scene, bool isEnabled);
    void SetFarmable(bool farmable);

    void SpawnFarmItems(std::span<const std::string> ids) {
        for (const std::string& id : ids)
            if (!Contains(_cachedSpawnIds, id)) _cachedSpawnIds.push_back(id);
    }

    void TrySpawnCachedItems();

    const FarmItemConfig& ConfigOf(const FarmUnitView& view) const { return *_configs.Get(view); }

    FarmUnitView* FindNode(std::string_view id) const;
    void FindTargets(std::vector<Ref<FarmUnitView>>& hitTargets, const FarmSearch& search) const;
    static void FindTargetsFast(std::vector<Ref<Object>>& hitTargets, const FarmSearch& search);

    Event<> SwitchStarted;
    Event<std::span<const FarmNode>> SwitchEnded;
    Event<const FarmSpawnPoint&> NodeBroken;

private:
    FarmUnitView& CreateFarmItem(FarmSpawnPoint& point);
    Routine SwitchRoutine(Scene scene, bool isEnabled);

    Uses<FarmUnitService> _units;
    std::vector<FarmNode> _nodes;
    OrderedMap<Ref<FarmUnitView>, const FarmItemConfig*> _configs;
    std::vector<std::string> _cachedSpawnIds; // asked for by quests, not spawned yet
    RoutineHandle _enableRoutine;
    bool _farmable = true;
};

} // namespace Vantor
