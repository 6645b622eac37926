/*
 * Checks the buying of clothes: sale prices, the state of the cards, refused purchases, the
 * purchase guide and the show that unlocks a shop. The fixture places a shop in the level, and
 * EnterWith gives money, unlocks the shops and steps onto the place, which opens the window. Tests
 * then tap cards and compare the money, the bag and the cards, which have to agree. Several also
 * expect that no error was logged on the way.
 */
#include "core/persistence/ResourceService.h"
#include "core/persistence/StateServices.h"
#include "inventory/InventoryService.h"
#include "inventory/screen/UIInventoryView.h"
#include "inventory/shop/ClothShopService.h"
#include "inventory/shop/ClothShopView.h"
#include "inventory/shop/UIClothShopView.h"
#include "ui/root/UISystem.h"
#include "units/skin/ClothAssets.h"

#include "support/PlayerStage.h"

namespace Vantor {

namespace {

class ClothShopTest : public PlayerStage {
protected:
    // Has to match the place of the spawn point in MoreThings; if the two differ, EnterWith puts
    // the player beside the shop and its window stays shut.
    static constexpr Vector3 AtShop{0, 0, -12};

    std::string MoreThings() const override {
        return "{at: [0, 0, -12], ClothShopSpawnPoint: shop}, {from: cloth_shop_stage, at: [0, -400, 0]},";
    }

    static ClothShopService& Shop() { return Services::Get<ClothShopService>(); }

    static UIClothShopView& Window() { return UISystem::Get<UIClothShopView>(); }

    static InventoryService& Bag() { return Services::Get<InventoryService>(); }

    static int Money() { return Services::Get<ResourceService>().Get(ResourceType::Dollar); }

    // The shops are unlocked before the player is put there, and the ASSERT confirms that stepping
    // in opened the window. A failed ASSERT leaves only this helper, not the test that called it.
    static void EnterWith(int dollars) {
        Services::Get<ResourceService>().Add(ResourceType::Dollar, dollars);
        Shop().UnlockShops();
        Put(AtShop);
        ASSERT_TRUE(Shop().IsShopUiVisible());
    }

    static void FillBag() {
        while (Bag().HasEmptyInventorySlots()) Bag().AddCloth("shirt_plain");
    }

    // Searches hidden cards too and matches by object name. The first star yields the found
    // pointer, the second the card, so the id must be one that has a card.
    static UIShopItem& Card(std::string_view id) {
        std::vector<UIShopItem*> cards;
        Window().GetObject().FindAllDown(cards, Inactive::Include);
        return **FindBy(cards, id, [](const UIShopItem* card) { return card->GetObject().Name(); });
    }

    // Stands for a real touch: it demands that the button is visible and takes touches, then gives
    // the window 0.4 seconds to react. A bare Click() skips both, which some tests do on purpose.
    static void Tap(Button& button) {
        ASSERT_TRUE(button.IsActiveInTree() && button.TakesTouches()) << button.GetObject().Name();
        button.Click();
        Run(0.4f);
    }
};

// Halves go to the even neighbour: 12.5 becomes 12 and 13.5 becomes 14. A factor as near to 1 as
// 0.995 leaves the price at 1000 instead of 995, whereas 0.99 and 1.01 do count.
TEST_F(ClothShopTest, ASaleRoundsThePriceToEvenAndTheCardShowsIt) {
    for (auto [amount, factor, paid] :
        {std::tuple{25, 0.5f, 12}, {27, 0.5f, 14}, {1000, 0.995f, 1000}, {1000, 0.99f, 990}, {1000, 1.01f, 1010}}) {
        auto item = ShopModelFactory::CreateClothShopItemModel({"cap_red", {{ResourceType::Dollar, amount}}}, factor, "");
        EXPECT_EQ(item.Prices.at(0).Amount, paid) << amount << " x " << factor;
        EXPECT_EQ(item.PriceModels.at(0).Amount, paid);
    }
}

TEST_F(ClothShopTest, TheSalePriceIsRedOnlyWhileItCannotBePaid) {
    Shop().CutPrices(0.5f);
    // The cap costs 60, so the cut brings it to 30 and the player has exactly enough. Spending 1
    // leaves 29 and must change the colour at once; giving it back must restore it, on both price
    // labels of the card.
    EnterWith(30);
    std::vector<UIPriceItem*> prices;
    Card("cap_red").GetObject().FindAllDown(prices, Inactive::Include);
    ASSERT_EQ(prices.size(), 2u);
    for (const UIPriceItem* price : prices) {
        const auto& label = price->GetObject().FindChild("amountLabel")->Get<Label>();
        const Color payable = label.GetColor();
        EXPECT_EQ(label.Text(), "30");
        Services::Get<ResourceService>().Spend(ResourceType::Dollar, 1);
        EXPECT_NE(label.GetColor(), payable);
        Services::Get<ResourceService>().Add(ResourceType::Dollar, 1);
        EXPECT_EQ(label.GetColor(), payable);
    }
}

TEST_F(ClothShopTest, ADoubleTapPaysOnceAndNeitherALowLevelNorAFullBagPays) {
    EnterWith(1000);
    EXPECT_TRUE(UISystem::Instance().IsAnyWindowOpened());
    Tap(Card("cap_red").FocusButton());
    Card("cap_red").PurchaseButton().Click();
    // The second click comes with no frame in between, so the purchase has to be refused by its
    // own check and not by a redrawn card. Only one price of 60 leaves the 1000.
    Card("cap_red").PurchaseButton().Click();
    EXPECT_EQ(Money(), 940);

    Tap(Card("coat_sea").FocusButton());
    EXPECT_FALSE(Card("coat_sea").PurchaseButton().IsActiveInTree());
    // The button is hidden for this piece, so the event is raised directly to prove that the
    // purchase itself is refused too.
    Window().PurchaseClick.Raise("coat_sea");
    FillBag();
    Tap(Card("jacket_red").FocusButton());
    // With a full bag the button can still be tapped, but neither money nor cloth may change
    // hands.
    Tap(Card("jacket_red").PurchaseButton());
    EXPECT_EQ(Money(), 940);
    EXPECT_FALSE(Bag().IsClothTaken("coat_sea") || Bag().IsClothTaken("jacket_red"));
    EXPECT_THAT(Errors, testing::IsEmpty());
}

TEST_F(ClothShopTest, WhatIsSalvagedInTheBagIsForSaleAgain) {
    for (const char* id : {"vest_site", "jacket_red"}) Bag().AddCloth(id); // the vest, which was bought with tokens, brings nothing
    EnterWith(0);
    // Nothing was bought in this shop: the card counts a piece as purchased because the player
    // owns it.
    EXPECT_TRUE(Card("vest_site").IsPurchased());
    auto& bag = UISystem::Get<UIInventoryView>();
    // Opens the bag over the open shop. The vest lies in slot 0 and is salvaged, and the card
    // beneath must be for sale again without the player entering the shop anew.
    Bag().TutorialSalvageMode();
    bag.Controller().BagSlots().at(0)->Item->SelectButton().Click();
    Tap(bag.SalvageView().SalvageButton());
    Run(0.2f);
    Tap(bag.SalvageView().CloseButton());
    Tap(bag.CloseButton());
    EXPECT_FALSE(Card("vest_site").IsPurchased());
    EXPECT_TRUE(Card("jacket_red").IsPurchased());
}

TEST_F(ClothShopTest, TheGuideGetsPastAFullBagAndALowLevelFarFromTheShop) {
    FillBag();
    // Begins with a full bag, no money and a piece whose level is too high, away from the shop.
    // The guide has to lift all of these hurdles; the money it gives is exactly the price, since 0
    // is left.
    RoutineHandle guide = Shop().StartRoutine(Shop().TutorialPurchaseRoutine({"coat_sea"}));
    Run(0.5f);
    // The guide opens one button at a time: first the focus button of its own card, then that
    // card's purchase button. Other cards stay locked.
    EXPECT_FALSE(Card("cap_red").FocusButton().TakesTouches() || Card("coat_sea").PurchaseButton().TakesTouches());
    Tap(Card("coat_sea").FocusButton());
    EXPECT_FALSE(Card("coat_sea").FocusButton().TakesTouches());
    Tap(Card("coat_sea").PurchaseButton());
    EXPECT_TRUE(Bag().IsClothTaken("coat_sea") && guide.IsRunning());
    EXPECT_EQ(Money(), 0);
    Window().CloseClick.Raise();
    // Walking for a second shows that the controls are free again and that the closed window
    // doesn't come back.
    Hold({1, 0}, 1);
    EXPECT_FALSE(guide.IsRunning() || Shop().IsShopUiVisible());
    EXPECT_GT(Place().x, 2);
    EXPECT_THAT(Errors, testing::IsEmpty());
}

TEST_F(ClothShopTest, AMissingPieceIsGuidedAgain) {
    RoutineHandle guide = Shop().StartRoutine(Shop().TutorialPurchaseRoutine({"cap_red"}));
    Run(0.5f);
    Tap(Card("cap_red").FocusButton());
    Services::Get<ResourceService>().Spend(ResourceType::Dollar, 1); // in the bag, which opens over the shop
    // The player has 59 of the 60 needed, so this tap buys nothing. The guide must go back to its
    // first step and make up the missing 1, after which the purchase leaves 0.
    Tap(Card("cap_red").PurchaseButton());
    EXPECT_FALSE(Bag().IsClothTaken("cap_red"));
    Tap(Card("cap_red").FocusButton());
    Tap(Card("cap_red").PurchaseButton());
    EXPECT_TRUE(Bag().IsClothTaken("cap_red") && guide.IsRunning());
    EXPECT_EQ(Money(), 0);
    EXPECT_THAT(Errors, testing::IsEmpty());
}

TEST_F(ClothShopTest, TheUnlockShowLeavesAnOpenShop) {
    Object& shop = Clone(*Content::Only<ClothAssets>().ShopViewPrefab, Pose{AtShop});
    auto& look = shop.Get<ShopUnlockView>();
    // The show starts from the locked look, so that is set first. The lock is still visible after
    // 1 second; after 4 the routine has ended and the shop stays in its unlockStartState.
    look.SetUnlocked(false);
    RoutineHandle show = look.StartRoutine(look.UnlockRoutine());
    Run(1);
    EXPECT_TRUE(shop.FindChild("lockedState")->IsActiveSelf());
    Run(3);
    EXPECT_FALSE(show.IsRunning() || shop.FindChild("lockedState")->IsActiveSelf());
    EXPECT_TRUE(shop.FindChild("unlockStartState")->IsActiveSelf());
    EXPECT_THAT(Errors, testing::IsEmpty());
}

TEST_F(ClothShopTest, AGuideThatIsStoppedLeavesAnOrdinaryShop) {
    EnterWith(60);
    RoutineHandle guide = Shop().StartRoutine(Shop().TutorialPurchaseRoutine({"pants_cargo"}));
    Run(0.5f);
    guide.Stop();
    // While guiding to the trousers the guide keeps other cards locked. Tap fails on a button that
    // takes no touches, so this line already proves that the stop released them.
    Tap(Card("cap_red").FocusButton());
    Tap(Card("cap_red").PurchaseButton());
    EXPECT_TRUE(Bag().IsClothTaken("cap_red"));
    Tap(Window().GetObject().FindChild("closeButton")->Get<Button>());
    EXPECT_FALSE(Shop().IsShopUiVisible());
    EXPECT_THAT(Errors, testing::IsEmpty());
}

} // namespace

} // namespace Vantor
