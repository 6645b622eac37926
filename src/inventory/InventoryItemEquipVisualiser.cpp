/*
 * Looks up the icon and color of an item and hands them to the HUD element that animates the
 * flight. Each routine ends when that flight does, so a caller can await it before the next step.
 * The arguments are taken by value because a routine outlives the call that made it.
 */
#include "inventory/InventoryItemEquipVisualiser.h"

#include "combat/weapons/WeaponAssets.h"
#include "combat/weapons/WeaponConfigCollection.h"
#include "hud/controls/UIWeaponPanel.h"
#include "inventory/screen/UIInventoryButton.h"
#include "ui/root/UISystem.h"
#include "units/skin/ClothAssets.h"

namespace Vantor {

Routine InventoryItemEquipVisualiser::ToWeaponPanelRoutine(int slotIndex, WeaponSpecification weapon) {
    Color glow = Content::Only<WeaponAssets>().GetButtonGlowColor(weapon.Rarity);
    co_await UISystem::Get<UIWeaponPanel>().FlyInRoutine(slotIndex, glow, Content::Only<WeaponConfigCollection>().GetIcon(weapon));
}

Routine InventoryItemEquipVisualiser::ToInventoryButtonRoutine(WeaponSpecification weapon) {
    co_await UISystem::Get<UIInventoryButton>().FlyItemRoutine(weapon.Rarity, Content::Only<WeaponConfigCollection>().GetIcon(weapon));
}

Routine InventoryItemEquipVisualiser::ToInventoryButtonRoutine(std::string clothId) {
    const ClothData& cloth = Content::Only<ClothAssets>().GetClothData(clothId);
    // A cloth without an icon flies with a null sprite.
    co_await UISystem::Get<UIInventoryButton>().FlyItemRoutine(cloth.Tier, cloth.Icon.value_or(nullptr));
}

} // namespace Vantor
