#pragma once

#include "inventory/grid/UISlot.h"

namespace Vantor {

class InventoryViewController;

// Connects the gestures on one filled slot to the grid. The slot owns it, and its subscriptions end with it.
class SlotBehaviour : public Owner {
protected:
    SlotBehaviour(UISlot& slot, InventoryViewController& controller, bool isDraggable);

    void SelectOrOpenInfo(bool showEquipButton); // a second tap on a weapon opens its info

    UISlot& _slot;
    UIItem& _item;
    InventoryViewController& _controller;
};

// Dragged onto another weapon slot it swaps places; dragged onto the bag it is taken off.
struct EquippedWeaponBehaviour final : SlotBehaviour {
    EquippedWeaponBehaviour(UISlot& slot, InventoryViewController& controller);
};

// Dragged onto the bag it is taken off.
struct EquippedClothBehaviour final : SlotBehaviour {
    EquippedClothBehaviour(UISlot& slot, InventoryViewController& controller);
};

struct InventoryWeaponBehaviour final : SlotBehaviour {
    InventoryWeaponBehaviour(UISlot& slot, InventoryViewController& controller);
};

struct InventoryClothBehaviour final : SlotBehaviour {
    InventoryClothBehaviour(UISlot& slot, InventoryViewController& controller);
};

// An equipped weapon while the chooser is open: a tap replaces it.
struct ChoseWeaponBehaviour final : SlotBehaviour {
    ChoseWeaponBehaviour(UISlot& slot, InventoryViewController& controller);
};

// A bag item in salvage mode: a tap marks or unmarks it.
class SalvageSelectBehaviour final : public SlotBehaviour {
public:
    SalvageSelectBehaviour(UISlot& slot, InventoryViewController& controller);

private:
    bool _selected = false;
};

} // namespace Vantor
