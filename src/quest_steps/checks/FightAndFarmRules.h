#pragma once

#include "core/Core.h"
#include "platform/data/Content.h"

namespace Vantor {

// What must hold between a level and the fight, loot, farm and workbench steps of its story:
// - the areas, groups, nodes, walls and workbenches that they name exist, and lists that need an entry have one;
// - a fight is started before its groups are fought and its chest is opened, and a one-time area is added before a step waits for it;
// - hidden bandits arrive right after a walk to within 25 m of their hiding place;
// - nodes that come back are manual ones and the others normal ones; a payment follows a wait for the same resources.
void CheckFightAndFarmSteps(std::span<const BuiltScene* const> parts, Problems& problems);

} // namespace Vantor
