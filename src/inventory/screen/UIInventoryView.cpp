/*
 * Shows the inventory window and points a hand at its widgets during tutorials. Init has to come
 * first, as it makes the grid controller that nearly everything else here uses. SetModel then
 * fills the grid, the resource tiles and the labels, while clicks and name changes leave as
 * events. The tutorial routines share PointUntil, which asks in every frame for the widget to
 * touch and passes it to ShowTapTutorial; OnLateFrame keeps the hand on it.
 */
#include "inventory/screen/UIInventoryView.h"

#include "economy/progression/UICombatPowerIncreaseView.h"
#include "inventory/grid/InventoryUtils.h"
#include "platform/base/Text.h"
#include "platform/tweens/Movement.h"
#include "platform/ui/Layout.h"
#include "ui/root/UISystem.h"

namespace Vantor {

void UIInventoryView::Init() {
    _base->SetActive(false);
    _controller = Make<InventoryViewController>(*_bindings);
    _preview->SetImage(UISystem::GetCharacterCamera().Picture());
    HideTapTutorial();
    FitResourceSlots(5);

    _closeButton->Clicked.Subscribe(*this, [this] { CloseButtonClicked.Raise(); });
    _tabController->InventoryButton().Clicked.Subscribe(*this, &UIInventoryView::ShowInventoryTab);
    _tabController->ResourcesButton().Clicked.Subscribe(*this, [this] {
        _controller->TryHideSelectedItem();
        _tabController->ShowResourcesTab();
    });
    // A longer name from elsewhere stays whole until it is edited.
    _playerName->Changed.Subscribe(
        *this, [this](std::string name) { _playerName->SetTextSilently(std::string(FirstCharacters(name, MaxNameLength))); });
    _playerName->Submitted.Subscribe(*this, [this](std::string name) { PlayerNameUpdated.Raise(name); });
}

void UIInventoryView::Show() {
    // A fade that is still running would go on lowering the alpha that is set here.
    KillTweens(*_base);
    _base->SetAlpha(1);
    _base->SetInteractable(true);
    _base->SetActive(true);
    ShowInventoryTab();
    _controller->CreateSkinMeshes();
    RebuildLayout(Rectangle::Of(*_base));
}

Routine UIInventoryView::Hide() {
    // Input stops at once, but the window counts as opened until the fade is over.
    _base->SetInteractable(false);
    co_await FadeTo(*_base, 0, 0.2f).On(TimeKind::Real);
    HideInstantly();
}

void UIInventoryView::HideInstantly() {
    _base->SetActive(false);
    _base->SetAlpha(1);
    ClearSlots();
}

void UIInventoryView::ShowInventoryTab() {
    _controller->TryHideSelectedItem();
    _tabController->ShowInventoryTab();
}

void UIInventoryView::ClearSlots() {
    for (const auto& slot : _resourceSlots) slot->Clear();
    _controller->Clear();
}

// Only ever adds slots. After the 5 from Init, a model with 7 resources adds 2; a later one with 3
// keeps all 7, and the last 4 stay cleared.
void UIInventoryView::FitResourceSlots(size_t count) {
    while (_resourceSlots.size() < count) _resourceSlots.push_back(Clone(*_resourceSlotPrefab, _resourceSlotsParent.Get()));
}

void UIInventoryView::SetModel(const InventoryModel& model) {
    // The loop below fills only as many slots as there are resources, so old tiles beyond them
    // have to be cleared first.
    ClearSlots();
    _controller->SetModel(model);
    FitResourceSlots(model.Resources.size());
    for (size_t i = 0; i < model.Resources.size(); ++i) _resourceSlots[i]->SetModel(model.Resources[i]);

    UISystem::Get<UICombatPowerIncreaseView>().SetState(model.TotalCombatPower);
    _totalCombatPower->SetText(ToText(model.TotalCombatPower));
    _playerName->SetTextSilently(model.PlayerName);
    _homeContainer->SetActive(model.HasHome);
    _toolIcon->SetSprite(model.ToolIcon);
    _toolLevelText->SetText(model.ToolLevel);
}

void UIInventoryView::ShowTotalCombatPower(int combatPower) {
    _totalCombatPower->SetText(ToText(combatPower));
    // SetModel sets the power view's state outright, whereas this plays the change to the new
    // value.
    StartRoutine(UISystem::Get<UICombatPowerIncreaseView>().TransitToNewStateRoutine(combatPower));
}

void UIInventoryView::SetEquipmentShown(bool isShown) { _clothSlotsParent->SetActive(isShown); }

void UIInventoryView::OnLateFrame() {
    if (!_controller || !IsOpened()) return;
    _controller->KeepSelectionOnItsSlot();
    if (_tapTarget) _tapTutorialRoot->SetPosition(_tapTarget->Position());
}

// Tutorials

// The hand follows its target instead of hanging below it, because a refresh destroys the cells.
void UIInventoryView::ShowTapTutorial(Component& target) {
    // PointUntil calls this in every frame. Without the early return the focus and the scrolling
    // would start over each time.
    if (_tapTarget.Get() == &target.GetObject()) return;
    HideTapTutorial();
    _tapTarget = target.GetObject();
    if (!_controller->IsChoosingSlot()) _focusView->Focus(Rectangle::Of(target)); // the chooser dims the rest itself, and all of it reacts
    _tapTutorialRoot->SetActive(true);
    _tapTutorialRoot->SetPosition(_tapTarget->Position());
    // A cell may lie outside the visible part of the grid. Targets that are not inside a slot need
    // no scrolling.
    if (auto* slot = _tapTarget->FindUp<UISlot>(Inactive::Skip)) _controller->ScrollTo(*slot);
}

void UIInventoryView::HideTapTutorial() {
    _tapTarget = nullptr;
    _focusView->StopAll();
    _tapTutorialRoot->SetActive(false);
}

// Points the hand at the target until `isDone`, or until there is no target. Pauses while the window is closed.
Routine UIInventoryView::PointUntil(Function<Component*()> target, Function<bool()> isDone) {
    // The view can be gone by the time the routine is dropped, so the guard holds a Ref and checks
    // it.
    Undo hide([view = Ref(*this)] {
        if (view) view->HideTapTutorial();
    });
    for (;; co_await NextFrame()) {
        // This still waits for the next frame, since continue goes through the loop's last clause.
        // Neither function is asked while the window is closed, when its slots are cleared.
        if (!IsOpened()) continue;
        // The order matters: some targets dereference their item unchecked and rely on isDone
        // having ruled out that it is gone.
        Component* widget = isDone() ? nullptr : target();
        if (!widget) break;
        ShowTapTutorial(*widget);
    }
}

// Looks in the bag first and then among the equipped slots. Gives null if neither holds the id.
UIItem* UIInventoryView::FindItem(std::string_view stateId) const {
    UISlot* slot = InventoryUtils::FindSlotWithStateId(_controller->BagSlots(), stateId);
    if (!slot) slot = InventoryUtils::FindSlotWithStateId(_controller->EquippedSlots(), stateId);
    return slot ? slot->Item.Get() : nullptr;
}

Routine UIInventoryView::SelectItem(std::string stateId, Function<bool()> isDone) {
    auto cell = [&]() -> Component* {
        UIItem* item = FindItem(stateId);
        // Repeated in every frame, because a refresh replaces the cells and a new one would not
        // have the setting. If the item is gone, the null target ends the routine even though
        // isDone is still false.
        if (item) item->SetDragEnabled(false);
        return item ? &item->SelectButton() : nullptr;
    };
    co_await PointUntil(cell, isDone);
}

Routine UIInventoryView::SelectEquippedWeaponRoutine(std::string stateId) {
    // The lambda refers to stateId in this routine's frame. It has to be awaited here: returning
    // the inner routine instead would leave the reference dangling.
    co_await SelectItem(stateId, [&] { return _controller->IsSlotSelected(stateId); });
}

// Leads through up to three taps: select the item, press its equip button, and pick the slot if
// the chooser opens. Each frame chooses the step from the current state, so a player who deselects
// the item is led back to the first. It is done when the bag no longer holds the item.
Routine UIInventoryView::EquipInventoryWeaponToPositionRoutine(int equippedSlotIndex, std::string stateId) {
    auto next = [&]() -> Component* {
        if (_controller->IsChoosingSlot()) return _controller->EquippedSlots().at(equippedSlotIndex).Get();
        UIItem& item = *FindItem(stateId);
        return _controller->IsSlotSelected(stateId) ? &item.EquipButton() : &item.SelectButton();
    };
    co_await PointUntil(next, [&] { return !InventoryUtils::FindSlotWithStateId(_controller->BagSlots(), stateId); });
}

// Also ends when the item is deselected, so its end alone does not tell that the info was opened.
Routine UIInventoryView::OpenWeaponInfoRoutine(std::string stateId, Function<bool()> isInfoOpened) {
    co_await PointUntil(
        [&] { return &FindItem(stateId)->InfoButton(); }, [&] { return !_controller->IsSlotSelected(stateId) || isInfoOpened(); });
}

// Entering the mode hides this button through SalvageHandler::Show, and that ends the routine.
// Since the lambdas capture only the view, the inner routine can be returned directly.
Routine UIInventoryView::PressSalvageButtonModeRoutine() {
    return PointUntil(
        [this] { return &_salvageView->SalvageModeButton(); }, [this] { return !_salvageView->SalvageModeButton().IsActiveSelf(); });
}

Routine UIInventoryView::SelectSalvageButtonRoutine(Function<bool()> isSalvaged) {
    return PointUntil([this] { return &_salvageView->SalvageButton(); }, std::move(isSalvaged));
}

// The panel counts as open while it fades, so the hand stays for the 0.2 s after the press.
Routine UIInventoryView::PressSalvageCloseButtonRoutine() {
    return PointUntil([this] { return &_salvageView->CloseButton(); }, [this] { return !_salvageView->IsOpened(); });
}

Routine UIInventoryView::TapOnClose() {
    if (!IsOpened()) co_return;
    co_await PointUntil([this] { return _closeButton.Get(); }, [this] { return !_base->IsInteractable(); });
    co_await Until([this] { return !IsOpened(); });
}

Routine UIInventoryView::ShowTutorialText(std::string text) {
    _window->SetActive(true);
    _window->Appear();
    co_await _window->AnimateDialog(std::move(text), 0.04f, false);
    co_await Seconds(2.5f, TimeKind::Real);
    _window->Disappear();
    co_await Seconds(0.3f, TimeKind::Real);
}

} // namespace Vantor
