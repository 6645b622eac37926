/*
 * Drives the bag window through InventoryService, the window's view and its buttons, and checks
 * sorting, choosing a slot, salvage, the guides and the repair of a save. The fixture's tests
 * mostly fill the equipped slots first, because AddWeapon serves empty slots before the bag, then
 * add the items they need and show the window. Routines and fades move on only while RunFrames
 * turns the app, so clicks and expectations are spaced by frame counts. The saved state, the view
 * and the service are looked up afresh on each call.
 */
#include "core/persistence/StateServices.h"
#include "inventory/InventoryRepair.h"
#include "inventory/InventoryService.h"
#include "inventory/screen/InventoryPresenter.h"
#include "inventory/screen/InventoryTutorials.h"
#include "inventory/screen/SalvageHandler.h"
#include "inventory/screen/UIInventoryButton.h"
#include "inventory/screen/UIInventoryView.h"
#include "inventory/shop/ClothShopConfig.h"
#include "platform/frame/Frame.h"
#include "support/PlayerStage.h"
#include "ui/root/UISystem.h"
#include "ui/widgets/TouchPlace.h"

namespace Vantor {

namespace {

class BagWindow : public PlayerStage {
protected:
    static InventoryService& Bag() { return Services::Get<InventoryService>(); }

    static InventoryState& Saved() { return Services::Get<GameStateService>().GetGameState().InventoryState; }

    static UIInventoryView& View() { return UISystem::Get<UIInventoryView>(); }

    // Finds the item by its present place in the grid, so the same index may mean another item
    // after a sort or a salvage. The index has to be that of a slot that holds an item: at()
    // checks the range, not the Item pointer.
    static UIItem& InBag(size_t index) { return *View().Controller().BagSlots().at(index)->Item; }

    static void AddGuns(std::initializer_list<std::pair<Rarity, int>> raritiesAndUpgrades) {
        for (auto [rarity, upgrade] : raritiesAndUpgrades) Bag().AddWeapon({"weapon_pistol", 0, upgrade, 0, rarity});
    }

    // Ends because each added pistol takes an empty slot. Tests that want a gun in the bag call
    // this first; otherwise the gun would be equipped at once.
    static void FillSlots() {
        while (Bag().HasEmptyEquippedSlots()) AddGuns({{Rarity::Common, 0}});
    }

    static void RunFrames(int count) {
        while (count-- > 0) App::RunFrame();
    }
};

} // namespace

// Half of 3 is cut down to 1, yet a price of 1 still brings 1 and not 0. The coat shows that the
// dollar price is found behind a gem price: 250 gives 125. A piece sold for gems alone brings 0,
// and an id that the shop doesn't list brings 10.
TEST(Salvage, AClothGivesHalfItsDollarPrice) {
    using enum ResourceType;
    ClothShopConfig shop{{{"one", {{Dollar, 1}}}, {"three", {{Dollar, 3}}}, {"coat", {{Gem, 9}, {Dollar, 250}}}, {"gems", {{Gem, 9}}}}};
    for (auto [id, dollars] : {std::pair{"one", 1}, {"three", 1}, {"coat", 125}, {"gems", 0}, {"unsold", 10}})
        EXPECT_EQ(CalculateClothSalvageResources(shop, id), dollars) << id;
}

TEST_F(BagWindow, SortsByPowerThenRarityAndMarksNewItemsOnce) {
    FillSlots();
    // The guns go in with the expected first one last, and the epic gun has no upgrades while the
    // rare one has five. Neither the order of adding nor the number of upgrades can therefore
    // yield the expected row.
    AddGuns({{Rarity::Common, 4}, {Rarity::Rare, 5}, {Rarity::Epic, 0}});
    Bag().ShowInventory();
    EXPECT_EQ(std::tuple(InBag(0).Model().Rarity, InBag(1).Model().Rarity, InBag(2).Model().Rarity),
        std::tuple(Rarity::Epic, Rarity::Rare, Rarity::Common));
    EXPECT_TRUE(InBag(0).Model().Notified);
    Bag().GetPresenter().SetQuestNotification(true);
    // The mark for a new item is gone from both the model and the widget, while the quest mark
    // appears on the first equipped gun.
    EXPECT_FALSE(InBag(0).Model().Notified || InBag(0).Weapon()->HasExclamationMark);
    EXPECT_TRUE(View().Controller().EquippedSlots()[0]->Item->Weapon()->HasExclamationMark);
}

TEST_F(BagWindow, ClosingEndsTheChooserAndTheSalvageMode) {
    FillSlots();
    AddGuns({{Rarity::Rare, 0}});
    InventoryViewController& grid = View().Controller();
    Bag().ShowInventory();
    // No equipped slot is free, so the gun can't simply be put on: the grid asks which slot to
    // give up, and the equipped slots change to their replacing look.
    grid.OnWeaponEquip(*grid.BagSlots()[0]);
    ASSERT_TRUE(grid.IsChoosingSlot() && grid.EquippedSlots()[0]->IsInReplacingMode());
    Bag().CloseInventory();
    Bag().TutorialSalvageMode(); // while the window still fades
    RunFrames(30);
    // The earlier closing must not finish over the new opening. Thirty frames later the window is
    // still open and the game's clock still stands, but the slot choice begun before the closing
    // is gone.
    EXPECT_TRUE(View().IsOpened() && View().SalvageView().IsOpened() && Clock::Delta() == 0);
    EXPECT_FALSE(grid.IsChoosingSlot() || grid.EquippedSlots()[0]->IsInReplacingMode());

    // Marks the gun for salvage without confirming it. Closing has to drop the selection and the
    // mode, which is why the bag still holds one weapon at the end.
    InBag(0).SelectButton().Click();
    Bag().CloseInventory();
    RunFrames(30);
    EXPECT_GT(Clock::Delta(), 0);
    Bag().ShowInventory();
    EXPECT_TRUE(View().CloseButton().IsActiveInTree() && !View().SalvageView().IsOpened());
    EXPECT_EQ(Saved().InventoryWeapons.size(), 1u);
}

TEST_F(BagWindow, AGuideThatIsStoppedOrLacksItsItemsFreesTheWindow) {
    FillSlots();
    AddGuns({{Rarity::Rare, 0}});
    Bag().ShowInventory();
    EXPECT_FALSE(Bag().StartRoutine(Bag().PresentSalvageSimpleWeaponTutorialRoutine(2, 0)).IsRunning()); // it takes two plain pistols
    EXPECT_TRUE(View().CloseButton().IsInteractable());

    GiveSimpleWeapons(2);
    // Now that both pistols are there, the guide starts and locks the window. The first item can't
    // be touched yet, as the salvage mode has not been entered.
    RoutineHandle guide = Bag().StartRoutine(Bag().PresentSalvageSimpleWeaponTutorialRoutine(2, 0));
    RunFrames(3);
    EXPECT_FALSE(View().CloseButton().IsInteractable() || FindTouchPlace(InBag(0).GetObject()));
    // Stops the routine midway, so the unlocking has to come from the stop itself and not from the
    // guide's last step.
    guide.Stop();
    RunFrames(3);
    EXPECT_TRUE(View().CloseButton().IsInteractable() && FindTouchPlace(InBag(0).GetObject()));
}

TEST_F(BagWindow, TheSalvageGuideSparesTheBetterGuns) {
    FillSlots();
    AddGuns({{Rarity::Rare, 0}});
    GiveSimpleWeapons(2);
    Bag().ShowInventory();
    Bag().StartRoutine(Bag().PresentSalvageSimpleWeaponTutorialRoutine(2, 0));
    View().SalvageView().SalvageModeButton().Click();
    RunFrames(5);
    // Sorting puts the rare gun at index 0 and the two plain pistols behind it. The guide may
    // point at either pistol, so the test accepts both.
    EXPECT_FALSE(FindTouchPlace(InBag(0).GetObject()));
    EXPECT_TRUE(FindTouchPlace(InBag(1).GetObject()) || FindTouchPlace(InBag(2).GetObject()));
}

TEST_F(BagWindow, TheSalvageGuideTakesClothesToo) {
    FillSlots();
    // Two of the four pieces end up worn and two in the bag. With the one plain gun that makes
    // three items to salvage, one for each pass of the loop below.
    for (const char* id : {"cap_red", "cap_sea", "jacket_red", "shirt_plain"}) Bag().AddCloth(id);
    GiveSimpleWeapons(1);
    Bag().ShowInventory();
    RoutineHandle guide = Bag().StartRoutine(Bag().PresentSalvageSimpleWeaponTutorialRoutine(1, 2));
    View().SalvageView().SalvageModeButton().Click();
    for (int i = 0; i < 3; ++i) {
        RunFrames(2);
        EXPECT_FALSE(View().SalvageView().CloseButton().IsInteractable());
        auto& slots = View().Controller().BagSlots();
        // Empty slots have no Item, so the pointer is tested before its object is asked for a
        // touch place.
        auto isPointedAt = [](const auto& slot) { return slot->Item && FindTouchPlace(slot->Item->GetObject()); };
        auto target = std::ranges::find_if(slots, isPointedAt);
        // Must be an ASSERT: the next line dereferences the iterator, which would be invalid if
        // the guide pointed at nothing.
        ASSERT_NE(target, slots.end());
        (*target)->Item->SelectButton().Click();
    }
    RunFrames(2);
    View().SalvageView().SalvageButton().Click();
    RunFrames(60);
    EXPECT_EQ(Saved().CountBagItems(), 0);
    View().SalvageView().CloseButton().Click();
    RunFrames(30);
    EXPECT_TRUE(!guide.IsRunning() && View().CloseButton().IsInteractable());
}

TEST_F(BagWindow, TheEquipGuideLeadsBackToTheGunAfterACancel) {
    FillSlots();
    AddGuns({{Rarity::Rare, 0}});
    Bag().ShowInventory();
    RoutineHandle guide = Bag().StartRoutine(Bag().EquipWeaponTutorial());
    InventoryViewController& grid = View().Controller();
    // The first pass cancels the slot choice, the second picks slot 0. After the cancel the guide
    // must still run, keep the window locked and point at the gun again; after the pick it must
    // have ended and freed the close button.
    for (bool isCanceled : {true, false}) {
        RunFrames(3);
        ASSERT_TRUE(FindTouchPlace(InBag(0).GetObject()));
        InBag(0).SelectButton().Click();
        RunFrames(3);
        InBag(0).EquipButton().Click();
        RunFrames(30);
        ASSERT_TRUE(grid.IsChoosingSlot());
        isCanceled ? grid.CancelEquipSlotSelection() : grid.EquippedSlots()[0]->Item->SelectButton().Click();
        RunFrames(30);
        EXPECT_EQ(guide.IsRunning(), isCanceled);
        EXPECT_EQ(View().CloseButton().IsInteractable(), !isCanceled);
    }
    EXPECT_EQ(Saved().EquippedWeapons[0].Specification.Rarity, Rarity::Rare);
}

TEST_F(BagWindow, ALongNameIsCutOnlyWhenItIsEdited) {
    auto& field = View().GetObject().FindChild("base/left/card/playerName")->Get<TextField>();
    // A submitted name of 11 characters is saved whole. Typing a twelfth raises Changed, which
    // cuts the text to its first 10: "Player875642" becomes "Player8756".
    field.Submitted.Raise("Player87564");
    EXPECT_EQ(SavedGame().PlayerState.PlayerName, "Player87564");
    field.Changed.Raise("Player875642");
    EXPECT_EQ(field.Text(), "Player8756");
}

TEST_F(BagWindow, TutorialTextAndCloseHintEndWhileTheGameStandsStill) {
    Bag().ShowInventory();
    // The game's clock stands while the window is open, so the text can't be timed by it. It is
    // still there after 60 frames and gone after 240.
    RoutineHandle text = Bag().StartRoutine(View().ShowTutorialText("Well done"));
    RunFrames(60);
    EXPECT_TRUE(text.IsRunning());
    RunFrames(180);
    EXPECT_FALSE(text.IsRunning());

    RoutineHandle hint = Bag().StartRoutine(View().TapOnClose());
    RunFrames(5);
    ASSERT_TRUE(hint.IsRunning() && FindTouchPlace(View().CloseButton().GetObject()));
    View().CloseButton().Click();
    RunFrames(30);
    EXPECT_FALSE(hint.IsRunning() || View().IsOpened());
}

TEST_F(BagWindow, ASaveWithTooFewSlotsGainsTheMissingOnes) {
    InventoryState old;
    // Begins with one slot where three are needed. The repair must append and not rebuild: the
    // first slot keeps its id, and the added last one doesn't count as holding a gun.
    old.EquippedWeapons.Add({"w1", {"weapon_smg"}, true});
    RepairInventory(old);
    ASSERT_EQ(old.EquippedWeapons.size(), 3u);
    EXPECT_TRUE(old.EquippedWeapons[0].StateId == "w1" && !old.EquippedWeapons[2].Exists);
}

} // namespace Vantor
