#pragma once

#include "hud/banners/UIDialogWindow.h"
#include "inventory/grid/InventoryViewController.h"
#include "inventory/screen/UIResourceSlot.h"
#include "inventory/screen/UISalvageView.h"
#include "inventory/screen/UITabController.h"
#include "ui/root/UIElement.h"
#include "ui/widgets/UIRectTransformFocusView.h"

#include <functional>
#include <string>
#include <vector>

namespace Vantor {

// The inventory window. Its grid belongs to the controller that it makes; InventoryPresenter drives both. It has no talents button: the HUD
// shows one.
class UIInventoryView final : public UIElement {
public:
    static constexpr size_t MaxNameLength = 10; // characters

    Event<> CloseButtonClicked;
    Event<const std::string&> PlayerNameUpdated;

    void Init();

    InventoryViewController& Controller() const { return *_controller; }

    UISalvageView& SalvageView() const { return *_salvageView; }

    UIButton& CloseButton() const { return *_closeButton; }

    void Show(); // on its first tab
    Routine Hide();
    void HideInstantly();

    bool IsOpened() const { return _base->IsActiveSelf(); }

    void ShowInventoryTab();

    void SetModel(const InventoryModel& model);
    void ShowTotalCombatPower(int combatPower); // after a change, which is announced
    void SetEquipmentShown(bool isShown); // the worn clothes make way for the salvage panel

    // Tutorials: the screen is dimmed, and a hand points at what to touch. Only that reacts.
    void ShowTapTutorial(Component& target);
    void HideTapTutorial();

    // These find their item by its state id in every frame, so neither the bag's order nor a refresh can mislead them.
    Routine EquipInventoryWeaponToPositionRoutine(int equippedSlotIndex, std::string stateId); // that slot, if the chooser opens
    Routine SelectEquippedWeaponRoutine(std::string stateId);
    Routine OpenWeaponInfoRoutine(std::string stateId, Function<bool()> isInfoOpened);
    Routine SelectItem(std::string stateId, Function<bool()> isDone);
    Routine PressSalvageButtonModeRoutine();
    Routine SelectSalvageButtonRoutine(Function<bool()> isSalvaged);
    Routine PressSalvageCloseButtonRoutine();
    Routine TapOnClose(); // not used in this city
    Routine ShowTutorialText(std::string text); // not used in this city

    void OnLateFrame() override;

    static void Describe(Describer<UIInventoryView>& type) {
        using V = UIInventoryView;
        type.Fields<&V::_base, &V::_closeButton, &V::_bindings, &V::_tabController, &V::_resourceSlotPrefab, &V::_resourceSlotsParent,
            &V::_focusView, &V::_tapTutorialRoot, &V::_totalCombatPower, &V::_playerName, &V::_salvageView, &V::_homeContainer, &V::_window,
            &V::_toolIcon, &V::_toolLevelText, &V::_clothSlotsParent, &V::_preview>();
    }

private:
    void ClearSlots();
    void FitResourceSlots(size_t count);
    Routine PointUntil(Function<Component*()> target, Function<bool()> isDone);
    UIItem* FindItem(std::string_view stateId) const;

    Ref<AlphaGroup> _base;
    Ref<UIButton> _closeButton;
    Ref<InventoryViewControllerBindings> _bindings;
    Ref<UITabController> _tabController;
    const UIResourceSlot* _resourceSlotPrefab = nullptr;
    Ref<Object> _resourceSlotsParent, _tapTutorialRoot, _homeContainer, _clothSlotsParent;
    Ref<UIRectTransformFocusView> _focusView;
    Ref<Label> _totalCombatPower, _toolLevelText;
    Ref<TextField> _playerName;
    Ref<UISalvageView> _salvageView;
    Ref<UIDialogWindow> _window;
    Ref<Image> _toolIcon;
    Ref<CameraImage> _preview;

    Own<InventoryViewController> _controller;
    std::vector<Ref<UIResourceSlot>> _resourceSlots;
    Ref<Object> _tapTarget;
};

} // namespace Vantor
