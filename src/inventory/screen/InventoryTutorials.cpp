/*
 * Leads the player through equipping a weapon, and through salvaging and upgrading, as routines
 * that wait for each step. RunTutorial starts a routine only while its saved flag is unset. The
 * routines point at the HUD button where the bag must first be opened, leave the lesson itself to
 * InventoryService, and then set the flag and ask for a save.
 */
#include "inventory/screen/InventoryTutorials.h"

#include "combat/weapons/WeaponStatsCalculator.h"
#include "core/persistence/StateServices.h"
#include "inventory/InventoryService.h"
#include "inventory/screen/UIInventoryButton.h"
#include "player/combat/PlayerCombatController.h"
#include "ui/root/UISystem.h"

namespace Vantor {

WeaponSpecification TutorialWeapon() { return {.WeaponID = std::string(WeaponStatsCalculator::StandardWeaponId), .AddonsIds = {}}; }

void GiveSimpleWeapons(int count) {
    WeaponSpecification pistol = TutorialWeapon();
    const auto& bag = SavedGame().InventoryState.InventoryWeapons;
    // Below the count, the full number is added and not just the shortfall: asked for 2 with 1 in
    // the bag, it adds 2 more.
    if (std::ranges::count_if(bag, [&](const WeaponSlotState& slot) { return slot.Specification.IsSameAs(pistol); }) >= count) return;
    for (int i = 0; i < count; ++i) Services::Get<InventoryService>().AddSpareWeapon(pistol);
}

static Routine PointAtBagUntilOpened() {
    UISystem::Get<UIInventoryButton>().StartTutorial();
    while (!Services::Get<InventoryService>().IsInventoryShown()) co_await NextFrame();
    UISystem::Get<UIInventoryButton>().StopTutorial();
}

bool EquipWeaponTutorial::IsCompleted() { return SavedGame().TutorialsState.IsEquipCompleted; }

void EquipWeaponTutorial::RunTutorial() {
    if (!IsCompleted()) _routine = StartRoutine(TutorialRoutine());
}

Routine EquipWeaponTutorial::TutorialRoutine() {
    co_await Seconds(2);
    // A missing combat controller counts as not ready, so the hand never appears before it is
    // known that no battle is on.
    co_await Until([this] {
        const auto* combat = Services::TryGet<PlayerCombatController>();
        return _inventory->HasInventoryWeapons() && !_inventory->HasEmptyEquippedSlots() && combat && !combat->InsideBattleArea;
    });
    co_await PointAtBagUntilOpened();
    co_await _inventory->EquipWeaponTutorial();
    SavedGame().TutorialsState.IsEquipCompleted = true;
    Services::Get<GameStateService>().SaveSoon();
}

bool SalvageAndUpgradeTutorial::IsCompleted() { return SavedGame().TutorialsState.IsSalvageCompleted; }

void SalvageAndUpgradeTutorial::RunTutorial(bool needDefaultWeapon) {
    if (!IsCompleted()) _routine = StartRoutine(TutorialRoutine(needDefaultWeapon));
}

Routine SalvageAndUpgradeTutorial::TutorialRoutine(bool withDefaultWeapon) {
    if (withDefaultWeapon) {
        co_await Seconds(1.5f);
        GiveSimpleWeapons(2);
        // The wait below ends only once the inventory is shown, so the button has to take taps
        // first.
        UISystem::Get<UIInventoryButton>().SetInteractable(true);
        co_await PointAtBagUntilOpened();
    }
    _inventory->EnableUpgrade();
    co_await _inventory->PresentSalvageSimpleWeaponTutorialRoutine(2, 0);
    co_await _inventory->PresentUpgradeEquippedWeaponTutorialRoutine();
    // SalvageHandler sets this flag too, as soon as it pays for the items.
    SavedGame().TutorialsState.IsSalvageCompleted = true;
    Services::Get<GameStateService>().SaveSoon();
}

} // namespace Vantor
