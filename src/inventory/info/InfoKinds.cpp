/*
 * Registers the components of the weapon and cloth info panels as kinds, including their widgets
 * and slots.
 */
#include "inventory/Kinds.h"
#include "inventory/info/UIClothInfoView.h"
#include "inventory/info/UIWeaponInfoView.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddItemInfoKinds() {
    AddKinds<Component, UIWeaponInfoView, UIWeaponUpgradeWidget, StatTextField, UIAddonWidget, WeaponAddonSlot, UIWeaponAddonSelectView,
        UIClothInfoView, UIClothSlot>();
}

} // namespace Vantor
