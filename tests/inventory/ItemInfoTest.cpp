/*
 * Checks the panels that show one item and change it: upgrades, rank-ups, addons and outfits. Two
 * guns are written straight into the save before the bag opens, one equipped and one in the bag.
 * Tests raise the events that the widgets would raise and then read the saved specification and
 * the wallet, so the whole way from click to save is covered. The last test checks the wording of
 * addon texts alone.
 */
#include "combat/weapons/WeaponConfigCollection.h"
#include "combat/weapons/WeaponStatsCalculator.h"
#include "core/persistence/ResourceService.h"
#include "core/persistence/StateServices.h"
#include "inventory/InventoryService.h"
#include "inventory/info/ClothInfoPresenter.h"
#include "inventory/info/UIWeaponInfoView.h"
#include "inventory/info/WeaponInfoPresenter.h"
#include "inventory/screen/UIInventoryView.h"
#include "ui/root/UISystem.h"

#include "support/PlayerStage.h"

namespace Vantor {

namespace {

// Gun "a" is equipped, gun "b" lies in the bag.
class ItemInfoTest : public PlayerStage {
protected:
    // The base class comes first, since the services are needed next, and the guns are saved
    // before the window is shown so that it opens with them. The second of waiting lets the
    // opening finish.
    void SetUp() override {
        PlayerStage::SetUp();
        Saved().EquippedWeapons[0] = {"a", {.WeaponID = "weapon_pistol", .Upgrade = 4, .Rarity = Rarity::Uncommon}, true};
        Saved().InventoryWeapons.Add({"b", {.WeaponID = "weapon_smg", .Rarity = Rarity::Epic}, true});
        Services::Get<InventoryService>().ShowInventory();
        Run(1);
    }

    static InventoryState& Saved() { return Services::Get<GameStateService>().GetGameState().InventoryState; }

    // Returns the saved specification itself, from the equipped slots or the bag, so that later
    // reads see each change. The id must exist, as the result is dereferenced at once.
    static WeaponSpecification& Gun(std::string_view id) { return WeaponInfoPresenter::FindSlotState(id)->Specification; }

    static ResourceService& Wallet() { return Services::Get<ResourceService>(); }

    static UIWeaponInfoView& Panel() { return UISystem::Get<UIWeaponInfoView>(); }

    // Passes the ids as a list along with the chosen one; the panel's navigation steps through
    // that list.
    static void OpenInfo(const std::string& id) { UISystem::Get<UIInventoryView>().Controller().InfoClicked.Raise(id, {"a", "b"}); }
};

TEST_F(ItemInfoTest, UpgradesArePaidInTheResourceOfTheTierAndEndAtTheMaximum) {
    const auto& resources = Content::Only<WeaponConfigCollection>().UpgradeTypes;
    Wallet().Add(ResourceType::Dollar, 10000);
    Wallet().Add(resources[0], 1000);
    // Read before the clicks, because the price belongs to the upgrade that the gun has now.
    int price = WeaponStatsCalculator::CalculatePriceForUpgrade(Gun("a")).Blueprints;
    OpenInfo("a");
    // Only the first of three clicks succeeds and lifts the gun from 4 to 5. From there the next
    // resource is asked for, and the wallet has none of it yet.
    for (int i = 0; i < 3; ++i) Panel().UpgradeClicked.Raise();
    EXPECT_EQ(Gun("a").Upgrade, 5);
    EXPECT_EQ(Wallet().Get(resources[0]), 1000 - price);

    Wallet().Add(resources[1], 1000);
    Wallet().Add(resources[2], 1000);
    // Five of these ten clicks take the gun from 5 to 10, its maximum; the rest must do nothing,
    // so the third resource stays untouched. Analytics then counts 1 + 5 = 6 upgrades.
    for (int i = 0; i < 10; ++i) Panel().UpgradeClicked.Raise();
    EXPECT_EQ(Gun("a").Upgrade, 10);
    EXPECT_EQ(Wallet().Get(resources[2]), 1000);
    const AnalyticsState& analytics = Services::Get<AnalyticsStateService>().GetAnalyticsState();
    EXPECT_EQ(std::pair(analytics.WeaponGeneralUpgradeSum, analytics.MaxWeaponUpgrade), std::pair(6, 10));
    EXPECT_THAT(Errors, testing::IsEmpty());
}

TEST_F(ItemInfoTest, ARankUpCostsOneHeistGood) {
    Wallet().Add(ResourceType::HeistGood, 1);
    Own<WeaponInfoPresenter> presenter = Make<WeaponInfoPresenter>(Panel());
    presenter->OpenInstantly("b", false);
    // Spends the only HeistGood and raises the tier to 1. The second call throws and leaves the
    // tier alone, and a rank-up isn't reported as an upgrade.
    presenter->RankUp();
    EXPECT_THROW(presenter->RankUp(), OutOfRange);
    EXPECT_EQ(Gun("b").Tier, 1);
    EXPECT_FALSE(presenter->HasUpgraded());
}

TEST_F(ItemInfoTest, AnAbandonedAddonChoiceWritesNothingAndAnAddonStaysOnItsGun) {
    OpenInfo("a");
    Panel().AddonWidgetClicked.Raise(1);
    Panel().CloseClicked.Raise();
    // The reopened panel must survive the end of the earlier closing, and the addon choice must
    // not come back with it.
    OpenInfo("a"); // while the panel is still closing
    Run(1);
    EXPECT_TRUE(Panel().IsActiveInTree() && !Panel().AddonSelectView().IsActiveSelf());

    Panel().NavigationLeftClicked.Raise(); // round to the last
    // Choosing place 3 on a gun without addons makes the list four long, with the addon last. The
    // choice given up earlier on the other gun must not receive it.
    Panel().AddonWidgetClicked.Raise(3);
    Panel().AddonSelectView().RankUpClicked.Raise({"scope_1"});
    EXPECT_TRUE(Gun("a").AddonsIds.empty());
    ASSERT_EQ(Gun("b").AddonsIds.size(), 4);
    EXPECT_EQ(Gun("b").AddonsIds[3].Id, "scope_1");

    EXPECT_THAT(Errors, testing::IsEmpty());
}

TEST_F(ItemInfoTest, AnAddonStaysOnItsGunUntilAnotherIsFitted) {
    WeaponSpecification rifle{.WeaponID = "weapon_rifle"};
    rifle.AddonsIds.Add({"scope_1"});
    Services::Get<InventoryService>().AddSpareWeapon(rifle);
    // Gives the new gun, which lies behind "b" in the bag, an id that OpenInfo can use. Its scope
    // came fitted and must not be counted among the loose addons.
    Saved().InventoryWeapons[1].StateId = "found";
    EXPECT_TRUE(Saved().AddonStates.empty());
    UIWeaponAddonSelectView& choice = Panel().AddonSelectView();
    OpenInfo("found");
    Panel().AddonWidgetClicked.Raise(0);
    // Closing the choice without picking must keep the fitted scope; only the pick below replaces
    // it in the same place.
    choice.CloseClicked.Raise();
    EXPECT_FALSE(choice.IsActiveSelf());
    EXPECT_EQ(Gun("found").AddonsIds[0].Id, "scope_1");

    choice.RankUpClicked.Raise({"barrel_1"});
    EXPECT_EQ(Gun("found").AddonsIds[0].Id, "barrel_1");
    EXPECT_THAT(Errors, testing::IsEmpty());
}

TEST_F(ItemInfoTest, OnlyWornPiecesCountForAnOutfit) {
    // Two caps are added and only one can be worn, so owning a piece is not enough: of the three
    // outfit slots only the body's is available.
    for (const char* id : {"cap_red", "jacket_red", "cap_sea"}) Services::Get<InventoryService>().AddCloth(id);
    ClothInfoModel model = ClothInfoPresenter::CreateModel("pants_cargo");
    for (const auto& [part, slot] : model.OutfitSlots) EXPECT_EQ(slot.IsAvailable, part == BodyPartType::Body);
    EXPECT_EQ(model.OutfitSlots.size(), 3);
    EXPECT_TRUE(ClothInfoPresenter::CreateModel("no_such_cloth").OutfitSlots.empty());
}

// The number's form depends on the stat: a distance keeps one decimal, a magazine none, and a
// chance is shown in percent, 0.125 as 12%. The last argument turns the change itself into a
// percentage. ReloadTime without it has no text and throws.
TEST(AddonDescriptionTest, ShowsEachKindOfChange) {
    EXPECT_EQ(GenerateAddonDescription(StatType::AttackDistance, 1.0f, false), "RANGE \n+1.0");
    EXPECT_EQ(GenerateAddonDescription(StatType::MagazineSize, 3, false), "MAGAZINE \n+3");
    EXPECT_EQ(GenerateAddonDescription(StatType::CriticalChance, 0.125f, false), "CRIT. CHANCE \n+12%");
    EXPECT_EQ(GenerateAddonDescription(StatType::Damage, 0.15f, true), "DAMAGE \n+15%");
    EXPECT_EQ(GenerateAddonDescription(StatType::MagazineSize, -0.5f, true), "MAGAZINE \n-50%");
    EXPECT_THROW(GenerateAddonDescription(StatType::ReloadTime, 1.0f, false), OutOfRange);
}

} // namespace

} // namespace Vantor
