#pragma once

#include "combat/weapons/WeaponModificationType.h"
#include "core/persistence/InventoryState.h"

#include <memory>

namespace Vantor {

class IWeaponSpecialModification;

struct WeaponModificationFactory {
    // A new object each time, so that its counters belong to one attacker. Null for None.
    static std::shared_ptr<IWeaponSpecialModification> CreateWeaponModification(
        WeaponModificationType modification, WeaponModificationPower power, const WeaponSpecification& spec);
};

} // namespace Vantor
