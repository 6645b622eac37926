/*
 * Registers what the inventory needs in two separate steps: one function forwards to the
 * registration functions of three sub-areas, and the other adds four services to the makers it is
 * given, whatever the level setup.
 */
#include "inventory/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "inventory/InventoryItemEquipVisualiser.h"
#include "inventory/InventoryService.h"
#include "inventory/shop/ClothShopService.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddInventoryKinds() {
    AddInventoryScreenKinds();
    AddItemInfoKinds();
    AddClothShopKinds();
}

void AddInventoryServices(ServiceMakers& makers, const LevelSetup&) {
    makers.Add<InventoryService>();
    makers.Add<ShopShowBlockService>();
    makers.Add<ClothShopService>();
    makers.Add<InventoryItemEquipVisualiser>();
}

} // namespace Vantor
