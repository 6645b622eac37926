#include "inventory/InventoryItemEquipVisualiser.h"

#include "combat/weapons/WeaponAssets.h"
#include "combat/weapons/WeaponConfigCollection.h"
#include "core/services/NotYet.h"
#include "hud/controls/UIWeaponPanel.h"
#include "ui/root/UISystem.h"

namespace Vantor {

Routine InventoryItemEquipVisualiser::ToWeaponPanelRoutine(int slotIndex, WeaponSpecification weapon) {
    Color glow = Content::Only<WeaponAssets>().GetButtonGlowColor(weapon.Rarity);
    co_await UISystem::Get<UIWeaponPanel>().FlyInRoutine(slotIndex, glow, Content::Only<WeaponConfigCollection>().GetIcon(weapon));
}

Routine InventoryItemEquipVisualiser::ToInventoryButtonRoutine(WeaponSpecification) {
    NotYet("UIInventoryButton");
    co_return;
}

Routine InventoryItemEquipVisualiser::ToInventoryButtonRoutine(std::string) {
    NotYet("UIInventoryButton");
    co_return;
}

} // namespace Vantor
