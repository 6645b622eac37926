#pragma once

#include "construction/farming/FarmSpawner.h"
#include "core/utility/CollectionExtensions.h"
#include "units/model/FarmUnitViewEffectPool.h"

#include <string>
#include <vector>

namespace Vantor {

// Culls the nodes, and gives those near the player an outline and a glow: yellow while a quest asks for their resource. FarmService updates
// it every frame; each frame looks at one slice of the nodes.
class FarmNavigationPresenter final : public Owner {
public:
    FarmNavigationPresenter();

    void FillContext(std::span<const FarmNode> nodes);
    void OnDeath(const FarmSpawnPoint& point);
    void Update(Vector3 playerPosition, bool farmable);

    void SetAllNormal(ResourceType type) { _yellowLevels.Remove(type); }

    void SetYellowUpToLevel(ResourceType type, int toolLevel) { _yellowLevels[type] = toolLevel; }

    void SetCullEnabled(const std::string& id, bool withCulling) { SetContained(_disableCullingIds, id, !withCulling); }

    void SetIgnoreDistance(bool ignore) { _ignoreDistance = ignore; }

    void SetCycleStep(int framesPerCycle) { _framesPerCycle = framesPerCycle; }

private:
    void RefreshVisibility(const FarmNode& node, Vector3 playerPosition, bool farmable);
    void StartCycle();

    FarmUnitViewEffectPool _normalPool, _questPool;
    std::vector<FarmNode> _nodes; // by resource type
    OrderedMap<ResourceType, int> _yellowLevels;
    OrderedSet<std::string> _disableCullingIds;
    std::vector<Ref<Object>> _targetsNormal, _targetsQuest; // the glow pivots found in this cycle
    int _maxObjects = 0, _currentStep = 0;
    int _framesPerCycle = 0; // 0: all nodes in one frame
    bool _ignoreDistance = false;
};

} // namespace Vantor
