#pragma once

#include "core/Core.h"
#include "core/services/Services.h"
#include "inventory/InventoryModels.h"
#include "ui/root/WindowPresentersChecker.h"

#include <string>
#include <vector>

namespace Vantor {

class InfoPresenter;
class InventoryItemFactory;
class InventoryViewController;
class PlayerService;
class ResourceService;
class SalvageHandler;
class UIInventoryView;
enum class InventoryEventType;
struct PlayerState;

// Opens and closes the inventory window, fills it from the saved game and applies what the player does in it. Game time stands still while
// it is open. InventoryService owns it.
class InventoryPresenter final : public Owner, public IWindowPresenter {
public:
    InventoryPresenter(std::vector<std::string>& notificationIds, const InventoryItemFactory& itemFactory);
    ~InventoryPresenter() override;

    void Init();
    void ShowInventoryView();
    void Close();

    bool IsOpened() const override { return _isOpened; } // until it has faded out

    void RefreshInventory(); // rebuilds the open window, in its present mode
    void SetQuestNotification(bool enabled); // an exclamation mark on the equipped weapons

    // Without the upgrade mode no info panel opens.
    bool HasUpgradeEnabled() const;

    void EnableUpgradeMode() { SetUpgradeMode(true); }

    void DisableUpgradeMode() { SetUpgradeMode(false); } // not used in this city

    void ShowButtonUpgradeArrow(bool hasUpgrade);

    // These show and hide the button that enters the salvage mode.
    void EnableSalvageMode();
    void DisableSalvageMode(); // not used in this city
    void TutorialSalvageMode(); // also enters the salvage mode

    // Guided routines. They run one at a time, wait for the window to be open, and end at once if their items are missing.
    Routine EquipWeaponTutorialRoutine(); // replace the first equipped weapon
    Routine AddEquippedWeaponTutorialRoutine(); // fill an empty slot
    Routine UpgradeEquippedWeaponTutorialRoutine();
    Routine SalvageSimpleWeaponTutorialRoutine(int weaponCount, int clothCount);

private:
    InventoryViewController& Grid() const;
    InventoryModel CreateModel(bool canShowUpgrade) const;
    Routine HideRoutine();
    void SetUpgradeMode(bool isOn);

    void OnWeaponEquipped(const std::string& stateId, int slotIndex);
    void OnWeaponRemoved(int slotIndex);
    void OnWeaponSwapped(int fromSlotIndex, int toSlotIndex);
    void OnWeaponDeleted(const std::string& stateId);
    void OnClothSlotChanged(InventoryEventType eventType, BodyPartType part, const std::string& stateId);
    void RefreshProgress();
    void OnInfoClose();
    void OnPlayerNameUpdated(const std::string& name);

    void SetSalvageMode(bool isOn);
    Routine SalvageRoutine();

    RoutineOf<Undo> BeginTutorial(bool locksCloseButton);
    Routine EquipFirstWeaponRoutine(int slotIndex);
    std::vector<std::string> ChooseItemsToSalvage(int weaponCount, int clothCount) const;

    std::vector<std::string>& _notificationIds;
    const InventoryItemFactory& _itemFactory;
    InventoryState& _state;
    PlayerState& _playerState;
    Ref<UIInventoryView> _view;
    Own<InfoPresenter> _infoPresenter;
    Own<SalvageHandler> _salvageHandler;
    RoutineHandle _hiding, _salvaging;
    Undo _pause;
    bool _isOpened = false, _questNotificationEnabled = false, _isInTutorial = false;
    bool _isSalvagingTaught = false; // since the level began

    Uses<PlayerService> _playerService;
    Uses<ResourceService> _resourceService;
};

} // namespace Vantor
