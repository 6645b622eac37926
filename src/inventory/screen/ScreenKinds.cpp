/*
 * Hands the component types of the inventory window, its grid and the HUD's bag button to
 * AddKinds, all as kinds of Component.
 */
#include "inventory/Kinds.h"

#include "inventory/screen/UIInventoryButton.h"
#include "inventory/screen/UIInventoryView.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddInventoryScreenKinds() {
    AddKinds<Component, UIItem, UISlot, EquipSlotSelectionView, UIDeletePopup, InventoryViewControllerBindings>();
    AddKinds<Component, UIInventoryButton, UIInventoryView, UITabController, UIResourceSlot, UISalvageView>();
}

} // namespace Vantor
