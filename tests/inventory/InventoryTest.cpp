/*
 * Checks the rules for carried items without opening the bag window: where new guns and clothes
 * go, what an upgrade needs, how addons are counted and how a new gun flies into the HUD. Most
 * tests add items through InventoryService and then read the saved state, which the service works
 * on directly. The last two start the drop-in routine and let time pass to see which HUD parts are
 * shown during and after it.
 */
#include "core/persistence/ResourceService.h"
#include "core/persistence/StateServices.h"
#include "hud/controls/UIWeaponPanel.h"
#include "hud/feedback/UIResourceCountersPanel.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "inventory/InventoryItemFactory.h"
#include "inventory/InventoryService.h"
#include "player/combat/PlayerCombatController.h"
#include "support/PlayerStage.h"
#include "ui/root/UISystem.h"

namespace Vantor {

namespace {

class Inventory : public PlayerStage {
protected:
    static InventoryService& Bag() { return Services::Get<InventoryService>(); }

    static InventoryState& Saved() { return Services::Get<GameStateService>().GetGameState().InventoryState; }

    // Fills the specification by position, level before upgrade. Both default to 0, which gives a
    // plain gun.
    static WeaponSpecification Gun(Rarity rarity, int level = 0, int upgrade = 0) { return {"weapon_pistol", level, upgrade, 0, rarity}; }

    static WeaponItemModel ModelOf(const WeaponSlotState& slot) {
        return Bag().ItemFactory().CreateWeaponModel(slot.StateId, slot.Specification, true, false);
    }
};

} // namespace

TEST_F(Inventory, WeaponsFillTheSlotsBeforeTheBag) {
    // There are three equipped slots, so these guns leave the bag empty, and a direct fourth
    // AddEquippedWeapon throws instead of replacing one.
    for (Rarity rarity : {Rarity::Common, Rarity::Rare, Rarity::Common}) Bag().AddWeapon(Gun(rarity));
    EXPECT_FALSE(Bag().HasInventoryWeapons());
    EXPECT_THROW(Bag().AddEquippedWeapon(Gun(Rarity::Common)), OutOfRange);
    EXPECT_EQ(Bag().GetEquippedSlotsById(Saved().EquippedWeapons[2].StateId), 2);

    // This gun doesn't count as simple, while the uncommon one added next does. It also holds all
    // the upgrades in the save, hence the sum of 7.
    Bag().AddWeapon(Gun(Rarity::Rare, 2, 7));
    EXPECT_FALSE(Bag().HasSimpleInventoryWeapon());
    Bag().AddWeapon(Gun(Rarity::Uncommon));
    EXPECT_TRUE(Bag().HasSimpleInventoryWeapon());
    EXPECT_EQ(Bag().GetWeaponsUpgradeAmount(), 7);

    WeaponItemModel rare = ModelOf(Saved().InventoryWeapons[0]), equipped = ModelOf(Saved().EquippedWeapons[1]);
    // Level 2 plus 7 upgrades shows as level 9. The 7 upgrades are one full tier of five and two
    // more, so the tier is 1 and UpgradesAtTier is 2.
    EXPECT_EQ(std::tuple(rare.Respect, rare.Level, rare.MaxLevel, rare.Tier, rare.UpgradesAtTier), std::tuple(20, 9, 17, 1, 2));
    EXPECT_TRUE(rare.Notified && !equipped.Notified);
    EXPECT_TRUE(InventoryItemComparer()(rare, equipped));

    // The common gun's upgrade costs 1 blueprint, the rare one's 6.
    EXPECT_FALSE(Bag().HasUpgradableWeapon());
    // Five blueprints pay for the common gun but not for the rare one, so only the first question
    // turns true. The sixth reaches the rare gun's price and turns the second.
    Services::Get<ResourceService>().Add(ResourceType::BlueprintPistol, 5);
    EXPECT_TRUE(Bag().HasUpgradableWeapon());
    EXPECT_FALSE(Bag().HasBlueprintsToUpgradeWeapon());
    Services::Get<ResourceService>().Add(ResourceType::BlueprintPistol, 1);
    EXPECT_TRUE(Bag().HasBlueprintsToUpgradeWeapon());
}

TEST_F(Inventory, AReplacedClothIsKeptEvenInAFullBag) {
    Bag().AddCloth("jacket_red");
    // Copied before the coat is added, because the slot will then hold the coat's id.
    std::string jacket = Saved().EquippedClothes.Get(BodyPartType::Body).StateId;
    while (Bag().HasEmptyInventorySlots()) Bag().AddWeapon(Gun(Rarity::Common));
    // The coat takes the jacket's place on the body although the bag is full. The jacket must go
    // into the bag beyond its limit, or the player would lose it.
    Bag().AddCloth("coat_sea");
    EXPECT_TRUE(Contains(Saved().InventoryClothes, jacket, &ClothState::StateId));
    EXPECT_TRUE(Bag().IsClothTaken("jacket_red") && Bag().IsClothTaken("coat_sea") && !Bag().IsClothTaken("cap_sea"));
}

TEST_F(Inventory, AddonsAreCounted) {
    for (int i = 0; i < 2; ++i) Bag().AddAddon("scope_1");
    // Spending an addon that the player doesn't have must leave the stock of two alone. Each
    // further call takes one, and the entry disappears with the last.
    Bag().SpendAddon({"other"});
    Bag().SpendAddon({"scope_1"});
    EXPECT_TRUE(Bag().HasAddonsFor({}));
    Bag().SpendAddon({"scope_1"});
    EXPECT_TRUE(Saved().AddonStates.empty());
}

TEST_F(Inventory, AGunThatWasEquippedInTheBagMeanwhileDoesNotFlyIn) {
    auto& counters = UISystem::Get<UIResourceCountersPanel>();
    Services::Get<HudVisibilitySwitcher>().SetVisible(HudElementType::ResourcesCounter, true, false);
    while (!Bag().HasInventoryWeapons()) Bag().AddWeapon(Gun(Rarity::Common));
    // Imitates a player who equipped the new gun before the show began: it moves from the bag to
    // slot 0. With no gun left to show, the routine must not hide the counters.
    for (auto& slot : Saved().EquippedWeapons) slot = {};
    Saved().EquippedWeapons[0] = Saved().InventoryWeapons[0];
    Saved().InventoryWeapons.clear();
    Bag().StartRoutine(Bag().VisualiseWeaponsDropIn());
    Run(0.45f);
    EXPECT_EQ(counters.Alpha(), 1);
    EXPECT_FALSE(Bag().HasActiveEquipVisualisations());
}

TEST_F(Inventory, TheHudComesBackAfterAFlyInAlsoInABattleArea) {
    auto& counters = UISystem::Get<UIResourceCountersPanel>();
    Services::Get<HudVisibilitySwitcher>().SetVisible(HudElementType::ResourcesCounter, true, false);
    // Declared outside the loop, so that what ShowWeaponPanel returns is held until the test ends.
    Undo panelOfArea;
    for (bool isInside : {false, true}) {
        if (isInside) panelOfArea = Service().CombatController().ShowWeaponPanel();
        Run(0.4f);
        Bag().AddWeapon(Gun(Rarity::Common));
        Bag().StartRoutine(Bag().VisualiseWeaponsDropIn());
        Run(0.45f);
        EXPECT_EQ(counters.Alpha(), 0);
        EXPECT_EQ(UISystem::Get<UIWeaponPanel>().Alpha(), 1); // the gun flies into it
        // Set only while the gun is flying, so on the second pass the player enters the area in
        // the middle of the show. The counters must come back all the same.
        Service().CombatController().InsideBattleArea = isInside;
        ASSERT_TRUE(RunUntil([] { return !Bag().HasActiveEquipVisualisations(); }, 6));
        Run(0.4f);
        EXPECT_EQ(counters.Alpha(), 1);
    }
    EXPECT_THAT(Errors, testing::IsEmpty());
}

} // namespace Vantor
