/*
 * Registers actions that put add-ons and clothes straight into the inventory, and facts about the
 * shop, the worn clothes and the first gun. The facts look up their values at each question, so a
 * script sees the effect of an earlier action.
 */
#include "combat/weapons/WeaponStatsCalculator.h"
#include "core/persistence/StateServices.h"
#include "inventory/InventoryService.h"
#include "inventory/shop/ClothShopService.h"
#include "platform/data/Enums.h"
#include "player/clothes/PlayerClothManager.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "playtest/words/Words.h"

namespace Vantor {

// Needs a first slot among the equipped weapons.
static const WeaponSpecification& FirstGun() { return SavedGame().InventoryState.EquippedWeapons[0].Specification; }

void AddShopWords() {
    ScriptRunner::AddAction("addon", [](const std::string& id) { Services::Get<InventoryService>().AddAddon(id); });
    ScriptRunner::AddAction("cloth", [](const std::string& id) {
        Services::Get<InventoryService>().AddCloth(id);
        Services::Get<PlayerClothManager>().RefreshSkinClothes();
    });
    GameFacts::Add("shop.isOpen", [] { return Services::Get<ClothShopService>().IsShopUiVisible(); });
    for (auto [part, name] : MembersOf<BodyPartType>()) {
        // One fact for each body part, which the lambda copies because the loop variable is gone
        // when a script asks.
        GameFacts::Add(Format("worn.{0}", name), [part] -> std::string {
            const ClothState* cloth = SavedGame().InventoryState.EquippedClothes.Find(part);
            return cloth ? std::string(cloth->VisualId) : "nothing";
        });
    }
    GameFacts::Add("firstGun.upgrade", [] -> double { return FirstGun().Upgrade; });
    // Unlike the upgrade, the range is not read from the save but worked out by the calculator.
    GameFacts::Add(
        "firstGun.range", [] -> double { return Services::Get<WeaponStatsCalculator>().Get(StatType::AttackDistance, FirstGun()).Float; });
}

} // namespace Vantor
