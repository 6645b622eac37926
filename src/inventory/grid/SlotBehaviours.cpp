/*
 * Turns taps and drags on a slot's cell into calls on the grid controller. The base constructor
 * sets up the cell and its info button, then the derived one subscribes to the gestures its case
 * needs. The behaviour owns these subscriptions, so replacing it in the slot ends them. What a
 * drop means is decided here, while the controller moves the cells.
 */
#include "inventory/grid/SlotBehaviours.h"

#include "inventory/grid/InventoryViewController.h"

namespace Vantor {

// The slot must be filled, as its item is dereferenced here. The reference stays on that cell, so
// a slot that receives another cell needs a new behaviour.
SlotBehaviour::SlotBehaviour(UISlot& slot, InventoryViewController& controller, bool isDraggable)
    : _slot(slot), _item(*slot.Item), _controller(controller) {
    _item.SetDragEnabled(isDraggable);
    _item.SetSalvageSelect(false);
    _item.InfoButton().Clicked.Subscribe(*this, [this] { _controller.OnInfoButtonClick(_slot); });
}

void SlotBehaviour::SelectOrOpenInfo(bool showEquipButton) {
    _controller.IsSlotSelected(_slot) ? _controller.OnInfoButtonClick(_slot) : _controller.SelectSlot(_slot, showEquipButton);
}

EquippedWeaponBehaviour::EquippedWeaponBehaviour(UISlot& slot, InventoryViewController& controller)
    : SlotBehaviour(slot, controller, true) {
    _item.SelectButton().Clicked.Subscribe(*this, [this] { SelectOrOpenInfo(false); });
    _item.RemoveButton().Clicked.Subscribe(*this, [this] { _controller.OnWeaponRemoved(_slot, false); });
    _item.BeginDrag.Subscribe(*this, [this] {
        // Without this subscription, a click that comes with the release has no effect.
        _item.SelectButton().Clicked.Unsubscribe(*this); // every drop ends in a new behaviour
        _controller.StartReplacingMode(&_slot);
        _controller.OnBeginDrag(_slot);
    });
    // Selection and shaking end first, then the place of the cell, not of the finger, decides. A
    // weapon slot under it wins over the bag. The count keeps the last weapon on: with one filled
    // slot, 1 > 1 fails and the cell goes back to its slot in the next frame.
    _item.EndDrag.Subscribe(*this, [this] {
        _controller.TryHideSelectedItem();
        _controller.StopReplacingMode();
        if (UISlot* other = _controller.TryGetEquippedSlotToSwap(_slot))
            _controller.OnWeaponSwapped(_slot, *other);
        else if (_controller.IsPointInInventoryContainer(_item.GetObject().Position()) && _controller.GetEquippedWeaponSlotCount() > 1)
            _controller.OnWeaponRemoved(_slot, true);
        else
            _controller.RefreshSlotsWithDelay();
    });
}

EquippedClothBehaviour::EquippedClothBehaviour(UISlot& slot, InventoryViewController& controller) : SlotBehaviour(slot, controller, true) {
    _item.SelectButton().Clicked.Subscribe(*this, [this] { _controller.SelectSlot(_slot, false); });
    _item.RemoveButton().Clicked.Subscribe(*this, [this] { _controller.OnClothRemoved(_slot, false); });
    _item.BeginDrag.Subscribe(*this, [this] {
        _item.SelectButton().Clicked.Unsubscribe(*this);
        _controller.OnBeginDrag(_slot);
    });
    // Unlike weapons, clothes have no swap and no minimum count, so the last one can be dragged
    // off too.
    _item.EndDrag.Subscribe(*this, [this] {
        if (_controller.IsPointInInventoryContainer(_item.GetObject().Position()))
            _controller.OnClothRemoved(_slot, true);
        else
            _controller.RefreshSlotsWithDelay();
    });
}

// Not draggable, so UIItem passes a drag on to the list and the bag scrolls under the finger.
InventoryWeaponBehaviour::InventoryWeaponBehaviour(UISlot& slot, InventoryViewController& controller)
    : SlotBehaviour(slot, controller, false) {
    _item.SelectButton().Clicked.Subscribe(*this, [this] { SelectOrOpenInfo(true); });
    _item.EquipButton().Clicked.Subscribe(*this, [this] { _controller.OnWeaponEquip(_slot); });
}

InventoryClothBehaviour::InventoryClothBehaviour(UISlot& slot, InventoryViewController& controller)
    : SlotBehaviour(slot, controller, false) {
    _item.SelectButton().Clicked.Subscribe(*this, [this] { _controller.SelectSlot(_slot, true); });
    _item.EquipButton().Clicked.Subscribe(*this, [this] { _controller.OnClothEquip(_slot); });
}

ChoseWeaponBehaviour::ChoseWeaponBehaviour(UISlot& slot, InventoryViewController& controller) : SlotBehaviour(slot, controller, false) {
    _item.SelectButton().Clicked.Subscribe(*this, [this] { _controller.OnWeaponChosen(_slot); });
}

SalvageSelectBehaviour::SalvageSelectBehaviour(UISlot& slot, InventoryViewController& controller) : SlotBehaviour(slot, controller, false) {
    _item.SelectButton().Clicked.Subscribe(*this, [this] {
        // The flag starts false and the base constructor hides the mark, so both agree from the
        // first tap.
        _selected = !_selected;
        _item.SetSalvageSelect(_selected);
        (_selected ? _controller.ItemSelected : _controller.ItemDeselected).Raise(_item.Model().StateId);
    });
}

} // namespace Vantor
