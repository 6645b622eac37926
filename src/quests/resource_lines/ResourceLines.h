#pragma once

#include "core/persistence/ResourceType.h"
#include "quests/hud/SubElementBehaviour.h"

#include <span>
#include <vector>

namespace Vantor {

// Shows one line for each resource under the main quest's row, until SubElementsController::Clear. The state may be null.
std::vector<Ref<ISubElementBehaviour>> ShowResourceLines(std::span<const ResourceAmount> amounts, const ConstructionState* state);

} // namespace Vantor
