/*
 * Works on the two sides of a slot separately: which item it holds, and where that item's cell
 * hangs on the screen. Swapping and sorting change only the first, so afterwards PutInSlot must
 * snap each cell into place or GlideIntoSlot must move it there. The searches over saved lists and
 * slots change nothing.
 */
#include "inventory/grid/InventoryUtils.h"

#include "combat/weapons/WeaponStatsCalculator.h"
#include "core/utility/ArrayExtensions.h"
#include "platform/tweens/Tween.h"

#include <algorithm>

namespace Vantor {

void InventoryUtils::ClearSlot(UISlot& slot) {
    // The behaviour goes first, while the item it was made for still exists.
    slot.Behaviour.reset();
    if (slot.Item) slot.Item->GetObject().Destroy();
    slot.Item = nullptr;
}

void InventoryUtils::SwapItems(UISlot& a, UISlot& b) {
    a.Behaviour.reset();
    b.Behaviour.reset();
    std::swap(a.Item, b.Item);
}

void InventoryUtils::SortItems(const SlotList& slots) {
    std::vector<UIItem*> items;
    for (const auto& slot : slots)
        if (slot->Item) items.push_back(slot->Item.Get());
    // Only the item references move: items in slots 0, 2 and 5 end up in slots 0, 1 and 2, and the
    // rest become empty. Behaviours are left alone, so the caller has to renew them.
    SortStably(items, InventoryItemComparer(), &UIItem::Model);
    for (size_t i = 0; i < slots.size(); ++i) slots[i]->Item = i < items.size() ? items[i] : nullptr;
}

void InventoryUtils::Lift(UIItem& item, Object& top) {
    Object& cell = item.GetObject();
    KillTweens(cell);
    // Keeping the world placement stops the cell from jumping on the screen when its parent
    // changes.
    cell.SetParent(&top, Keep::World);
    cell.SetLocalRotation({});
}

void InventoryUtils::PutInSlot(UISlot& slot) {
    Object& cell = slot.Item->GetObject();
    // A glide still running would go on moving the cell after it was placed.
    KillTweens(cell);
    if (cell.Parent() != &slot.ItemParent().GetObject()) cell.SetParent(&slot.ItemParent().GetObject(), Keep::Local);
    Rectangle::Of(*slot.Item).SetAnchoredPosition({});
}

// On its way the cell lies on top, so that neither another slot nor the list's edge covers it.
void InventoryUtils::GlideIntoSlot(UISlot& slot, Object& top) {
    Object& place = slot.ItemParent().GetObject();
    // A cell that already hangs in its slot needs no flight, so a refresh moves only the cells
    // whose slot changed or that were lifted.
    if (slot.Item->GetObject().Parent() == &place) return;
    Lift(*slot.Item, top);
    MoveTo(*slot.Item, place.Position(), GlideSeconds).On(TimeKind::Real).OnComplete(slot, [&slot, item = slot.Item] {
        // The slot may have received another item during the flight; that one must not be snapped
        // into place by this landing.
        if (slot.Item == item) PutInSlot(slot);
    });
}

int InventoryUtils::CountFilled(const SlotList& slots) {
    return static_cast<int>(std::ranges::count_if(slots, [](const auto& slot) { return !slot->IsEmpty(); }));
}

UISlot* InventoryUtils::FindEmpty(const SlotList& slots) {
    for (const auto& slot : slots)
        if (slot->IsEmpty()) return slot.Get();
    return nullptr;
}

UISlot* InventoryUtils::FindSlotWithStateId(const SlotList& slots, std::string_view stateId) {
    for (const auto& slot : slots)
        if (slot->Item && slot->Item->Model().StateId == stateId) return slot.Get();
    return nullptr;
}

int InventoryUtils::FindWeapon(const SavedList<WeaponSlotState>& weapons, std::string_view stateId) {
    for (int i = 0; i < int(weapons.size()); ++i)
        if (weapons[i].Exists && weapons[i].StateId == stateId) return i;
    return -1;
}

int InventoryUtils::FindCloth(const SavedList<ClothState>& clothes, std::string_view stateId) {
    for (int i = 0; i < int(clothes.size()); ++i)
        if (clothes[i].StateId == stateId) return i;
    return -1;
}

int InventoryUtils::GetCombatPower(const WeaponSlotState& slot) {
    return slot.Exists ? WeaponStatsCalculator::GetCombatPower(slot.Specification) : 0;
}

const WeaponSlotState* InventoryUtils::FindStrongest(const SavedList<WeaponSlotState>& weapons) {
    const WeaponSlotState* strongest = nullptr;
    for (const WeaponSlotState& slot : weapons) {
        if (slot.Exists && (!strongest || GetCombatPower(slot) >= GetCombatPower(*strongest))) strongest = &slot;
    }
    return strongest;
}

} // namespace Vantor
