/*
 * Ties together the saved inventory, the state of each slot during play, the HUD panel and the
 * gun. Init has to come before Run, since it sizes the slots, fills them and hands the selected
 * weapon to the gun. After that, taps and holds on the panel select or reload a slot, SpendAmmo
 * drains the selected magazine, and ReloadRoutine looks at every slot each frame to refill empty
 * ones. The selected index lives in the save, while ammunition and reload timers live only in
 * _slots.
 */
#include "player/tools/PlayerWeaponsManager.h"

#include "combat/weapons/WeaponAssets.h"
#include "core/persistence/StateServices.h"
#include "core/services/CoroutineHost.h"
#include "player/tools/PlayerRangedAttackerTool.h"

#include <algorithm>

namespace Vantor {

PlayerWeaponsManager::PlayerWeaponsManager(UIWeaponPanel& panel, PlayerRangedAttackerTool& gun)
    : _panel(panel), _gun(gun), _inventory(SavedGame().InventoryState) {}

void PlayerWeaponsManager::Init() {
    // Every slot index is checked against this size. With 4 saved slots and 3 on the panel, 3 are
    // in play.
    _slots.resize(std::min(int(_inventory.EquippedWeapons.size()), _panel->SlotCount()));
    RefreshWeaponData();
    // RefreshWeaponData must have run by now, because the search skips slots still marked empty.
    // The result is -1 if there is no weapon at all.
    if (SelectedSlotIndex() >= SlotCount()) SetSelectedSlotIndex(CalculateValidSelectedSlotIndexLooped(0)); // a damaged save
    _panel->Init();
    _panel->HideInstantly(SelectedSlotIndex());
    RefreshSlots();
    ApplySlotToPlayer(SelectedSlotIndex());
}

void PlayerWeaponsManager::Run() {
    Services::Get<CoroutineHost>().StartRoutine(ReloadRoutine());
    _panel->Clicked.Subscribe(*this, &PlayerWeaponsManager::OnSlotClicked);
    _panel->Held.Subscribe(*this, &PlayerWeaponsManager::OnSlotHeld);
    _panel->SquishClicked.Subscribe(*this, [this] { _panel->Squish(SelectedSlotIndex()); });
    _panel->UnsquishClicked.Subscribe(*this, [this] { _panel->Unsquish(SelectedSlotIndex()); });
    FoldPanel();
}

void PlayerWeaponsManager::Stop() {
    // Only taps and holds end here. ReloadRoutine goes on, so empty magazines still refill.
    _panel->Clicked.Unsubscribe(*this);
    _panel->Held.Unsubscribe(*this);
}

// Slots

// A saved weapon that the catalogue no longer has counts as an empty slot, and stays in the save.
bool PlayerWeaponsManager::HasWeapon(int slot) const {
    // The range is tested first because the selected index may be -1, and the later tests index
    // the list.
    return slot >= 0 && slot < SlotCount() && _inventory.EquippedWeapons[slot].Exists && _weaponConfigs.IsKnown(WeaponIn(slot));
}

bool PlayerWeaponsManager::IsWeaponSelected(std::string_view weaponId) const {
    return HasWeapon(SelectedSlotIndex()) && WeaponIn(SelectedSlotIndex()).WeaponID == weaponId;
}

int PlayerWeaponsManager::GetWeaponRespect() const {
    std::vector<int> powers;
    for (int slot = 0; slot < SlotCount(); ++slot)
        powers.push_back(HasWeapon(slot) ? WeaponStatsCalculator::GetCombatPower(WeaponIn(slot)) : 0);
    return powers.empty() ? 0 : WeaponStatsCalculator::GetTotalCombatPower(powers);
}

// Looks at each slot once, beginning at start and wrapping round: with 3 slots and start 2 it
// tries 2, 0, 1. A negative start counts as 0, and a start of 3 wraps to 0. With no slots the loop
// never runs, so nothing is divided by zero, and the result is -1.
int PlayerWeaponsManager::FindSlotIndexLooped(int start, bool (PlayerWeaponsManager::*predicate)(int) const) const {
    for (int step = 0; step < SlotCount(); ++step) {
        int slot = (std::max(start, 0) + step) % SlotCount();
        if ((this->*predicate)(slot)) return slot;
    }
    return -1;
}

int PlayerWeaponsManager::CalculateValidSelectedSlotIndexLooped(int previous) const {
    // A slot ready to fire is preferred. Failing that, a weapon that is reloading is better than
    // none.
    int active = FindActiveSlotIndexLooped(previous);
    return active >= 0 ? active : FindWeaponEquippedSlotIndexLooped(previous);
}

void PlayerWeaponsManager::RefreshWeapons() {
    RefreshWeaponData(); // before the choice, or a new gun would not be chosen
    SetSelectedSlotIndex(CalculateValidSelectedSlotIndexLooped(SelectedSlotIndex()));
    RefreshSlots();
    // Needed even if the selection is unchanged, since the slot may now hold another weapon.
    ApplySlotToPlayer(SelectedSlotIndex());
}

// Fills all magazines and ends all reloads.
void PlayerWeaponsManager::RefreshWeaponData() {
    // The gun is not told that its reload has ended. Both callers go on to ApplySlotToPlayer,
    // which replaces or removes its attacker.
    for (int slot = 0; slot < SlotCount(); ++slot)
        _slots[slot] = {.Ammo = HasWeapon(slot) ? GetMaxAmmo(slot) : 0, .IsEmpty = !HasWeapon(slot)};
}

void PlayerWeaponsManager::RefreshSlots() {
    using State = UIWeaponPanelElement::State;
    for (int slot = 0; slot < SlotCount(); ++slot) {
        if (HasWeapon(slot)) {
            _panel->SetIcon(
                slot, _weaponConfigs.GetIcon(WeaponIn(slot)), Content::Only<WeaponAssets>().GetBackgroundColor(WeaponIn(slot).Rarity));
            _panel->SetState(slot, slot == SelectedSlotIndex() ? State::Chosen : State::Active);
        } else {
            _panel->SetState(slot, State::NoWeapon);
        }
        RefreshAmmo(slot);
    }
}

// A slot without a weapon is shown as 0 of 1, as it has no magazine size to ask for.
void PlayerWeaponsManager::RefreshAmmo(int slot) { _panel->SetAmmo(slot, _slots[slot].Ammo, HasWeapon(slot) ? GetMaxAmmo(slot) : 1); }

void PlayerWeaponsManager::ApplySlotToPlayer(int slot) {
    if (HasWeapon(slot))
        _gun.ChangeWeapon(WeaponIn(slot));
    else
        _gun.ClearCurrentWeapon();
}

void PlayerWeaponsManager::SelectSlot(int slot) {
    // This needs the old index, so it comes before the new one is stored.
    if (SelectedSlotIndex() >= 0) _panel->TryAnimateDeselect(SelectedSlotIndex());
    SetSelectedSlotIndex(slot);
    _panel->TryAnimateSelect(slot);
    ApplySlotToPlayer(slot);
}

void PlayerWeaponsManager::OnSlotClicked(int slot) {
    if (IsSlotActive(slot) && slot != SelectedSlotIndex()) SelectSlot(slot);
}

void PlayerWeaponsManager::OnSlotHeld(int slot) {
    if (IsSlotActive(slot) && _slots[slot].Ammo < GetMaxAmmo(slot)) StartReload(slot);
}

// Ammunition

void PlayerWeaponsManager::SpendAmmo(int amount) {
    if (!HasWeapon(SelectedSlotIndex()) || SelectedAmmo() < amount) return;
    _slots[SelectedSlotIndex()].Ammo -= amount;
    RefreshAmmo(SelectedSlotIndex());
}

// All slots reload at the same time. While the selected one does, the next ready one takes over.
Routine PlayerWeaponsManager::ReloadRoutine() {
    for (;; co_await NextFrame()) {
        _panel->UpdateInput();
        for (int slot = 0; slot < SlotCount(); ++slot) UpdateReload(slot, Clock::Delta());
        if (!IsSelectedWeaponReloading()) continue;
        // Starts after the selected slot: with 3 slots and slot 0 reloading, it tries 1, then 2.
        // If none is ready, the player keeps the reloading weapon and waits.
        int next = FindActiveSlotIndexLooped(SelectedSlotIndex() + 1);
        if (next < 0) continue;
        SelectSlot(next);
        // The slot left behind goes on reloading, but EndReload(slot) reports only the selected
        // slot to the gun, so the gun is told here.
        _gun.EndReload();
    }
}

void PlayerWeaponsManager::UpdateReload(int slot, float deltaTime) {
    SlotRuntimeState& state = _slots[slot];
    // Only an empty magazine starts a reload by itself; a partly used one waits for a hold on its
    // slot or for the panel to fold.
    if ((!state.IsReloading && state.Ammo >= 1) || !IsSlotFilled(slot)) return;
    if (!state.IsReloading) return StartReload(slot);
    float reloadTime = _weaponStats->Get(StatType::ReloadTime, WeaponIn(slot)).Float;
    state.ReloadTimer += deltaTime;
    _panel->UpdateReload(slot, state.ReloadTimer, reloadTime);
    // With a reload time of 1 s and frames of 0.4 s, the timer reads 0.4, 0.8, 1.2, and the reload
    // ends on the third frame.
    if (state.ReloadTimer > reloadTime) EndReload(slot);
}

void PlayerWeaponsManager::StartReload(int slot) {
    using State = UIWeaponPanelElement::State;
    // Rounds left in the magazine stay counted until EndReload fills it, but the slot is not
    // active meanwhile and cannot be chosen by a tap.
    _slots[slot].IsReloading = true;
    _slots[slot].ReloadTimer = 0;
    bool isSelected = slot == SelectedSlotIndex();
    _panel->AnimateState(slot, isSelected ? State::ChosenReloading : State::Reloading);
    if (isSelected) _gun.StartReload();
}

// The gun must be told of every end of its reload, even of one that is cut short, or it would never fire again.
void PlayerWeaponsManager::EndReload(int slot) {
    // ReloadAllLater also calls this for slots that were not reloading; those are filled without a
    // word to the gun.
    bool wasReloading = std::exchange(_slots[slot].IsReloading, false);
    _slots[slot].Ammo = GetMaxAmmo(slot);
    RefreshAmmo(slot);
    _panel->AnimateFinishReload(slot);
    if (wasReloading && slot == SelectedSlotIndex()) _gun.EndReload();
}

Routine PlayerWeaponsManager::ReloadAllLater() {
    co_await Seconds(1);
    // Slots without a weapon are passed over, as EndReload needs the weapon's magazine size.
    for (int slot = 0; slot < SlotCount(); ++slot)
        if (IsSlotFilled(slot)) EndReload(slot);
}

// The panel

void PlayerWeaponsManager::UnfoldPanel() {
    _panel->Unsquish(SelectedSlotIndex());
    _panel->SetSquishable(false);
    // A fight that begins within the second after folding cancels the refill, so the magazines
    // stay as they were.
    _delayedReloading.Stop();
}

// All magazines refill a second later.
void PlayerWeaponsManager::FoldPanel() {
    _panel->Squish(SelectedSlotIndex());
    _panel->SetSquishable(true);
    // Drops a refill that is still waiting, so that only one is pending at a time.
    _delayedReloading.Stop();
    _delayedReloading = Services::Get<CoroutineHost>().StartRoutine(ReloadAllLater());
    _panel->DisableTutorial();
}

void PlayerWeaponsManager::AnimateWeaponFlyIn(int index) {
    if (index < SlotCount()) _panel->AnimateWeaponFlyIn(index);
}

// Teaches switching: not needed once the player holds a weapon from a later slot.
void PlayerWeaponsManager::TryEnableWeaponPanelTutorial() {
    if (!HasEquippedWeapon() || (SelectedSlotIndex() >= 1 && HasWeapon(SelectedSlotIndex()))) return;
    // The search starts at the second slot and wraps, so it points at the first slot only when no
    // later one has a weapon.
    _panel->EnableTutorial(FindWeaponEquippedSlotIndexLooped(1));
}

} // namespace Vantor
