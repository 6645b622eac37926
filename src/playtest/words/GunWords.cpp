/*
 * Puts a chosen weapon into the player's hands and reports on the selected weapon and the bullets
 * in flight. The action writes straight into the saved inventory, so the weapons manager must be
 * refreshed afterwards: it is the manager that the facts about ammunition, slot and reloading ask.
 */
#include "combat/projectiles/ProjectileService.h"
#include "core/persistence/StateServices.h"
#include "platform/data/Enums.h"
#include "player/hub/PlayerService.h"
#include "player/tools/PlayerRangedAttackerTool.h"
#include "player/tools/PlayerWeaponsManager.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "playtest/words/Words.h"

namespace Vantor {

static PlayerWeaponsManager& TheWeapons() { return Services::Get<PlayerService>().WeaponsManager(); }

// "arm weapon_smg Rare", or with a level "arm weapon_smg Rare 2", replaces the weapon in the selected slot; "give" would look for a free
// one.
static void ArmPlayer(const std::string& rest) {
    std::istringstream words(rest);
    // Reading a word that is missing leaves the variable as it was, so "weapon_smg" alone means
    // Common at level 0.
    std::string id, rarityName = "Common";
    int level = 0;
    words >> id >> rarityName >> level;
    std::optional<Rarity> rarity = ValueOf<Rarity>(rarityName);
    // The fallback only lets the specification be built; an unknown rarity is still refused on the
    // next line.
    WeaponSpecification weapon{.WeaponID = id, .Level = level, .Rarity = rarity.value_or(Rarity::Common)};
    if (!rarity || !Content::Only<WeaponConfigCollection>().IsKnown(weapon)) throw InvalidData(rest + " is no weapon");
    auto& slots = SavedGame().InventoryState.EquippedWeapons;
    // The selected index can be negative, and max turns that into slot 0: an index of -1 fills the
    // first slot, an index of 2 the third.
    slots[std::max(TheWeapons().SelectedSlotIndex(), 0)] = {id, weapon, true};
    TheWeapons().RefreshWeapons();
}

void AddGunWords() {
    ScriptRunner::AddAction("arm", ArmPlayer);
    GameFacts::Add("gun.ammo", [] { return double(TheWeapons().SelectedAmmo()); });
    GameFacts::Add("gun.slot", [] { return double(TheWeapons().SelectedSlotIndex()); });
    GameFacts::Add("gun.isReloading", [] { return TheWeapons().IsSelectedWeaponReloading(); });
    GameFacts::Add("gun.isAttacking", [] { return Services::Get<PlayerService>().RangedAttacker().IsAttacking(); });
    GameFacts::Add("bullets", [] { return double(Services::Get<ProjectileService>().BulletsInFlight()); });
}

} // namespace Vantor
