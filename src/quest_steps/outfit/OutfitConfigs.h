#pragma once

#include "core/Core.h"
#include "core/persistence/InventoryState.h"

#include <vector>

namespace Vantor {

struct ClothesSalesConfig {
    float SalesPriceOff = 0; // the factor on the shop's prices while the step runs
};

struct ChangeEquippedWeaponConfig {};

struct SetPlayerWeaponConfig {
    std::vector<WeaponSpecification> WeaponToGive; // in slot order; one without an id is an empty slot
};

struct UpgradeAnyWeaponConfig {
    int Tier = 0;
    int Upgrade = 0; // within that tier
};

} // namespace Vantor
