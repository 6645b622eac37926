/*
 * Owns the changes to the saved weapons, clothes and addons, and starts what follows from them. A
 * new weapon is saved at once and then queued by its id; VisualiseWeaponsDropIn later empties the
 * queue and flies the icons in. OnUpdate and the delayed start launch the equip and salvage
 * tutorials when their conditions hold, the equip one first. The screen itself is the presenter's
 * work, and most calls about it are passed on, so OnStart must have run before them.
 */
#include "inventory/InventoryService.h"

#include "combat/weapons/WeaponConfigCollection.h"
#include "combat/weapons/WeaponStatsCalculator.h"
#include "core/persistence/ResourceService.h"
#include "core/persistence/StateServices.h"
#include "core/utility/DateTimeIdGenerator.h"
#include "hud/controls/UIWeaponPanel.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "inventory/InventoryItemEquipVisualiser.h"
#include "inventory/InventoryItemFactory.h"
#include "inventory/InventoryRepair.h"
#include "inventory/grid/InventoryUtils.h"
#include "inventory/info/WeaponInfoPresenter.h"
#include "inventory/screen/InventoryPresenter.h"
#include "inventory/screen/InventoryTutorials.h"
#include "platform/time/Clock.h"
#include "player/combat/PlayerCombatController.h"
#include "player/hub/PlayerService.h"
#include "player/tools/PlayerWeaponsManager.h"
#include "ui/root/UISystem.h"
#include "units/skin/ClothAssets.h"

#include <algorithm>

namespace Vantor {

InventoryService::InventoryService() = default;
InventoryService::~InventoryService() = default;

void InventoryService::OnStart() {
    // Points into the saved game, so each change made through it is a change of the save.
    _state = &SavedGame().InventoryState;
    // Must come before the presenter and the tutorials, which then find only valid items and
    // unique ids.
    RepairInventory(*_state);
    _itemFactory = std::make_unique<InventoryItemFactory>(_notificationIds);
    _presenter = Make<InventoryPresenter>(_notificationIds, *_itemFactory);
    _presenter->Init();
    UISystem::Instance().AddWindowPresenter(PresenterType::Inventory, *_presenter);
    _equipTutorial = Make<Vantor::EquipWeaponTutorial>();
    _salvageTutorial = Make<SalvageAndUpgradeTutorial>();

    // What a tutorial unlocked is not read from a flag of its own; it is switched on again at each
    // start if the tutorial is completed.
    if (_equipTutorial->IsCompleted()) StartRoutine(ActivateInventoryButtonRoutine());
    if (_salvageTutorial->IsCompleted()) {
        EnableSalvageMode();
        EnableUpgrade();
    }
    StartRoutine(TryStartDelayedTutorial());
}

void InventoryService::OnUpdate() {
    // The check goes through the equipped weapons and their prices, so it runs on one frame in
    // twenty.
    if (Clock::Frame() % 20 == 0) RefreshInventoryButtonArrow();
    if (!_equipTutorial->IsCompleted() || _equipTutorial->IsRunning()) return;
    // Clear the flag even if the tutorial cannot start now: while it is set, AddWeapon queues no fly-ins.
    bool wasPlanned = std::exchange(_isSalvageTutorialPlaned, false);
    // The argument is false only when StartEquipTutorial has already planned this tutorial and
    // handed out its weapons.
    if (CanStartSalvageTutorial()) _salvageTutorial->RunTutorial(!wasPlanned);
}

// Adding

static WeaponSlotState NewWeaponSlot(const WeaponSpecification& specification) {
    // Each copy gets its own id, so two guns with the same specification can still be told apart.
    return {DateTimeIdGenerator::Generate(), specification, true};
}

void InventoryService::AddWeapon(const WeaponSpecification& specification) {
    int index = GetFirstUnequippedSlot();
    if (index < 0) return AddSpareWeapon(specification);
    // The gun is saved before it is announced, because the check for the equip tutorial reads the
    // slots.
    Announce(_state->EquippedWeapons[index] = NewWeaponSlot(specification), false);
}

void InventoryService::AddSpareWeapon(const WeaponSpecification& specification) {
    WeaponSlotState slot = NewWeaponSlot(specification);
    _state->InventoryWeapons.Add(slot);
    // Only guns that go to the bag are marked as new; an equipped one is not.
    _notificationIds.push_back(slot.StateId);
    Announce(slot, true);
}

void InventoryService::Announce(const WeaponSlotState& slot, bool isInBag) {
    // While the salvage tutorial is planned, new guns are saved without a fly-in, and they can't
    // start the equip tutorial a second time.
    if (_isSalvageTutorialPlaned) return;
    _weaponEquipVisualisationQueue.push_back({slot.StateId, slot.Specification, isInBag});
    if (CanStartEquipTutorial()) StartEquipTutorial();
}

void InventoryService::AddEquippedWeapon(const WeaponSpecification& specification) {
    // Unlike AddWeapon, this never falls back to the bag and announces nothing. Callers must make
    // sure that a slot is empty.
    if (!HasEmptyEquippedSlots()) throw OutOfRange("No equipped weapon slot is empty");
    _state->EquippedWeapons[GetFirstUnequippedSlot()] = NewWeaponSlot(specification);
}

// The replaced cloth goes into the bag even when that is full: nothing the player owns may vanish.
void InventoryService::AddCloth(const std::string& clothId) {
    BodyPartType part = Content::Only<ClothAssets>().GetClothData(clothId).BodyPartsType;
    // Copied to the bag before the next line overwrites it; it keeps its id.
    if (const ClothState* worn = _state->EquippedClothes.Find(part)) _state->InventoryClothes.Add(*worn);
    ClothState& cloth = _state->EquippedClothes[part] = {DateTimeIdGenerator::Generate(), clothId};
    _notificationIds.push_back(cloth.StateId);
}

void InventoryService::AddAddon(const std::string& addonId) {
    if (AddonState* owned = FindBy(_state->AddonStates, addonId, &AddonState::AddonId))
        ++owned->Amount;
    else
        _state->AddonStates.Add({addonId, 1});
}

// Takes one piece. The entry goes with its last piece, and an id that isn't owned changes nothing.
void InventoryService::SpendAddon(const AddonId& addonId) {
    auto& addons = _state->AddonStates;
    for (size_t i = 0; i < addons.size(); ++i) {
        if (addons[i].AddonId != addonId.Id) continue;
        if (--addons[i].Amount <= 0) addons.RemoveAt(i);
        return;
    }
}

// The fly-in. Outside a fight the HUD makes way for the weapon panel.

Routine InventoryService::VisualiseWeaponsDropIn() {
    Undo running = _equipVisualisations.Take();
    auto& visualiser = Services::Get<InventoryItemEquipVisualiser>();
    auto& panel = UISystem::Get<UIWeaponPanel>();
    PlayerCombatController& combat = _playerService->CombatController();
    // Doubles as the mark that this routine has hidden the HUD: empty means that it is not hidden
    // by us.
    std::optional<Undo> hiddenHud; // also restored when the queue ends inside a battle area
    // Declared after hiddenHud, so if the routine is stopped, the panel is put back before the HUD
    // returns.
    Undo unfoldedPanel, shownPanel;

    while (!_weaponEquipVisualisationQueue.empty()) {
        QueuedWeapon weapon = std::move(_weaponEquipVisualisationQueue.front());
        _weaponEquipVisualisationQueue.pop_front();
        // The queue holds copies that may be old by now, so the weapon is looked up again by its
        // id.
        int slot = GetEquippedSlotsById(weapon.StateId);
        bool isInBag = FindBy(_state->InventoryWeapons, weapon.StateId, &WeaponSlotState::StateId);
        if (weapon.IsInBag ? !isInBag : slot < 0) continue; // the player has moved or salvaged it meanwhile
        if (isInBag) {
            co_await visualiser.ToInventoryButtonRoutine(weapon.Specification);
            continue;
        }

        _playerService->RefreshWeapons();
        // The slot already holds the new gun, so it stays hidden until the flying icon arrives.
        panel.HideSlot(slot);
        // Done once for a series: the next gun finds the HUD hidden and flies without the
        // half-second wait. In combat the HUD stays as it is.
        if (!hiddenHud && !combat.InCombat) {
            _hud->StartTemporaryInvisibility(true);
            // The HUD may be gone when this runs, so it is held by a Ref and checked.
            hiddenHud.emplace([hud = Ref(*_hud)] {
                if (hud) hud->StopTemporaryInvisibility(true);
            });
            unfoldedPanel = _playerService->WeaponsManager().EnablePanel();
            shownPanel = combat.ShowWeaponPanel();
            _hud->SetVisible(HudElementType::WeaponPanel, true, true); // inside a battle area it was in use, and has gone with the HUD
            co_await Seconds(0.5f);
        }
        co_await visualiser.ToWeaponPanelRoutine(slot, weapon.Specification);
        panel.AnimateWeaponFlyIn(slot);
        // A fight that began during the flight gets its HUD back at once.
        if (combat.InCombat) hiddenHud.reset();
        // Keeps the panel open between guns. With two guns queued and a slot still empty, the
        // first lands and the second follows directly; the pauses below come after the second.
        if (!_weaponEquipVisualisationQueue.empty() && HasEmptyEquippedSlots()) continue;

        co_await Seconds(1);
        unfoldedPanel.Now();
        // Inside a battle area the HUD stays hidden until the routine ends.
        if (!hiddenHud || combat.InsideBattleArea) continue;
        co_await Seconds(0.5f);
        shownPanel.Now();
        hiddenHud.reset();
    }
}

// Queries

bool InventoryService::HasEmptyInventorySlots() const { return _state->CountBagItems() < MaxInventorySlots; }

// Counts the filled slots; it does not return an index.
int InventoryService::GetEquippedSlots() const {
    return static_cast<int>(std::ranges::count_if(_state->EquippedWeapons, &WeaponSlotState::Exists));
}

// Gives the index of the first match, or -1.
template <class F> static int FindSlot(const SavedList<WeaponSlotState>& slots, F matches) {
    auto found = std::ranges::find_if(slots, matches);
    return found == slots.end() ? -1 : static_cast<int>(std::ranges::distance(slots.begin(), found));
}

int InventoryService::GetFirstSlot(bool exists) const {
    return FindSlot(_state->EquippedWeapons, [&](const WeaponSlotState& slot) { return slot.Exists == exists; });
}

int InventoryService::GetEquippedSlotsById(std::string_view stateId) const {
    return InventoryUtils::FindWeapon(_state->EquippedWeapons, stateId);
}

// Both worn clothes and those in the bag count.
bool InventoryService::IsClothTaken(std::string_view clothId) const {
    return Contains(_state->InventoryClothes, clothId, &ClothState::VisualId) ||
           std::ranges::any_of(_state->EquippedClothes, [&](const auto& worn) { return worn.Value.VisualId == clothId; });
}

// Empty slots are skipped, so the condition sees only the specifications of real guns.
template <class F> static bool AnyWeapon(const SavedList<WeaponSlotState>& slots, F matches) {
    return FindSlot(slots, [&](const WeaponSlotState& slot) { return slot.Exists && matches(slot.Specification); }) >= 0;
}

bool InventoryService::HasEquippedUpgradedWeapons() const {
    return AnyWeapon(_state->EquippedWeapons, [](const WeaponSpecification& weapon) { return weapon.Upgrade > 0; });
}

// Sums over slots and bag: upgrades of 2 and 1 in the slots and 3 in the bag give 6.
int InventoryService::GetWeaponsUpgradeAmount() const {
    int amount = 0;
    for (const auto* slots : {&_state->EquippedWeapons, &_state->InventoryWeapons})
        for (const WeaponSlotState& slot : *slots) amount += slot.Exists ? slot.Specification.Upgrade : 0;
    return amount;
}

// The weapon plays no part: any addon in stock is enough.
bool InventoryService::HasAddonsFor(const WeaponSpecification&) const {
    return std::ranges::any_of(_state->AddonStates, [](const AddonState& addon) { return addon.Amount > 0; });
}

// True if some spare gun is weaker than some equipped one. With 50 and 20 equipped and 30 in the
// bag it holds, because 50 beats 30; equal power does not count.
bool InventoryService::HasSimpleInventoryWeapon() const {
    return AnyWeapon(_state->EquippedWeapons, [this](const WeaponSpecification& equipped) {
        return AnyWeapon(_state->InventoryWeapons, [&](const WeaponSpecification& spare) {
            return WeaponStatsCalculator::GetCombatPower(equipped) > WeaponStatsCalculator::GetCombatPower(spare);
        });
    });
}

// Looks only at the strongest equipped gun and only at blueprints, not at money. Without an
// equipped gun it is false.
bool InventoryService::HasBlueprintsToUpgradeWeapon() const {
    const WeaponSlotState* strongest = InventoryUtils::FindStrongest(_state->EquippedWeapons);
    return strongest && _resourceService->Get(ResourceType::BlueprintPistol) >=
                            WeaponStatsCalculator::CalculatePriceForUpgrade(strongest->Specification).Blueprints;
}

// Guns in the bag are not considered.
bool InventoryService::HasUpgradableWeapon() const {
    return AnyWeapon(_state->EquippedWeapons, [&](const WeaponSpecification& weapon) { return CanPayUpgrade(weapon); });
}

bool InventoryService::CanPayUpgrade(const WeaponSpecification& weapon) const {
    // Comes first so that no price is asked for an upgrade that doesn't exist.
    if (!WeaponStatsCalculator::UpgradeExist(weapon)) return false;
    WeaponResources price = WeaponStatsCalculator::CalculatePriceForUpgrade(weapon);
    ResourceType resource = Content::Only<WeaponConfigCollection>().GetUpgradeResourceType(WeaponStatsCalculator::GetTier(weapon));
    // The exact price is enough, but both parts must be there: for 5 blueprints and 100 dollars, 5
    // and 99 fail.
    return _resourceService->Get(resource) >= price.Blueprints && _resourceService->Get(ResourceType::Dollar) >= price.Money;
}

// The screen

bool InventoryService::IsInventoryShown() const { return _presenter && _presenter->IsOpened(); }

bool InventoryService::HasWeaponUpgradeEnabled() const { return _presenter->HasUpgradeEnabled(); }

void InventoryService::ShowInventory() { _presenter->ShowInventoryView(); }

void InventoryService::CloseInventory() { _presenter->Close(); }

void InventoryService::TutorialSalvageMode() { _presenter->TutorialSalvageMode(); }

void InventoryService::EnableUpgrade() { _presenter->EnableUpgradeMode(); }

void InventoryService::EnableSalvageMode() { _presenter->EnableSalvageMode(); }

void InventoryService::RefreshInventoryButtonArrow() { _presenter->ShowButtonUpgradeArrow(HasUpgradableWeapon()); }

// Tutorials

bool InventoryService::CanStartEquipTutorial() const {
    // The lesson needs a spare gun in the bag and no empty slot.
    return !_equipTutorial->IsCompleted() && !_equipTutorial->IsRunning() && HasInventoryWeapons() && !HasEmptyEquippedSlots();
}

// Leaves out whether the equip tutorial is completed, since StartEquipTutorial asks this while
// that one is still ahead.
bool InventoryService::CanStartSalvageTutorialAfterEquip() const {
    return !_salvageTutorial->IsCompleted() && !_salvageTutorial->IsRunning() && HasBlueprintsToUpgradeWeapon();
}

bool InventoryService::CanStartSalvageTutorial() const { return _equipTutorial->IsCompleted() && CanStartSalvageTutorialAfterEquip(); }

Routine InventoryService::EquipWeaponTutorial() { return _presenter->EquipWeaponTutorialRoutine(); }

Routine InventoryService::PresentChangeEquippedWeaponTutorialRoutine() { return _presenter->AddEquippedWeaponTutorialRoutine(); }

Routine InventoryService::PresentUpgradeEquippedWeaponTutorialRoutine() { return _presenter->UpgradeEquippedWeaponTutorialRoutine(); }

Routine InventoryService::PresentSalvageSimpleWeaponTutorialRoutine(int weaponCount, int clothCount) {
    EnableSalvageMode();
    co_await _presenter->SalvageSimpleWeaponTutorialRoutine(weaponCount, clothCount);
}

void InventoryService::StartEquipTutorial() {
    if (CanStartSalvageTutorialAfterEquip()) {
        // Set before the weapons are given, so that Announce ignores those added meanwhile.
        _isSalvageTutorialPlaned = true;
        GiveSimpleWeapons(2);
    }
    _hud->SetVisible(HudElementType::InventoryButton, true, true);
    _equipTutorial->RunTutorial();
}

// Checks again after the wait: OnUpdate may have started the salvage tutorial meanwhile.
Routine InventoryService::TryStartDelayedTutorial() {
    // The two conditions exclude each other: one needs the equip tutorial open, the other needs it
    // completed.
    if (!CanStartEquipTutorial() && !CanStartSalvageTutorial()) co_return;
    co_await Seconds(1);
    if (CanStartEquipTutorial())
        StartEquipTutorial();
    else if (CanStartSalvageTutorial())
        _salvageTutorial->RunTutorial(true);
}

Routine InventoryService::ActivateInventoryButtonRoutine() {
    // The button waits until the inventory is closed.
    co_await Until([this] { return !IsInventoryShown(); });
    _hud->SetVisible(HudElementType::InventoryButton, true, true);
}

} // namespace Vantor
