#pragma once

#include "inventory/grid/UIItem.h"
#include "platform/tweens/Tween.h"

namespace Vantor {

enum class SlotLocation { Equipped, Inventory };

// A place for at most one item cell.
class UISlot final : public Component {
public:
    Ref<UIItem> Item;
    Own<Owner> Behaviour; // what gestures on the item do; replacing it unsubscribes the old one
    SlotLocation Location = SlotLocation::Inventory;

    bool IsEmpty() const { return !Item; }

    Rectangle& ItemParent() const { return *_itemParent; }

    // The slot shakes to show that it takes another weapon.
    void StartReplacingMode();
    void StopReplacingMode();

    bool IsInReplacingMode() const { return IsTweening(_itemParent->GetObject()); } // not used in this city

    static void Describe(Describer<UISlot>& type) { type.Fields<&UISlot::_itemParent>(); }

private:
    Ref<Rectangle> _itemParent;
};

using SlotList = std::vector<Ref<UISlot>>;

} // namespace Vantor
