#pragma once

#include "core/persistence/InventoryState.h"
#include "inventory/grid/UISlot.h"

#include <string_view>

namespace Vantor {

// Fills, empties, sorts and searches slots.
struct InventoryUtils {
    template <class Model> static void InstantiateItem(const UIItem& prefab, UISlot& slot, const Model& model) {
        slot.Item = Clone(prefab, &slot.ItemParent().GetObject());
        slot.Item->SetModel(model);
        PutInSlot(slot);
    }

    static void ClearSlot(UISlot& slot);
    static void SwapItems(UISlot& a, UISlot& b); // ends both behaviours; the cells stay where they are on the screen
    static void SortItems(const SlotList& slots); // closes the gaps, strongest first; the cells stay where they are

    // These move a cell on the screen. `top` is the parent that is drawn above all slots.
    static void Lift(UIItem& item, Object& top);
    static void PutInSlot(UISlot& slot);
    static void GlideIntoSlot(UISlot& slot, Object& top);

    static int CountFilled(const SlotList& slots);
    static UISlot* FindEmpty(const SlotList& slots);
    static UISlot* FindSlotWithStateId(const SlotList& slots, std::string_view stateId);

    // In the saved lists: the index, or -1.
    static int FindWeapon(const SavedList<WeaponSlotState>& weapons, std::string_view stateId); // skips empty entries
    static int FindCloth(const SavedList<ClothState>& clothes, std::string_view stateId);

    static int GetCombatPower(const WeaponSlotState& slot); // of an empty slot: 0
    // Null if there is none. Of equally strong weapons the later one counts.
    static const WeaponSlotState* FindStrongest(const SavedList<WeaponSlotState>& weapons);

    static constexpr float GlideSeconds = 0.3f;
};

} // namespace Vantor
