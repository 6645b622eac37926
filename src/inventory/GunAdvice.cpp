/*
 * Picks one piece of advice from the saved inventory and shows it as a notice. The checks run from
 * the quickest help to the slowest, and the first that holds wins. Advice that needs the bag also
 * marks the inventory button.
 */
#include "inventory/GunAdvice.h"

#include "core/persistence/StateServices.h"
#include "hud/announcers/UIAnnouncerPanel.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "inventory/InventoryService.h"
#include "inventory/grid/InventoryUtils.h"
#include "inventory/screen/UIInventoryButton.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
#include "ui/root/UISystem.h"

#include <string_view>

namespace Vantor {

static int StrongestPower(const SavedList<WeaponSlotState>& weapons) {
    // Without any weapon the power is 0, so an empty bag can't beat the equipped guns.
    const WeaponSlotState* strongest = InventoryUtils::FindStrongest(weapons);
    return strongest ? InventoryUtils::GetCombatPower(*strongest) : 0;
}

static void AdviseToOpenBag(std::string_view advice) {
    // While the button is hidden the player can't follow the advice, so nothing is shown; the
    // caller doesn't try the next advice instead.
    if (!Services::Get<HudVisibilitySwitcher>().IsVisible(HudElementType::InventoryButton)) return;
    UISystem::Get<UIAnnouncerPanel>().ShowNotice(advice);
    UISystem::Get<UIInventoryButton>().ActivateNotification();
}

void AdviseBetterGun() {
    const auto& inventory = Services::Get<InventoryService>();
    const InventoryState& state = SavedGame().InventoryState;
    int strongest = StrongestPower(state.EquippedWeapons), selected = state.SelectedWeaponSlotIndex;
    // Equal power is not stronger: with 40 equipped and 40 in the bag the next check decides.
    if (StrongestPower(state.InventoryWeapons) > strongest)
        AdviseToOpenBag("YOUR BAG HOLDS A STRONGER GUN.\nTAKE IT BEFORE YOU GO BACK!");
    else if (selected >= 0 && InventoryUtils::GetCombatPower(state.EquippedWeapons[selected]) < strongest)
        UISystem::Get<UIAnnouncerPanel>().ShowNotice("YOU CARRY A STRONGER GUN.\nTAP IT WHEN THE FIGHT BEGINS!");
    else if (inventory.HasWeaponUpgradeEnabled() && inventory.HasUpgradableWeapon())
        AdviseToOpenBag("THEY WERE STRONGER.\nUPGRADE YOUR GUN IN THE BAG FIRST!");
    else if (Services::Get<QuestLineStateService>().IsAnyDone<SalvageTutorialConfig>() && !state.InventoryWeapons.empty())
        AdviseToOpenBag("SALVAGE SPARE GUNS IN THE BAG:\nTHEIR PARTS UPGRADE YOUR BEST ONE!");
}

} // namespace Vantor
