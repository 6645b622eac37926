#pragma once

#include "core/Core.h"
#include "core/persistence/InventoryState.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/time/Routine.h"

#include <deque>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor {

class EquipWeaponTutorial;
class HudVisibilitySwitcher;
class InventoryItemFactory;
class InventoryPresenter;
class PlayerService;
class ResourceService;
class SalvageAndUpgradeTutorial;

// Puts weapons, clothes and addons into the player's saved inventory, answers questions about it, and plays the fly-in of new weapons.
class InventoryService final : public Owner, public IService, public IStart, public IUpdate {
public:
    static constexpr int MaxInventorySlots = 16; // of the bag, shared by weapons and clothes

    InventoryService();
    ~InventoryService() override;

    // Adding never refuses and never refreshes the player: the fly-in or the caller does that.
    void AddWeapon(const WeaponSpecification& specification); // into the first empty slot, else into the bag; queues its fly-in
    void AddSpareWeapon(const WeaponSpecification& specification); // the same, but into the bag in any case
    void AddEquippedWeapon(const WeaponSpecification& specification); // a slot must be empty; no fly-in
    void AddCloth(const std::string& clothId); // worn at once; the replaced cloth goes into the bag
    void AddAddon(const std::string& addonId);
    void SpendAddon(const AddonId& addonId); // not used in this city

    Routine VisualiseWeaponsDropIn(); // plays the queue; start it only while none is running

    bool HasActiveEquipVisualisations() const { return _equipVisualisations.Any(); }

    bool HasEmptyInventorySlots() const;

    bool HasEmptyEquippedSlots() const { return GetFirstUnequippedSlot() >= 0; }

    bool HasInventoryWeapons() const { return !_state->InventoryWeapons.empty(); }

    bool HasEquippedWeapons() const { return GetFirstEquippedSlot() >= 0; }

    int GetEquippedSlots() const; // how many hold a weapon
    int GetFirstSlot(bool exists) const; // -1: none

    int GetFirstUnequippedSlot() const { return GetFirstSlot(false); }

    int GetFirstEquippedSlot() const { return GetFirstSlot(true); }

    int GetEquippedSlotsById(std::string_view stateId) const; // -1: not equipped
    bool IsClothTaken(std::string_view clothId) const;
    bool HasEquippedUpgradedWeapons() const;
    int GetWeaponsUpgradeAmount() const;
    bool HasAddonsFor(const WeaponSpecification& weapon) const; // every addon fits every weapon; not used in this city
    bool HasSimpleInventoryWeapon() const; // one in the bag is weaker than an equipped one; not used in this city
    bool HasBlueprintsToUpgradeWeapon() const; // for the strongest equipped weapon
    bool HasUpgradableWeapon() const; // among the equipped ones
    bool CanPayUpgrade(const WeaponSpecification& weapon) const; // false also at the last upgrade

    // The inventory screen
    InventoryItemFactory& ItemFactory() const { return *_itemFactory; }

    InventoryPresenter& GetPresenter() const { return *_presenter; }

    bool IsInventoryShown() const;
    bool HasWeaponUpgradeEnabled() const;

    bool HasClothesUpgradeEnabled() const { return false; }

    void ShowInventory(); // not used in this city
    void CloseInventory(); // not used in this city
    void TutorialSalvageMode();
    void EnableUpgrade();
    void EnableSalvageMode();
    void RefreshInventoryButtonArrow();

    // Its tutorials
    bool CanStartEquipTutorial() const;
    bool CanStartSalvageTutorialAfterEquip() const;
    bool CanStartSalvageTutorial() const;
    Routine EquipWeaponTutorial();
    Routine PresentChangeEquippedWeaponTutorialRoutine();
    Routine PresentUpgradeEquippedWeaponTutorialRoutine();
    // Enables the salvage mode first.
    Routine PresentSalvageSimpleWeaponTutorialRoutine(int weaponCount, int clothCount);

    void OnStart() override;
    void OnUpdate() override;

private:
    struct QueuedWeapon {
        std::string StateId;
        WeaponSpecification Specification;
        bool IsInBag = false;
    };

    void Announce(const WeaponSlotState& slot, bool isInBag);
    void StartEquipTutorial();
    Routine TryStartDelayedTutorial();
    Routine ActivateInventoryButtonRoutine();

    InventoryState* _state = nullptr;
    std::deque<QueuedWeapon> _weaponEquipVisualisationQueue;
    std::vector<std::string> _notificationIds; // state ids of the items that the player has not looked at yet
    std::unique_ptr<InventoryItemFactory> _itemFactory;
    Own<InventoryPresenter> _presenter;
    Own<Vantor::EquipWeaponTutorial> _equipTutorial;
    Own<SalvageAndUpgradeTutorial> _salvageTutorial;
    bool _isSalvageTutorialPlaned = false; // it follows the equip tutorial, and its pistols are in the bag already
    Holds _equipVisualisations;

    Uses<ResourceService> _resourceService;
    Uses<HudVisibilitySwitcher> _hud;
    Uses<PlayerService> _playerService;
};

} // namespace Vantor
