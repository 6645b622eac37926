#pragma once

#include "construction/farming/FarmService.h"
#include "navigation/guidance/GuidanceMark.h"
#include "quests/resource_lines/ResourceSubElementBehaviour.h"

#include <optional>
#include <vector>

namespace Vantor {

// The line of a resource that the bat breaks out of nodes. From afar the arrow leads to the nearest node; close by, each node in reach
// has a pointer instead.
class FarmResourceSubElementBehaviour final : public ResourceSubElementBehaviour {
public:
    static constexpr float PointerSeeDistance = 7, NearFarSwitchDistance = 6; // metres
    static constexpr float NearChangeThresholdDistance = 3; // metres by which another node must be nearer to take the guidance
    static constexpr float PositionThreshold = 0.7f; // metres of movement that force a search

    using ResourceSubElementBehaviour::ResourceSubElementBehaviour;

    void Complete() override;

private:
    Routine Run() override;
    void OnNavigationStarted() override;
    void OnNavigationStopping() override;

    std::optional<Vector3> GetNearest(Vector3 player); // also fills _nearTargets
    void UpdateNavigation(Vector3 player, std::optional<Vector3> nearest);
    void RefreshNear();
    void ClearNavigation();

    struct Shown {
        Vector3 Nearest;
        size_t Count = 0; // the number of all nodes when far, else of the near ones
        bool IsFar = false;
    };

    std::vector<FarmTarget> _targets, _nearTargets;
    GuidanceMark _farMark;
    std::vector<GuidanceMark> _nearMarks; // kept for reuse
    std::optional<Shown> _shown;
};

} // namespace Vantor
