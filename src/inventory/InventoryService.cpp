#include "inventory/InventoryService.h"

#include "combat/weapons/WeaponConfigCollection.h"
#include "combat/weapons/WeaponStatsCalculator.h"
#include "core/persistence/StateServices.h"
#include "core/services/NotYet.h"
#include "core/utility/DateTimeIdGenerator.h"
#include "economy/rewards/ResourceService.h"
#include "hud/controls/UIWeaponPanel.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "inventory/InventoryItemEquipVisualiser.h"
#include "inventory/InventoryItemFactory.h"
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
    GameState& game = Services::Get<GameStateService>().GetGameState();
    _state = &game.InventoryState;
    _tutorialsState = &game.TutorialsState;
    _itemFactory = std::make_unique<InventoryItemFactory>(_notificationIds);
    NotYet("InventoryPresenter"); // made here, with the new-item list and the factory
    ValidateWeaponSlots();

    if (_tutorialsState->IsEquipCompleted) StartRoutine(ActivateInventoryButtonRoutine());
    if (_tutorialsState->IsSalvageCompleted) {
        EnableSalvageMode();
        EnableUpgrade();
    }
    StartRoutine(TryStartDelayedTutorial());
}

// A saved game with fewer slots gains the missing ones.
void InventoryService::ValidateWeaponSlots() {
    const auto& defaults = Content::Only<WeaponConfigCollection>().DefaultWeapons;
    for (auto& slots = _state->EquippedWeapons; slots.size() < defaults.size();) slots.Add(defaults[slots.size()]);
}

void InventoryService::OnUpdate() {
    if (Clock::Frame() % 20 == 0) RefreshInventoryButtonArrow();
    if (CanStartSalvageTutorial()) NotYet("SalvageAndUpgradeTutorial"); // with a default weapon, unless the equip tutorial planned it
}

// Adding

static WeaponSlotState NewWeaponSlot(const WeaponSpecification& specification) {
    return {DateTimeIdGenerator::Generate(), specification, true};
}

void InventoryService::AddWeapon(const WeaponSpecification& specification) {
    WeaponSlotState slot = NewWeaponSlot(specification);
    if (int index = GetFirstUnequippedSlot(); index >= 0) {
        _state->EquippedWeapons[index] = slot;
    } else {
        _state->InventoryWeapons.Add(slot);
        _notificationIds.push_back(slot.StateId);
    }
    NotYet("SalvageAndUpgradeTutorial"); // while it is planned, weapons are not queued and start no tutorial
    _weaponEquipVisualisationQueue.push_back({slot.StateId, specification});
    if (CanStartEquipTutorial()) StartEquipTutorial();
}

void InventoryService::AddEquippedWeapon(const WeaponSpecification& specification) {
    if (!HasEmptyEquippedSlots()) throw OutOfRange("No equipped weapon slot is empty");
    _state->EquippedWeapons[GetFirstUnequippedSlot()] = NewWeaponSlot(specification);
}

// The replaced cloth goes into the bag even when that is full: nothing the player owns may vanish.
void InventoryService::AddCloth(const std::string& clothId) {
    BodyPartType part = Content::Only<ClothAssets>().GetClothData(clothId).BodyPartsType;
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
    const PlayerCombatController& combat = _playerService->CombatController();
    std::optional<Undo> hiddenHud; // also restored when the queue ends inside a battle area

    while (!_weaponEquipVisualisationQueue.empty()) {
        QueuedWeapon weapon = std::move(_weaponEquipVisualisationQueue.front());
        _weaponEquipVisualisationQueue.pop_front();
        int slot = GetEquippedSlotsById(weapon.StateId);
        if (slot < 0) {
            co_await visualiser.ToInventoryButtonRoutine(weapon.Specification);
            continue;
        }

        _playerService->RefreshWeapons();
        panel.HideSlot(slot);
        if (!hiddenHud && !combat.InCombat) {
            _hud->StartTemporaryInvisibility(true);
            hiddenHud.emplace([hud = Ref(*_hud)] {
                if (hud) hud->StopTemporaryInvisibility(true);
            });
            _playerService->WeaponsManager().EnablePanel();
            _hud->SetVisible(HudElementType::WeaponPanel, true, true);
            co_await Seconds(0.5f);
        }
        co_await visualiser.ToWeaponPanelRoutine(slot, weapon.Specification);
        panel.AnimateWeaponFlyIn(slot);
        if (combat.InCombat) hiddenHud.reset();
        if (!_weaponEquipVisualisationQueue.empty() && HasEmptyEquippedSlots()) continue;

        co_await Seconds(1);
        if (!hiddenHud || combat.InsideBattleArea) continue;
        _playerService->WeaponsManager().DisablePanel();
        co_await Seconds(0.5f);
        if (!combat.InsideBattleArea) _hud->SetVisible(HudElementType::WeaponPanel, false, true);
        hiddenHud.reset();
    }
}

// Questions

bool InventoryService::HasEmptyInventorySlots() const {
    return _state->InventoryWeapons.size() + _state->InventoryClothes.size() < MaxInventorySlots;
}

int InventoryService::GetEquippedSlots() const {
    return static_cast<int>(std::ranges::count_if(_state->EquippedWeapons, &WeaponSlotState::Exists));
}

template <class F> static int FindSlot(const SavedList<WeaponSlotState>& slots, F matches) {
    auto found = std::ranges::find_if(slots, matches);
    return found == slots.end() ? -1 : static_cast<int>(std::ranges::distance(slots.begin(), found));
}

int InventoryService::GetFirstSlot(bool exists) const {
    return FindSlot(_state->EquippedWeapons, [&](const WeaponSlotState& slot) { return slot.Exists == exists; });
}

int InventoryService::GetEquippedSlotsById(std::string_view stateId) const {
    return FindSlot(_state->EquippedWeapons, [&](const WeaponSlotState& slot) { return slot.Exists && slot.StateId == stateId; });
}

bool InventoryService::IsClothTaken(std::string_view clothId) const {
    return Contains(_state->InventoryClothes, clothId, &ClothState::VisualId) ||
           std::ranges::any_of(_state->EquippedClothes, [&](const auto& worn) { return worn.Value.VisualId == clothId; });
}

template <class F> static bool AnyWeapon(const SavedList<WeaponSlotState>& slots, F matches) {
    return FindSlot(slots, [&](const WeaponSlotState& slot) { return slot.Exists && matches(slot.Specification); }) >= 0;
}

bool InventoryService::HasEquippedUpgradedWeapons() const {
    return AnyWeapon(_state->EquippedWeapons, [](const WeaponSpecification& weapon) { return weapon.Upgrade > 0; });
}

int InventoryService::GetWeaponsUpgradeAmount() const {
    int amount = 0;
    for (const auto* slots : {&_state->EquippedWeapons, &_state->InventoryWeapons})
        for (const WeaponSlotState& slot : *slots) amount += slot.Exists ? slot.Specification.Upgrade : 0;
    return amount;
}

bool InventoryService::HasAddonsFor(const WeaponSpecification&) const {
    return std::ranges::any_of(_state->AddonStates, [](const AddonState& addon) { return addon.Amount > 0; });
}

bool InventoryService::HasSimpleInventoryWeapon() const {
    return AnyWeapon(_state->InventoryWeapons, [&](const WeaponSpecification& spare) {
        return AnyWeapon(_state->EquippedWeapons, [&](const WeaponSpecification& equipped) {
            return WeaponStatsCalculator::GetCombatPower(spare) < WeaponStatsCalculator::GetCombatPower(equipped);
        });
    });
}

bool InventoryService::HasBlueprintsToUpgradeWeapon() const {
    auto strongest = std::ranges::max_element(
        _state->EquippedWeapons, {}, [](const WeaponSlotState& slot) { return WeaponStatsCalculator::GetCombatPower(slot.Specification); });
    return strongest != _state->EquippedWeapons.end() &&
           _resourceService->Get(ResourceType::BlueprintPistol) >=
               WeaponStatsCalculator::CalculatePriceForUpgrade(strongest->Specification).Blueprints;
}

bool InventoryService::HasUpgradableWeapon() const {
    return AnyWeapon(_state->EquippedWeapons, [&](const WeaponSpecification& weapon) { return CanPayUpgrade(weapon); });
}

bool InventoryService::CanPayUpgrade(const WeaponSpecification& weapon) const {
    if (!WeaponStatsCalculator::UpgradeExist(weapon)) return false;
    WeaponResources price = WeaponStatsCalculator::CalculatePriceForUpgrade(weapon);
    ResourceType resource = Content::Only<WeaponConfigCollection>().GetUpgradeResourceType(WeaponStatsCalculator::GetTier(weapon));
    return _resourceService->Get(resource) >= price.Blueprints && _resourceService->Get(ResourceType::Dollar) >= price.Money;
}

// The screen. Until it exists it is closed and its upgrade mode is off.

bool InventoryService::IsInventoryShown() const {
    NotYet("InventoryPresenter");
    return false;
}

bool InventoryService::HasWeaponUpgradeEnabled() const {
    NotYet("InventoryPresenter");
    return false;
}

void InventoryService::ShowInventory() { NotYet("InventoryPresenter"); }

void InventoryService::CloseInventory() { NotYet("InventoryPresenter"); }

void InventoryService::TutorialSalvageMode() { NotYet("InventoryPresenter"); }

void InventoryService::EnableUpgrade() { NotYet("InventoryPresenter"); }

void InventoryService::EnableSalvageMode() { NotYet("InventoryPresenter"); }

void InventoryService::RefreshInventoryButtonArrow() { NotYet("InventoryPresenter"); } // shows HasUpgradableWeapon

// Tutorials

bool InventoryService::CanStartEquipTutorial() const {
    NotYet("EquipWeaponTutorial"); // not while it runs
    return !_tutorialsState->IsEquipCompleted && HasInventoryWeapons() && !HasEmptyEquippedSlots();
}

bool InventoryService::CanStartSalvageTutorialAfterEquip() const {
    NotYet("SalvageAndUpgradeTutorial"); // not while it runs
    return !_tutorialsState->IsSalvageCompleted && HasBlueprintsToUpgradeWeapon();
}

bool InventoryService::CanStartSalvageTutorial() const { return _tutorialsState->IsEquipCompleted && CanStartSalvageTutorialAfterEquip(); }

Routine InventoryService::EquipWeaponTutorial() { ThrowNotBuilt("InventoryPresenter"); }

Routine InventoryService::PresentChangeEquippedWeaponTutorialRoutine() { ThrowNotBuilt("InventoryPresenter"); }

Routine InventoryService::PresentUpgradeEquippedWeaponTutorialRoutine() { ThrowNotBuilt("InventoryPresenter"); }

Routine InventoryService::PresentSalvageSimpleWeaponTutorialRoutine(int, int) { ThrowNotBuilt("InventoryPresenter"); }

void InventoryService::StartEquipTutorial() {
    if (CanStartSalvageTutorialAfterEquip()) NotYet("SalvageAndUpgradeTutorial"); // is planned, and gives its simple weapons
    _hud->SetVisible(HudElementType::InventoryButton, true, true);
    NotYet("EquipWeaponTutorial");
}

// Asks again after the wait: the frame hook may have started the salvage tutorial meanwhile.
Routine InventoryService::TryStartDelayedTutorial() {
    if (!CanStartEquipTutorial() && !CanStartSalvageTutorial()) co_return;
    co_await Seconds(1);
    if (CanStartEquipTutorial())
        StartEquipTutorial();
    else if (CanStartSalvageTutorial())
        NotYet("SalvageAndUpgradeTutorial"); // with a default weapon
}

Routine InventoryService::ActivateInventoryButtonRoutine() {
    co_await Until([this] { return !IsInventoryShown(); });
    _hud->SetVisible(HudElementType::InventoryButton, true, true);
}

} // namespace Vantor
