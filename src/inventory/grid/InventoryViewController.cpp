/*
 * Runs the slots of the inventory window: it fills them from a model, gives each filled slot the
 * behaviour that fits the current mode, and carries out what those behaviours report. A change
 * typically hides the selection, swaps items between slots, raises an event for listeners and then
 * refreshes, which sorts the bag, glides the cells home and renews the behaviours. The slots are
 * the source for the figure's clothes too. Selection, the choice of a slot to replace and salvage
 * mode are shared state that decides what a slot may do.
 */
#include "inventory/grid/InventoryViewController.h"

#include "hud/controls/UIWeaponPanel.h"
#include "inventory/InventoryService.h"
#include "inventory/grid/InventoryUtils.h"
#include "inventory/grid/SlotBehaviours.h"
#include "ui/root/UISystem.h"

#include <algorithm>

namespace Vantor {

InventoryViewController::InventoryViewController(InventoryViewControllerBindings& bindings) : _bindings(bindings) {
    _equippedClothSlots.Add(BodyPartType::Head, bindings.HatSlot);
    _equippedClothSlots.Add(BodyPartType::Body, bindings.BodySlot);
    _equippedClothSlots.Add(BodyPartType::Legs, bindings.LegsSlot);
    // RenewBehaviours relies on this location to offer the weapon slots while the player chooses
    // which weapon to replace.
    for (const auto& slot : EquippedSlots()) slot->Location = SlotLocation::Equipped;
    bindings.Rotator->SetTransform(UISystem::GetCharacterCamera().RotateContainer());
    bindings.EquipSlotSelectionView->SetActive(false);
    bindings.EquipSlotSelectionView->CancelButtonClick.Subscribe(*this, &InventoryViewController::CancelEquipSlotSelection);
    for (const auto& button : bindings.ClearSlotSelectionButtons)
        button->Clicked.Subscribe(*this, &InventoryViewController::TryHideSelectedItem);
}

template <class F> void InventoryViewController::EachSlot(F call) const {
    for (const auto& slot : EquippedSlots()) call(*slot);
    for (const auto& slot : BagSlots()) call(*slot);
    for (const auto& [part, slot] : _equippedClothSlots) call(*slot);
}

// Expects one of the equipped weapon slots; for any other slot the result is the number of
// equipped slots, not -1.
int InventoryViewController::IndexOfEquipped(const UISlot& slot) const {
    return static_cast<int>(std::ranges::find(EquippedSlots(), &slot, &Ref<UISlot>::Get) - EquippedSlots().begin());
}

bool InventoryViewController::IsInBag(const UISlot& slot) const { return Contains(BagSlots(), &slot, &Ref<UISlot>::Get); }

int InventoryViewController::GetEquippedWeaponSlotCount() const { return InventoryUtils::CountFilled(EquippedSlots()); }

bool InventoryViewController::HasEmptySlots() const {
    // Measured against the capacity, not the number of slots: a bag grown to 18 slots with 16 of
    // them filled still counts as full.
    return InventoryUtils::CountFilled(BagSlots()) < InventoryService::MaxInventorySlots;
}

// Filling

void InventoryViewController::SetModel(const InventoryModel& model) {
    auto fill = [&](UISlot& slot, const auto& item) {
        // An entry without an icon stands for an empty place. Filling does not destroy what a slot
        // already holds, so the slots have to be cleared before a new model is set.
        if (item.Icon) InventoryUtils::InstantiateItem(*_bindings.ItemPrefab, slot, item);
    };
    for (size_t i = 0; i < std::min(model.EquippedWeapons.size(), EquippedSlots().size()); ++i)
        fill(*EquippedSlots()[i], model.EquippedWeapons[i]);
    for (const auto& [part, cloth] : model.EquippedClothes) fill(*_equippedClothSlots.Get(part), cloth);

    // The slots must be fitted before the iterator is taken: growing the list can invalidate it,
    // and each entry below advances it by one, even an entry without an icon.
    FitBagSlots(model.InventoryWeapons.size() + model.InventoryClothes.size());
    auto next = BagSlots().begin();
    for (const WeaponItemModel& weapon : model.InventoryWeapons) fill(**next++, weapon);
    for (const ClothItemModel& cloth : model.InventoryClothes) fill(**next++, cloth);
    // Sorting reassigns items but leaves their cells under the old slots, so the loop below snaps
    // them over without a glide.
    InventoryUtils::SortItems(BagSlots());
    for (const auto& slot : BagSlots())
        if (slot->Item) InventoryUtils::PutInSlot(*slot);
    _showDeleteWarning = model.ShowDeleteWarning;
}

// Gifts may take the bag past its capacity: each of those items gets a slot too, and the list then scrolls.
void InventoryViewController::FitBagSlots(size_t itemCount) {
    // New slots are cloned beside the first one, so the list must hold at least one before it can
    // grow.
    SlotList& slots = _bindings.InventorySlots;
    // With 10 items this gives 16 slots, with 18 items it gives 18.
    size_t wanted = std::max<size_t>(itemCount, InventoryService::MaxInventorySlots);
    while (slots.size() < wanted) slots.push_back(Clone(*_bindings.SlotPrefab, slots.front()->GetObject().Parent()));
    for (; slots.size() > wanted; slots.pop_back()) slots.back()->GetObject().Destroy();
    // Back at its basic size the list may still be scrolled from a longer one, so it returns to
    // the start.
    if (wanted == InventoryService::MaxInventorySlots) _bindings.ScrollRect->Content->SetAnchoredPosition({});
}

void InventoryViewController::Clear() {
    StopRoutines(); // a delayed update, or the question before a delete
    EndChoice();
    // Just forgotten rather than hidden, as the next line destroys its cell anyway.
    _selectedSlot = nullptr;
    EachSlot(InventoryUtils::ClearSlot);
}

void InventoryViewController::RefreshSlots() {
    // A delayed refresh that arrives during a choice would otherwise pull the waiting weapon back
    // into the bag.
    if (IsChoosingSlot()) return; // both ways out of the chooser refresh
    TryHideSelectedItem();
    StopReplacingMode();
    InventoryUtils::SortItems(BagSlots());
    EachSlot([&](UISlot& slot) {
        if (slot.Item) InventoryUtils::GlideIntoSlot(slot, *_bindings.SelectedContainer);
    });
    // Comes after sorting, since a behaviour depends on the item that its slot holds now.
    RenewBehaviours();
}

void InventoryViewController::RefreshSlotsWithDelay() {
    StartRoutine([this]() -> Routine {
        co_await NextFrame();
        RefreshSlots();
    });
}

void InventoryViewController::SetMode(bool isSalvage) {
    TryHideSelectedItem();
    _isSalvageMode = isSalvage;
    RenewBehaviours();
    for (const auto& slot : EquippedSlots())
        if (slot->Item) slot->Item->SetLocked(isSalvage);
}

void InventoryViewController::RenewBehaviours() {
    // The mode decides first, then place and kind. In salvage mode only bag items react, and
    // during a choice only equipped weapons do; otherwise each of the four pairs of place and kind
    // has its own behaviour. Empty slots end up with none.
    EachSlot([&](UISlot& slot) {
        slot.Behaviour.reset();
        if (!slot.Item) return;
        // Switched off for each item, so that no drag permission is carried over from the previous
        // behaviour.
        slot.Item->SetDragEnabled(false);
        bool isInBag = IsInBag(slot), isWeapon = slot.Item->Weapon();
        if (_isSalvageMode) {
            if (isInBag) slot.Behaviour = Make<SalvageSelectBehaviour>(slot, *this);
        } else if (IsChoosingSlot()) {
            if (slot.Location == SlotLocation::Equipped) slot.Behaviour = Make<ChoseWeaponBehaviour>(slot, *this);
        } else if (isInBag && isWeapon) {
            slot.Behaviour = Make<InventoryWeaponBehaviour>(slot, *this);
        } else if (isInBag) {
            slot.Behaviour = Make<InventoryClothBehaviour>(slot, *this);
        } else if (isWeapon) {
            slot.Behaviour = Make<EquippedWeaponBehaviour>(slot, *this);
        } else {
            slot.Behaviour = Make<EquippedClothBehaviour>(slot, *this);
        }
    });
}

// Selection

void InventoryViewController::SelectSlot(UISlot& slot, bool showEquipButton) {
    TryHideSelectedItem();
    _selectedSlot = slot;
    UIItem& item = *slot.Item;
    // An item outside the bag needs room there, and at least one weapon must stay equipped: two
    // equipped weapons and 15 filled bag slots allow removal, while one weapon or 16 filled slots
    // do not.
    bool mayRemove = slot.Location == SlotLocation::Inventory || (HasEmptySlots() && GetEquippedWeaponSlotCount() > 1);
    InventoryUtils::Lift(item, *_bindings.SelectedContainer);
    item.GetObject().SetPosition(slot.ItemParent().GetObject().Position()); // it may have been gliding
    item.ShowSelected(showEquipButton, !showEquipButton && mayRemove);
    item.SetNotify(false);
    // A weapon offered with the equip button is not shown in the hand yet; EquipWeapon does that
    // once it is equipped.
    if (!showEquipButton && item.Weapon()) _preview->SetWeapon(*item.Weapon());
    ScrollTo(slot);
}

void InventoryViewController::TryHideSelectedItem() {
    // Must run before the selected slot's item is swapped or cleared, because it reaches the cell
    // through the slot, which would by then hold another item or none. The field is emptied first,
    // so a repeated call does nothing.
    Ref<UISlot> slot = std::exchange(_selectedSlot, nullptr);
    if (!slot) return;
    slot->Item->HideSelected();
    InventoryUtils::PutInSlot(*slot);
}

void InventoryViewController::KeepSelectionOnItsSlot() {
    if (!_selectedSlot) return;
    // The selected cell hangs in a container above the slots and does not scroll with the list, so
    // it is moved after its slot here.
    Object& cell = _selectedSlot->Item->GetObject();
    Vector3 place = _selectedSlot->ItemParent().GetObject().Position();
    if (Distance(cell.Position(), place) > 0.001f) cell.SetPosition(place);
    // A bag slot that leaves the visible part of the list ends the selection, but not while the
    // list is moving by itself: ScrollTo may just be bringing that slot into view.
    bool isScrolledAway = IsInBag(*_selectedSlot) && !IsPointInInventoryContainer(place) && !IsTweening(*_bindings.ScrollRect);
    if (isScrolledAway) TryHideSelectedItem();
}

void InventoryViewController::ScrollTo(const UISlot& slot) {
    if (!IsInBag(slot)) return; // the other slots stand beside the list
    TweenScrollRect& list = *_bindings.ScrollRect;
    Vector3 anchor = _bindings.ScrollViewportTargetAnchor->Position();
    list.TweenVerticalNormalizedPosition(
        ScrollRectExtensions::CalculateTargetVerticalNormalizedPosition(list, slot.GetObject().Position(), anchor), true);
}

void InventoryViewController::OnInfoButtonClick(UISlot& slot) {
    if (!ShowInfoButton) return;
    // Collects the weapons in the order of EachSlot, equipped ones before the bag: with A and B
    // equipped and C in the bag, the chain is A, B, C. Clothes are left out.
    std::vector<std::string> chain;
    EachSlot([&](UISlot& other) {
        if (other.Item && other.Item->Weapon()) chain.push_back(other.Item->Model().StateId);
    });
    InfoClicked.Raise(std::string(slot.Item->Model().StateId), chain);
}

// Weapons

void InventoryViewController::OnWeaponEquip(UISlot& inventorySlot) {
    TryHideSelectedItem();
    // A free slot takes the weapon at once. Otherwise nothing is swapped yet: the weapon glides to
    // the chooser and waits there until OnWeaponChosen or CancelEquipSlotSelection settles the
    // matter.
    if (UISlot* empty = InventoryUtils::FindEmpty(EquippedSlots())) return EquipWeapon(inventorySlot, *empty);

    EachSlot([](UISlot& slot) { // a second finger may be dragging a cell
        if (slot.Item) InventoryUtils::PutInSlot(slot);
    });
    _slotToReplace = inventorySlot;
    _bindings.EquipSlotSelectionView->SetActive(true);
    InventoryUtils::Lift(*inventorySlot.Item, *_bindings.SelectedContainer);
    MoveTo(*inventorySlot.Item, _bindings.EquipSlotSelectionView->SourceItemWorldPosition(), InventoryUtils::GlideSeconds)
        .On(TimeKind::Real);
    RenewBehaviours();
    StartReplacingMode(nullptr);
}

void InventoryViewController::EquipWeapon(UISlot& inventorySlot, UISlot& equippedSlot) {
    // Afterwards the bag slot holds the replaced weapon, or nothing if the equipped slot was
    // empty.
    InventoryUtils::SwapItems(inventorySlot, equippedSlot);
    _preview->SetWeapon(*equippedSlot.Item->Weapon());
    RefreshSlots();
    // The slot still holds the new weapon here, because the refresh sorts only the bag.
    WeaponEquipped.Raise(equippedSlot.Item->Model().StateId, IndexOfEquipped(equippedSlot));
}

void InventoryViewController::OnWeaponChosen(UISlot& equippedSlot) {
    UISlot& waiting = *_slotToReplace;
    // The waiting slot is read before this call, which clears it, and the choice must be over
    // before EquipWeapon, whose refresh does nothing while one is open.
    EndChoice();
    EquipWeapon(waiting, equippedSlot);
}

void InventoryViewController::CancelEquipSlotSelection() {
    if (!IsChoosingSlot()) return;
    // The waiting weapon never left its bag slot in the data, so ending the choice and refreshing
    // is enough to glide it back.
    EndChoice();
    RefreshSlots();
}

void InventoryViewController::EndChoice() {
    _slotToReplace = nullptr;
    _bindings.EquipSlotSelectionView->SetActive(false);
    StopReplacingMode();
}

void InventoryViewController::OnWeaponRemoved(UISlot& equippedSlot, bool delayedUpdate) {
    TryHideSelectedItem();
    // With a full bag or only one equipped weapon left the removal is refused, and the refresh
    // just brings a dragged cell home.
    if (!HasEmptySlots() || GetEquippedWeaponSlotCount() < 2) return RefreshSlotsWithDelay();
    WeaponRemoved.Raise(IndexOfEquipped(equippedSlot));
    // An empty slot is sure to be found: fewer than 16 are filled, and FitBagSlots keeps at least
    // 16.
    InventoryUtils::SwapItems(equippedSlot, *InventoryUtils::FindEmpty(BagSlots()));
    delayedUpdate ? RefreshSlotsWithDelay() : RefreshSlots();
}

void InventoryViewController::OnWeaponSwapped(UISlot& first, UISlot& second) {
    UISystem::Get<UIWeaponPanel>().DisableTutorial();
    WeaponSwapped.Raise(IndexOfEquipped(first), IndexOfEquipped(second));
    InventoryUtils::SwapItems(first, second);
    RefreshSlotsWithDelay();
}

void InventoryViewController::StartReplacingMode(const UISlot* exceptSlot) {
    // A null exception marks all filled weapon slots, as the chooser wants.
    for (const auto& slot : EquippedSlots())
        if (slot->Item && slot.Get() != exceptSlot) slot->StartReplacingMode();
}

void InventoryViewController::StopReplacingMode() {
    for (const auto& slot : EquippedSlots()) slot->StopReplacingMode();
}

// Clothes

void InventoryViewController::OnClothEquip(UISlot& inventorySlot) {
    TryHideSelectedItem();
    const ClothItemModel& cloth = *inventorySlot.Item->Cloth();
    UISlot& target = *_equippedClothSlots.Get(cloth.ClothType);
    // Raised before the swap, while the target still shows whether something was worn: an empty
    // slot gives Equipped, a worn cloth gives Swapped.
    ClothSlotChanged.Raise(target.IsEmpty() ? InventoryEventType::Equipped : InventoryEventType::Swapped, cloth.ClothType, cloth.StateId);
    InventoryUtils::SwapItems(inventorySlot, target);
    RefreshSlots();
    UpdateSkinClothes();
}

void InventoryViewController::OnClothRemoved(UISlot& clothSlot, bool delayedUpdate) {
    TryHideSelectedItem();
    // Unlike weapons, the last worn cloth may be taken off too; only a full bag refuses it.
    if (!HasEmptySlots()) return RefreshSlotsWithDelay();
    // The type has to be read before the swap, which leaves this slot empty.
    ClothSlotChanged.Raise(InventoryEventType::Removed, clothSlot.Item->Cloth()->ClothType, "");
    InventoryUtils::SwapItems(clothSlot, *InventoryUtils::FindEmpty(BagSlots()));
    delayedUpdate ? RefreshSlotsWithDelay() : RefreshSlots();
    UpdateSkinClothes();
}

// Dragging

void InventoryViewController::OnBeginDrag(UISlot& slot) {
    // If the dragged cell is also the selected one, hiding it after the lift would put it straight
    // back into its slot.
    TryHideSelectedItem();
    InventoryUtils::Lift(*slot.Item, *_bindings.SelectedContainer);
}

UISlot* InventoryViewController::TryGetEquippedSlotToSwap(const UISlot& sourceSlot) const {
    // The position of the dragged cell decides, not that of the finger. The source slot is
    // skipped, and the slot found may be empty.
    for (const auto& slot : EquippedSlots())
        if (slot.Get() != &sourceSlot && slot->ItemParent().ContainsWorld(sourceSlot.Item->GetObject().Position())) return slot.Get();
    return nullptr;
}

// Deleting

void InventoryViewController::OnDelete(UISlot& slot) {
    TryHideSelectedItem();
    if (_showDeleteWarning)
        StartRoutine(ConfirmDeleteRoutine(slot));
    else
        DeleteItem(slot);
}

Routine InventoryViewController::ConfirmDeleteRoutine(Ref<UISlot> slot) {
    Ref<UIDeletePopup> popup = _bindings.DeletePopup;
    popup->Show();
    // Hides the popup on each way out of the routine, the early co_return included.
    Undo hide([popup] {
        if (popup) popup->Hide();
    });
    if (co_await popup->WaitForClick() == DeletePopupResult::Deleted) DeleteItem(*slot);
    // The checkbox counts even when the player cancels: the item stays, but later deletes no
    // longer ask.
    if (!popup->IsToggleOn()) co_return;
    ShowDeleteWarningToggled.Raise();
    _showDeleteWarning = false;
}

void InventoryViewController::DeleteItem(UISlot& slot) {
    // Listeners get the ids before the slot is cleared, because they are read from the item that
    // is about to be destroyed.
    if (const ClothItemModel* cloth = slot.Item->Cloth())
        ClothSlotChanged.Raise(InventoryEventType::Deleted, cloth->ClothType, cloth->StateId);
    else
        WeaponDeleted.Raise(slot.Item->Model().StateId);
    InventoryUtils::ClearSlot(slot);
    RefreshSlots();
    UpdateSkinClothes();
}

// The preview

void InventoryViewController::CreateSkinMeshes() {
    _preview->CreateSkinMeshes();
    UpdateSkinClothes();
}

void InventoryViewController::UpdateSkinClothes() {
    // Built anew from the worn slots each time, so it must run after a swap or delete; an empty
    // slot adds no entry.
    OrderedMap<BodyPartType, std::string> clothIds;
    for (const auto& [part, slot] : _equippedClothSlots)
        if (slot->Item) clothIds.Add(part, slot->Item->Cloth()->VisualId);
    _preview->SetClothes(clothIds);
}

void InventoryViewController::PlaySalvageItemsAnimation(const std::vector<std::string>& itemsIds) {
    // Looks only in the bag and skips ids that are not found there.
    for (const std::string& id : itemsIds)
        if (UISlot* slot = InventoryUtils::FindSlotWithStateId(BagSlots(), id)) slot->Item->PlaySalvageAnimation();
}

} // namespace Vantor
