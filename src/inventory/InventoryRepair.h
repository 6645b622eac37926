#pragma once

#include "core/persistence/InventoryState.h"

namespace Vantor {

// Makes an old or edited inventory fit this build: drops the guns, addons and clothes that the catalogues don't have, gives it the right
// number of weapon slots and every item an id of its own. All that is valid is kept, in the bag if need be.
void RepairInventory(InventoryState& state);

} // namespace Vantor
