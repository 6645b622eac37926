#pragma once

#include "core/persistence/InventoryState.h"

namespace Vantor {

// Makes an old or edited inventory fit this build: drops the guns, addons and clothes that the catalogues don't have, gives it the right
// number of weapon slots and every item an id of its own. All that is valid is kept, in the bag if need be.
void RepairInventory(InventoryState& state);

void RepairWeapon(WeaponSpecification& weapon); // the weapon must be in the catalogue

template <class T, class F> void KeepSavedItems(SavedList<T>& items, F isValid) {
    for (size_t i = items.size(); i-- > 0;)
        if (!isValid(items[i])) items.RemoveAt(i);
}

} // namespace Vantor
