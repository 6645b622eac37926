/*
 * Follows resources from the wallet to the numbers, bars and lines that show them. Tests change
 * the wallet, or start an animation by hand, let time pass and compare what the panels display.
 * The wallet already holds the full amount while pieces are still flying, so the counters lag
 * behind it and have to catch up by the end. Several tests stop the clock first, because these
 * animations must also run while the game stands.
 */
#include "core/persistence/ResourceService.h"
#include "core/persistence/StateServices.h"
#include "economy/progression/RespectService.h"
#include "economy/rewards/RewardApplyService.h"
#include "hud/feedback/ExperienceBar.h"
#include "hud/feedback/ResourceCounters.h"
#include "hud/feedback/ResourcesFlyHelper.h"
#include "hud/feedback/UIFlyInWidget.h"
#include "hud/feedback/UIPlayerProgressionPanel.h"
#include "hud/feedback/UIResourceCountersPanel.h"
#include "hud/feedback/UIResourceFeedback.h"
#include "hud/feedback/UIResourcesSplitter.h"
#include "platform/base/Memory.h"
#include "support/PlayerStage.h"
#include "ui/root/UISystem.h"
#include "world/districts/DistrictService.h"

namespace Vantor {

namespace {

class Counters : public PlayerStage {
protected:
    using enum ResourceType;

    // An error recorded during a test fails it here, before the stage is taken down.
    void TearDown() override {
        EXPECT_THAT(Errors, testing::IsEmpty());
        PlayerStage::TearDown();
    }

    static ResourceService& Wallet() { return Services::Get<ResourceService>(); }

    static UIResourceCountersPanel& Panel() { return UISystem::Get<UIResourceCountersPanel>(); }

    // Five seconds outlast the test that uses it, so the batch is certain to be cut in the middle.
    static Routine LongAnimation() { co_await Seconds(5); }

    static std::string_view Number(ResourceType type) { return Panel().GetCounter(type).Text(); }

    // Lists the active counters in child order, each followed by a space. One whose moveRoot sits
    // at least 1 too high is written as "gap", so a counter that has not finished moving spoils
    // the comparison.
    static std::string Row() {
        std::string text;
        for (Object* counter : Panel().GetCounter(Dollar).GetObject().Parent()->Children()) {
            bool isGap = counter->FindChild("moveRoot")->LocalPosition().y >= 1;
            if (counter->IsActiveSelf()) text.append(isGap ? "gap" : counter->Get<UIResourceCounter>().Text()) += " ";
        }
        return text;
    }

    static std::string Lines() {
        std::string text;
        for (const auto& display : UISystem::Get<UIResourceFeedback>().Lines().Displays())
            if (display->State.Active) text += Format("{0}{1} ", display->State.LastType, display->State.Text);
        return text;
    }
};

} // namespace

TEST_F(Counters, ShowTheFiveLatestAlsoWhileTheGameStands) {
    Clock::SetScale(0);
    // Amounts run from 1 for dollars to 8 for gems, so each number in the row names its resource.
    // The latest comes first: 7 is rubber, 3 is screws.
    for (int amount = 1; ResourceType type : {Dollar, Plank, Screw, Metal, Gear, Wires, Rubber, Gem})
        Wallet().Add(type, amount++); // gems have no counter
    Run(0.3f);
    EXPECT_EQ(Row(), "7 6 5 4 3 ");
    // Screws fall to 0 and leave the row, which lets the 2 planks back in, while metal moves to
    // the front with 4 + 20 = 24.
    Wallet().Spend(Screw, 3);
    Wallet().Add(Metal, 20);
    Run(0.3f);
    EXPECT_EQ(Row(), "24 7 6 5 2 ");
    EXPECT_FALSE(Panel().IsAnimating(Plank));

    // A fixed choice shows its counters even at 0, and spending wires must not bring theirs in.
    Panel().SetVisibleOnly(std::array{Dollar, Screw});
    Wallet().Spend(Wires, 6);
    Run(0.3f);
    EXPECT_EQ(Row(), "1 0 ");
    Panel().SetVisibleOnly({}); // a second window opens over the first
    EXPECT_EQ(Row(), "");
    // Each call takes back one SetVisibleOnly: this one returns to dollars and screws, the next
    // one to the free row.
    Panel().ActivateAllCounters();
    EXPECT_EQ(Row(), "1 0 ");
    Wallet().Spend(Dollar, 1);
    Run(0.3f);
    EXPECT_EQ(Row(), "0 0 ") << "the window's next price asks for it";
    Panel().ActivateAllCounters();
    // Dollars, screws and wires are all at 0 by now, which leaves metal, rubber, gear and planks.
    EXPECT_EQ(Row(), "24 7 5 2 ");
}

TEST_F(Counters, BothDollarCountersLieInOnePlace) {
    Object& onPanel = *UISystem::Get<UIPlayerProgressionPanel>().GetObject().FindChild("moneyCounter/bounceRoot");
    // The dollar counter must keep its place as others join. They line up to its left, the newest
    // nearest to it, so screws end up between planks and dollars.
    for (ResourceType type : {Dollar, Plank, Screw}) {
        Wallet().Add(type, 5);
        Run(0.3f);
        EXPECT_LT(Distance(Panel().GetFlyInTransform(Dollar).Position(), onPanel.Position()), 0.001f);
    }
    EXPECT_LT(Panel().GetFlyInTransform(Screw).Position().x, onPanel.Position().x);
    EXPECT_LT(Panel().GetFlyInTransform(Plank).Position().x, Panel().GetFlyInTransform(Screw).Position().x);
}

TEST_F(Counters, TheExperienceBarFillsAndEndsItsBumpsAtFullSize) {
    ExperienceBar& bar = Clone(Content::Get<ExperienceBar>("experience_bar"), &Panel().GetObject());
    bar.SetFillAmount(0, false);
    RoutineHandle filling = bar.StartRoutine(bar.SetFillAmountRoutine(0.6f));
    // The bumps come 0.07 seconds apart, so one may start while the last is still running. The
    // disc must not keep any of the added size.
    for (int crown = 0; crown < 3; ++crown) {
        bar.OnFlyIn();
        Run(0.07f);
    }
    EXPECT_TRUE(filling.IsRunning() && bar.IsAnimatingFillAmount());
    Run(0.3f);
    EXPECT_FALSE(filling.IsRunning());
    EXPECT_FLOAT_EQ(bar.GetObject().FindChild("back/track/fill")->Get<Image>().Filled(), 0.6f);
    EXPECT_EQ(bar.GetObject().FindChild("disc")->LocalScale(), Vector3(1));
}

TEST_F(Counters, APaidPieceFliesInACurveToItsTarget) {
    Object& piece = Clone(Content::Get<Object>("loot_glow"));
    Vector3 target{6, 0, 0};
    RoutineHandle flight = Panel().StartRoutine(ResourcesFlyHelper::FlyRoutine(piece, ResourcesFlyData::CreateDefault(target, 0.75f)));
    Run(0.25f);
    // The target lies at y 0, so this height a third of the way through tells the curve from a
    // straight line.
    EXPECT_GT(piece.Position().y, 0.3f);
    ASSERT_TRUE(RunUntil([&] { return !flight.IsRunning(); }, 0.6f));
    EXPECT_LT(Distance(piece.Position(), target), 0.01f);
    EXPECT_NEAR(piece.LocalScale().x, 0.25f, 0.01f);
}

TEST_F(Counters, ABatchIsCreditedWithoutLinesAlsoWhenItsAnimationIsCut) {
    auto& applier = Services::Get<RewardApplyService>();
    RoutineHandle batch =
        applier.StartRoutine(applier.ApplyResourceRewardsRoutine({Reward::CreateWithResource(Plank, 4)}, LongAnimation()));
    // The wallet is credited at the start, not when the animation ends.
    EXPECT_EQ(Wallet().Get(Plank), 4);
    EXPECT_EQ(Lines(), "");
    batch.Stop();
    // If the batch kept its lines suppressed after being stopped, this gain would show nothing.
    Wallet().Add(Screw, 1);
    EXPECT_EQ(Lines(), "Screw+1 ");
}

TEST_F(Counters, ABurstCountsUpWhileTheGameStands) {
    Clock::SetScale(0);
    Wallet().Add(Token, 115);
    // The wallet has the tokens already, so the burst sets the counter back by its own 15, from
    // 115 to 100, and counts up from there.
    UIBurstResourceFlyInCounter{Panel().GetFlyInStartPosition(), Token, 15}.Start();
    EXPECT_EQ(Number(Token), "100");
    ASSERT_TRUE(RunUntil([] { return Number(Token) != "100"; }, 2));
    // The first change must be a step on the way, not a jump to the end.
    EXPECT_LT(std::stoi(std::string(Number(Token))), 115);
    // A gain during the burst must not be lost or overwritten: 115 + 10 = 125.
    Wallet().Add(Token, 10);
    Run(2);
    EXPECT_EQ(Number(Token), "125");
}

TEST_F(Counters, TheFlashOfALevelUpEndsWhileTheGameStands) {
    Clock::SetScale(0);
    UIPlayerLevelBar& bar = UISystem::Get<UIPlayerProgressionPanel>().PlayerLevelBar();
    const Object& flash = *bar.GetObject().FindChild("progressBar/flash");
    RoutineHandle levelUp = bar.StartRoutine(bar.ShowLevelUpRoutine(4));
    Run(0.4f);
    EXPECT_TRUE(flash.IsActiveSelf());
    // The routine is given 4 and the label shows one more.
    EXPECT_EQ(bar.GetObject().FindChild("disc/levelText")->Get<Label>().Text(), "5");
    Run(0.2f);
    EXPECT_FALSE(flash.IsActiveSelf() || levelUp.IsRunning());
}

TEST_F(Counters, SplitAndSingleItemsEndOnTheWallet) {
    Wallet().Add(Dollar, 1007);
    UIResourcesSplitter splitter(Panel().GetObject());
    std::vector<int> parts;
    splitter.StartRoutine([&]() -> Routine {
        auto items = co_await splitter.SplitResource(splitter.CreateUIRewardItem(Dollar, 7), Dollar, 150);
        for (const auto& item : items) parts.push_back(item->Amount());
        // The counter is put back to 1000 before the flight, so that the pieces can bring it up to
        // 1007. Seven splits into five pieces, with the remainder in the last.
        Panel().SetAmountIfPossible(Dollar, 1000);
        co_await splitter.ResourcesFlyToCounterRoutine(items, Dollar, Panel().GetFlyInTransform(Dollar).Position(), 1000, 0.7f);
    });
    Run(2);
    EXPECT_THAT(parts, testing::ElementsAre(1, 1, 1, 1, 3));
    EXPECT_EQ(Number(Dollar), "1007");

    UIFlyInCounter single;
    single.FlyInCounter(Reward::CreateWithResource(Dollar, 7), 0.5f);
    // The single item also takes its 7 off the shown number at once and gives them back on
    // landing.
    EXPECT_EQ(Number(Dollar), "1000");
    ASSERT_TRUE(RunUntil([&] { return !single.IsSomethingFlyingIn(); }, 3));
    EXPECT_EQ(Number(Dollar), "1007");
}

TEST_F(Counters, GainsAddUpWhileTheirLineShows) {
    auto& feedback = UISystem::Get<UIResourceFeedback>();
    for (ResourceType type : {Metal, Plank, Dollar, Plank}) Wallet().Add(type, 5);
    Wallet().Spend(Metal, 1);
    // There are three lines, the latest gain first. Planks add up to 10 in one line, and spending
    // makes none.
    EXPECT_EQ(Lines(), "Plank+10 Dollar+5 Metal+5 ");
    for (ResourceType type : {Screw, Metal}) Wallet().Add(type, 1); // the metal is pushed out, and begins anew
    EXPECT_EQ(Lines(), "Metal+1 Screw+1 Plank+10 ");

    // Five seconds hidden do not use up a line's time, so the next plank still adds to the 10.
    // After three seconds in view the sum starts again.
    feedback.SetTemporaryHide();
    Run(5);
    feedback.SetTemporaryShow();
    Wallet().Add(Plank, 1);
    EXPECT_EQ(Lines(), "Plank+11 Metal+1 Screw+1 ");
    Run(3);
    Wallet().Add(Plank, 3);
    EXPECT_EQ(Lines(), "Plank+3 ");
}

TEST_F(Counters, CostNoMemoryWhileNothingChanges) {
    for (ResourceType type : {Dollar, Plank, Screw}) Wallet().Add(type, 5);
    // Lines that vanished during the measured second would free memory and could mask a leak.
    UISystem::Get<UIResourceFeedback>().SetAllowHide(false);
    Run(10); // the wind gets up in the ninth second
    size_t before = MemoryInUse();
    Run(1);
    EXPECT_LE(MemoryInUse(), before);
}

TEST_F(Counters, ThePanelShowsSavedDollarsAndCapturedRespect) {
    auto& panel = UISystem::Get<UIPlayerProgressionPanel>();
    // Written straight into the saved state, past the wallet, so the 500 must come from the
    // presenter's start.
    Services::Get<GameStateService>().GetGameState().ResourcesState.SetResource(Dollar, 500);
    ProgressionPanelPresenter presenter;
    presenter.OnStart();
    EXPECT_EQ(panel.GetObject().FindChild("moneyCounter/counter")->Get<Label>().Text(), "500");

    auto& respect = Services::Get<RespectService>();
    Services::Get<DistrictService>().SetState("oldtown", DistrictLockState::Captured);
    respect.StartRoutine(respect.RefreshRespectRoutine());
    // The argument is a change, not the new maximum, which reads 100 afterwards.
    respect.ChangeMaxRespect(50);
    EXPECT_EQ(respect.GetMaxRespect(), 100);
    EXPECT_EQ(panel.RespectBar().GetObject().FindChild("rankLabel")->Get<Label>().Text(), "2");
    const Image& bar = panel.RespectBar().GetObject().FindChild("bar/progress")->Get<Image>();
    ASSERT_TRUE(RunUntil([&] { return bar.Filled() == 0.5f; }, 3)); // crowns fill it
    // Gives the first flight time to settle before the next one moves the same bar.
    Run(1);

    RespectBarPresenter crowns;
    RoutineHandle flight = crowns.StartRoutine(crowns.AnimateExperienceIncrease(0.8f));
    ASSERT_TRUE(RunUntil([&] { return !flight.IsRunning(); }, 3));
    EXPECT_FLOAT_EQ(bar.Filled(), 0.8f);
}

} // namespace Vantor
