#pragma once

#include "inventory/grid/GridPopups.h"
#include "inventory/grid/InventoryPreview.h"
#include "inventory/grid/UISlot.h"
#include "ui/widgets/Scrolling.h"
#include "ui/widgets/UICharacterRotator.h"

#include <string>
#include <vector>

namespace Vantor {

enum class InventoryEventType { Equipped, Removed, Swapped, Deleted };

// The parts of the inventory window that its grid works with.
struct InventoryViewControllerBindings final : Component {
    const UIItem* ItemPrefab = nullptr;
    const UISlot* SlotPrefab = nullptr; // for the items that gifts put into a full bag
    SlotList WeaponEquippedSlots, InventorySlots;
    Ref<UISlot> HatSlot, BodySlot, LegsSlot;
    Ref<Object> SelectedContainer; // drawn above all slots: selected, dragged and gliding cells lie in it
    Ref<Vantor::EquipSlotSelectionView> EquipSlotSelectionView;
    Ref<Rectangle> InventorySlotsContainer; // a drop here takes an item off
    Ref<UICharacterRotator> Rotator;
    Ref<UIDeletePopup> DeletePopup;
    Ref<TweenScrollRect> ScrollRect;
    Ref<Object> ScrollViewportTargetAnchor;
    std::vector<Ref<Button>> ClearSlotSelectionButtons;

    static void Describe(Describer<InventoryViewControllerBindings>& type) {
        using B = InventoryViewControllerBindings;
        type.Fields<&B::ItemPrefab, &B::SlotPrefab, &B::WeaponEquippedSlots, &B::InventorySlots, &B::HatSlot, &B::BodySlot, &B::LegsSlot,
            &B::SelectedContainer, &B::EquipSlotSelectionView, &B::InventorySlotsContainer, &B::Rotator, &B::DeletePopup, &B::ScrollRect,
            &B::ScrollViewportTargetAnchor, &B::ClearSlotSelectionButtons>();
    }
};

// The item grid of the inventory window. It moves cells between slots and reports each change as an event, which the presenter applies to
// the saved game. The behaviours of the slots call it; all its tweens run in real time, because the game stands still.
class InventoryViewController final : public Owner {
public:
    explicit InventoryViewController(InventoryViewControllerBindings& bindings);

    Event<const std::string&, int> WeaponEquipped; // state id, slot index
    Event<int> WeaponRemoved;
    Event<int, int> WeaponSwapped;
    Event<const std::string&> WeaponDeleted;
    Event<InventoryEventType, BodyPartType, const std::string&> ClothSlotChanged;
    Event<const std::string&, const std::vector<std::string>&> InfoClicked; // with the state ids of all weapons, in the grid's order
    Event<> ShowDeleteWarningToggled;
    Event<const std::string&> ItemSelected, ItemDeselected; // for salvage

    bool ShowInfoButton = false; // true in the upgrade mode

    void SetModel(const InventoryModel& model);
    void Clear();
    void RefreshSlots(); // sorts the bag, lets every cell glide to its slot and gives it a new behaviour
    void RefreshSlotsWithDelay(); // in the next frame

    void SetEquipBehaviour() { SetMode(false); }

    void SetSalvageBehaviour() { SetMode(true); }

    const SlotList& EquippedSlots() const { return _bindings.WeaponEquippedSlots; }

    const SlotList& BagSlots() const { return _bindings.InventorySlots; }

    int GetEquippedWeaponSlotCount() const; // filled ones
    bool HasEmptySlots() const; // in the bag

    // Selection
    void SelectSlot(UISlot& slot, bool showEquipButton);
    void TryHideSelectedItem();

    bool IsSlotSelected(const UISlot& slot) const { return _selectedSlot.Get() == &slot; }

    bool IsSlotSelected(std::string_view stateId) const { return _selectedSlot && _selectedSlot->Item->Model().StateId == stateId; }

    void KeepSelectionOnItsSlot(); // each frame, as the list may scroll; a selection that leaves the list ends
    void ScrollTo(const UISlot& slot);
    void OnInfoButtonClick(UISlot& slot);

    // Weapons
    void OnWeaponEquip(UISlot& inventorySlot); // into the first empty slot; without one the chooser opens

    bool IsChoosingSlot() const { return bool(_slotToReplace); }

    void OnWeaponChosen(UISlot& equippedSlot);
    void CancelEquipSlotSelection();
    void OnWeaponRemoved(UISlot& equippedSlot, bool delayedUpdate);
    void OnWeaponSwapped(UISlot& first, UISlot& second);
    void StartReplacingMode(const UISlot* exceptSlot);
    void StopReplacingMode();

    // Clothes
    void OnClothEquip(UISlot& inventorySlot);
    void OnClothRemoved(UISlot& clothSlot, bool delayedUpdate);

    // Dragging
    void OnBeginDrag(UISlot& slot);
    UISlot* TryGetEquippedSlotToSwap(const UISlot& sourceSlot) const; // the slot under the dragged cell

    bool IsPointInInventoryContainer(Vector3 point) const { return _bindings.InventorySlotsContainer->ContainsWorld(point); }

    void OnDelete(UISlot& slot); // asks first; no button of this city deletes
    void CreateSkinMeshes();
    void PlaySalvageItemsAnimation(const std::vector<std::string>& itemsIds);

private:
    template <class F> void EachSlot(F call) const;
    int IndexOfEquipped(const UISlot& slot) const;
    bool IsInBag(const UISlot& slot) const;
    void FitBagSlots(size_t itemCount);
    void SetMode(bool isSalvage);
    void RenewBehaviours();
    void EquipWeapon(UISlot& inventorySlot, UISlot& equippedSlot);
    void EndChoice();
    Routine ConfirmDeleteRoutine(Ref<UISlot> slot);
    void DeleteItem(UISlot& slot);
    void UpdateSkinClothes();

    InventoryViewControllerBindings& _bindings;
    OrderedMap<BodyPartType, Ref<UISlot>> _equippedClothSlots;
    Own<InventoryPreview> _preview = Make<InventoryPreview>();
    Ref<UISlot> _selectedSlot;
    Ref<UISlot> _slotToReplace; // the bag slot whose weapon waits in the chooser
    bool _isSalvageMode = false, _showDeleteWarning = true;
};

} // namespace Vantor
