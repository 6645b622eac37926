#include "inventory/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "inventory/InventoryItemEquipVisualiser.h"
#include "inventory/InventoryService.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddInventoryKinds() {}

void AddInventoryServices(ServiceMakers& makers, GameplayServicesInitter&) {
    makers.Add<InventoryService>();
    makers.Add<InventoryItemEquipVisualiser>();
}

} // namespace Vantor
