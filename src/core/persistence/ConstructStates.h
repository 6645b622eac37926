#pragma once

#include "core/persistence/ResourceType.h"
#include "core/persistence/TimerState.h"

#include <string_view>

namespace Vantor {

struct WorkbenchState {
    SavedText Id;
    int ProducingAmount = 0; // of the running order
    std::optional<Vantor::TimerState> TimerState;
};

struct ConstructionState {
    SavedText Id;
    SavedList<ResourceAmount> ResourcesEntered = nullptr; // paid in so far
    std::optional<Vantor::TimerState> TimerState;
};

// What the home has earned while the player was away.
struct StashState {
    OrderedMap<ResourceType, int> StashedByType;
    ResourceType GatherType = ResourceType::Dollar;
    int64_t LastIncomeTimeStamp = 0; // unix seconds
};

struct ConstructStates {
    OrderedMap<std::string, int> DecorationChoicesById;
    SavedList<WorkbenchState> WorkbenchStates;
    SavedList<ConstructionState> ConstructionStates;
    Vantor::StashState StashState;

    WorkbenchState* FindWorkbenchState(std::string_view id);
    ConstructionState* FindConstructionState(std::string_view id);

    bool IsWorkbenchConstructed(std::string_view id) { return FindWorkbenchState(id) != nullptr; }

    bool IsDecorationConstructed(std::string_view id) const { return DecorationChoicesById.Contains(id); } // not used in this city
};

} // namespace Vantor
