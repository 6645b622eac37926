#pragma once

#include "combat/weapons/WeaponStatsCalculator.h"
#include "core/persistence/InventoryState.h"
#include "hud/controls/UIWeaponPanel.h"

#include <vector>

namespace Vantor {

class PlayerRangedAttackerTool;

// Keeps the player's weapon slots in play: which one is selected, their ammunition and reloads, and what the HUD panel shows of them.
// Ammunition is not saved; every level and every refresh starts with full magazines.
class PlayerWeaponsManager final : public Owner {
public:
    PlayerWeaponsManager(UIWeaponPanel& panel, PlayerRangedAttackerTool& gun);

    void Init();
    void Run();
    void Stop(); // the slots no longer answer taps and holds
    void RefreshWeapons(); // after the inventory has changed

    int SelectedSlotIndex() const { return _inventory.SelectedWeaponSlotIndex; } // negative: none

    void SetSelectedSlotIndex(int slot) { _inventory.SelectedWeaponSlotIndex = slot; } // counts from the next `RefreshWeapons`

    const SavedList<WeaponSlotState>& InventorySlotStates() const { return _inventory.EquippedWeapons; } // not used in this city

    bool HasEquippedWeapon() const { return FindWeaponEquippedSlotIndexLooped(0) >= 0; }

    bool IsWeaponSelected(std::string_view weaponId) const; // not used in this city
    int GetWeaponRespect() const; // the combat power of all slots

    int SelectedAmmo() const { return HasWeapon(SelectedSlotIndex()) ? _slots[SelectedSlotIndex()].Ammo : 0; }

    void SpendAmmo(int amount); // nothing if the magazine holds less

    bool IsSelectedWeaponReloading() const { return HasWeapon(SelectedSlotIndex()) && _slots[SelectedSlotIndex()].IsReloading; }

    Undo EnablePanel() { return _panelUses.Take(); } // unfolds it until the Undo, as in a fight

    void HideSlot(int index) { _panel->HideSlot(index); }

    void AnimateWeaponFlyIn(int index);
    void TryEnableWeaponPanelTutorial();

private:
    struct SlotRuntimeState {
        int Ammo = 0;
        bool IsReloading = false;
        float ReloadTimer = 0; // s
        bool IsEmpty = true; // also while a new gun still flies to its slot
    };

    int SlotCount() const { return int(_slots.size()); }

    const WeaponSpecification& WeaponIn(int slot) const { return _inventory.EquippedWeapons[slot].Specification; }

    bool HasWeapon(int slot) const;

    bool IsSlotFilled(int slot) const { return HasWeapon(slot) && !_slots[slot].IsEmpty; }

    bool IsSlotActive(int slot) const { return IsSlotFilled(slot) && !_slots[slot].IsReloading; }

    int GetMaxAmmo(int slot) const { return _weaponStats->Get(StatType::MagazineSize, WeaponIn(slot)).Int; }

    int FindSlotIndexLooped(int start, bool (PlayerWeaponsManager::*predicate)(int) const) const;

    int FindActiveSlotIndexLooped(int start) const { return FindSlotIndexLooped(start, &PlayerWeaponsManager::IsSlotActive); }

    int FindWeaponEquippedSlotIndexLooped(int start) const { return FindSlotIndexLooped(start, &PlayerWeaponsManager::HasWeapon); }

    int CalculateValidSelectedSlotIndexLooped(int previous) const;

    void RefreshWeaponData();
    void RefreshSlots(); // in the panel
    void RefreshAmmo(int slot);
    void ApplySlotToPlayer(int slot);
    void SelectSlot(int slot);
    void OnSlotClicked(int slot);
    void OnSlotHeld(int slot);

    Routine ReloadRoutine();
    void UpdateReload(int slot, float deltaTime);
    void StartReload(int slot);
    void EndReload(int slot);
    Routine ReloadAllLater();
    void UnfoldPanel();
    void FoldPanel();

    Ref<UIWeaponPanel> _panel;
    PlayerRangedAttackerTool& _gun;
    InventoryState& _inventory;
    const WeaponConfigCollection& _weaponConfigs = Content::Only<WeaponConfigCollection>();
    Uses<WeaponStatsCalculator> _weaponStats;
    std::vector<SlotRuntimeState> _slots;
    RoutineHandle _delayedReloading;
    Holds _panelUses{[this](bool isUsed) { isUsed ? UnfoldPanel() : FoldPanel(); }};
};

} // namespace Vantor
