/*
 * Tests the constructs of the city on a running stage: building, collecting, speeding up,
 * converting and upgrading. A test usually writes the saved records and the wallet first and adds
 * the construct afterwards, because the construct takes its state from those records. It then puts
 * the player north into the shared area, taps buttons by their object names and lets time pass
 * with Run. Results are read back from the wallet, the saved records and the service. Some tests
 * need no player and check plain rules instead, such as config bounds, time arithmetic and what is
 * restored at the start.
 */
#include "construction/constructs/ConstructBehaviour.h"
#include "construction/constructs/ConstructService.h"
#include "construction/constructs/WorkbenchView.h"
#include "construction/orders/ProduceCollectableOrderBehaviour.h"
#include "core/persistence/ResourceService.h"
#include "core/time/SystemClock.h"
#include "economy/collectables/CollectablesService.h"
#include "hud/feedback/UIResourceCountersPanel.h"
#include "online/ads/IRewardedVideoService.h"
#include "player/progress/PlayerLevelUnlockService.h"
#include "support/PlayerStage.h"
#include "ui/widgets/TouchPlace.h"

namespace Vantor {

namespace {

// Ends every video at once, in the way that the test says.
struct ScriptedVideos final : Owner, IRewardedVideoService {
    // Empty stands for a video that was watched to its end; a value is the reason why no reward is
    // due.
    std::optional<RewardedVideoShowError> Ending;
    std::string LastOffer;

    Task<> InitAsync(CancellationToken) override { co_return; }

    bool IsVideoAvailable() const override { return true; }

    // The callback runs inside this call, so the outcome is known before the tap on the button
    // returns.
    void Show(std::string placement, std::string uniqueId, AdShowCallback<RewardedVideoShowError> callback) override {
        LastOffer = placement + " " + uniqueId;
        callback({placement, Ending});
    }
};

// All constructs share a place north of the player, who starts outside of their area.
class ConstructTest : public PlayerStage {
protected:
    void SetUp() override {
        // The raw pointer is taken before the move, because the registry owns the object
        // afterwards. Registration comes before the stage's own SetUp, so whatever starts there
        // already finds this provider.
        Own<ScriptedVideos> videos = Make<ScriptedVideos>();
        Videos = videos.get();
        Services::Register<IRewardedVideoService>(std::move(videos), ServiceLifetime::App);
        PlayerStage::SetUp();
    }

    void TearDown() override {
        // Checked while the stage still stands, so a test of this fixture also fails when
        // something was left in Errors along the way.
        EXPECT_THAT(Errors, testing::IsEmpty());
        PlayerStage::TearDown();
    }

    std::string MoreThings() const override {
        return R"({at: [0, 0, 5], ConstructSpawnPoint: bench_smelter}, {at: [0, 0, 5], ConstructSpawnPoint: stash_1},
            {at: [0, 0, 5], ConstructSpawnPoint: room_bed}, {at: [0, 0, 5], ConstructSpawnPoint: bench_tool})";
    }

    static ConstructService& Constructs() { return Services::Get<ConstructService>(); }

    static int Wallet(ResourceType type) { return Services::Get<ResourceService>().Get(type); }

    static int64_t Now() { return GetNowTimestamp(Services::Get<IClock>()); }

    static double SecondsLeft() { return Constructs().GetProducingTime("bench_smelter").TimeLeft.count(); }

    // Adding alone leaves a construct without interaction, so this switches it on and lets 3 s
    // pass. Times that a test expects have to include those 3 s.
    static void Add(std::string_view id) {
        Constructs().Add(id);
        Constructs().SetInteractable(id, true);
        Run(3);
    }

    // An order of items that take 8 s each.
    static WorkbenchState& AddWorkingSmelter(int items, int secondsAgo) {
        // The record must exist before the construct is added, or the smelter would come up as a
        // building site instead of continuing its order. With 3 items started 7 s ago, 24 - 7 = 17
        // s remain, and about 14 s once Add has returned. The reference leads to the saved record
        // itself, so tests can watch it change.
        WorkbenchState& state = SavedConstructs().WorkbenchStates.Add({"bench_smelter", items, TimerState{true, Now() - secondsAgo}});
        Add("bench_smelter");
        return state;
    }

    // Looks only through controls that can be touched now, so false proves that no button of this
    // name is on offer. Time passes only after a click. The cast throws if the name belongs to
    // something other than a Button.
    static bool Tap(std::string_view name) {
        for (Control* control : FindTouchable()) {
            if (control->GetObject().Name() != name) continue;
            dynamic_cast<Button&>(*control).Click();
            Run(0.5f);
            return true;
        }
        return false;
    }

    ScriptedVideos* Videos = nullptr;
};

// An index outside of the suites is clamped: -3 gives the first one and 70 the last. Upgrade
// levels count from 1, so level 1 reads entry 0 of the ladder. Beyond its ends the two getters
// differ: the resources come back empty, while the build time throws.
TEST_F(ConstructTest, SuitesAndTheLadderKeepTheirBounds) {
    const ConstructConfigs& configs = GetConstructConfigs(0);
    EXPECT_EQ(&GetConstructConfigs(-3), &configs);
    EXPECT_EQ(&GetConstructConfigs(70), Content::All<ConstructConfigs>().back());
    EXPECT_EQ(configs.GetUpgradeResourcesNeeded(1).data(), configs.ToolUpgradeConfigs[0].ResourcesNeeded.data());
    EXPECT_TRUE(configs.GetUpgradeResourcesNeeded(-1).empty());
    auto levels = static_cast<int>(configs.ToolUpgradeConfigs.size());
    for (int level : {0, levels + 1}) EXPECT_THROW(configs.GetUpgradeBuildTime(level), OutOfRange);

    // The same id stands in two lists here, and the title of the producer wins over the empty one
    // of the room.
    ConstructConfigs twice{.ProduceWorkbenchConfigs = {{.Id = "a", .Title = "PRODUCER"}}, .RoomWorkbenchConfigs = {{.Id = "a"}}};
    EXPECT_EQ(twice.GetWorkbenchTitle("a"), "PRODUCER");
}

// The extreme stamps matter because a plain subtraction or addition with them would overflow,
// which is undefined for signed integers. A stamp of zero or less counts as long past, and one in
// the future as not yet completed, with its progress still held between 0 and 1.
TEST_F(ConstructTest, NoStampGivesANegativeTimeOrAProgressOutOfRange) {
    for (int64_t stamp : {INT64_MIN, int64_t(0), Now() - 30, Now() + 86400, INT64_MAX}) {
        for (double seconds : {0, 60}) {
            TimeData time = TimeData::Since(stamp, TimeSpan(seconds));
            EXPECT_GE(time.TimeLeft.count(), 0) << stamp;
            EXPECT_TRUE(time.Percentage >= 0 && time.Percentage <= 1) << stamp;
            EXPECT_EQ(time.IsCompleted(), seconds == 0 || stamp <= 0) << stamp;
        }
    }
}

// The order takes 200 * 8 = 1600 s. Add uses 3 s and each tap half a second, so about 1596 s
// remain after a video that was broken off. A watched one takes a further 1200 s away, which
// leaves about 395 s.
TEST_F(ConstructTest, OnlyAWatchedVideoShortensAnOrder) {
    AddWorkingSmelter(200, 0); // almost 27 minutes
    for (RewardedVideoShowError ending : {RewardedVideoShowError::Canceled, RewardedVideoShowError::Failed}) {
        Videos->Ending = ending;
        ASSERT_TRUE(Tap("speedUpButton"));
        EXPECT_NEAR(SecondsLeft(), 1596, 2);
    }
    Videos->Ending.reset();
    ASSERT_TRUE(Tap("speedUpButton"));
    EXPECT_NEAR(SecondsLeft(), 395, 2);
    EXPECT_EQ(Videos->LastOffer, "ad_rewarded_construct_skip bench_smelter");

    // With so little time left the video is no longer offered, and the skip button takes its
    // place.
    EXPECT_FALSE(Tap("speedUpButton"));
    ASSERT_TRUE(Tap("skipButton"));
    EXPECT_LE(SecondsLeft(), 1.5);

    Put({0, 0, 3});
    Run(25);
    EXPECT_EQ(Wallet(ResourceType::MetalTier2), 200); // far more than the pile has slots
}

TEST_F(ConstructTest, TheWalletShowsWhatASiteNeedsOnlyWhileThePlayerIsThere) {
    // Waits half a second so that the panel can follow the player, then asks whether all of the
    // given counters are visible.
    auto areShown = [](std::initializer_list<ResourceType> types) {
        Run(0.5f);
        return std::ranges::all_of(
            types, [](ResourceType type) { return UISystem::Get<UIResourceCountersPanel>().GetCounter(type).IsVisible(); });
    };
    using enum ResourceType;
    Services::Get<ResourceService>().Add(Metal, 6);
    Add("bench_smelter");
    Put({0, 0, 3});
    EXPECT_TRUE(areShown({Plank, Metal}));
    ASSERT_TRUE(Tap("addButton")); // the metal; there are no planks
    Put({0, 0, -5});
    // Two separate calls, because one call with both types would already be false when just one
    // counter is hidden.
    EXPECT_FALSE(areShown({Plank}) || areShown({Metal}));

    Services::Get<ResourceService>().Add(Plank, 12);
    Put({0, 0, 3});
    // The metal went in during the first visit, yet its counter is expected again as long as the
    // site still lacks planks.
    EXPECT_TRUE(areShown({Plank, Metal}));
    ASSERT_TRUE(Tap("addButton"));
    EXPECT_FALSE(areShown({Plank}) || areShown({Metal})) << "the site is paid, and needs nothing more";
}

// The smelter is 10 s into its order when the player arrives, so exactly one item of 8 s is ready.
// ProducingAmount still counts that item until the wallet has it.
TEST_F(ConstructTest, CollectingDoesNotMoveTheEndOfAnOrder) {
    WorkbenchState& state = AddWorkingSmelter(3, 7);
    double before = SecondsLeft();
    Put({0, 0, 3});
    // The sum is checked at steps of 0.01 s, so a frame in which the item is in neither place, or
    // in both, is caught. The loop lasts 1.7 s and the last check expects 2 s to be gone; the rest
    // passes in Put.
    for (double end = Clock::RealTime() + 1.7; Clock::RealTime() < end; Run(0.01f))
        ASSERT_EQ(Wallet(ResourceType::MetalTier2) + state.ProducingAmount, 3) << "a save at this moment would lose one";
    EXPECT_EQ(Wallet(ResourceType::MetalTier2), 1);
    EXPECT_EQ(state.ProducingAmount, 2);
    EXPECT_NEAR(SecondsLeft(), before - 2, 0.05);
}

// Five items need 40 s, so after 100 s all are ready, and the removal falls into the middle of the
// collecting.
TEST_F(ConstructTest, ARemovedProducerLeavesNothingBehindAndLosesNothing) {
    WorkbenchState& state = AddWorkingSmelter(5, 100);
    Put({0, 0, 3});
    Constructs().Remove("bench_smelter");
    // Adding the id again after its removal must not bring the construct back.
    Add("bench_smelter");
    EXPECT_FALSE(Constructs().GetById("bench_smelter"));
    EXPECT_EQ(Services::Get<CollectablesService>().ItemCount(), 0);
    // Proves that the removal came before the last item was collected; otherwise the sum below
    // would hold without testing anything.
    EXPECT_GT(state.ProducingAmount, 0);
    EXPECT_EQ(Wallet(ResourceType::MetalTier2) + state.ProducingAmount, 5);
}

TEST_F(ConstructTest, AnOverheadNeedsAnInteractableAndUnblockedConstruct) {
    // The service is called directly, because the helper Add would make the bed interactable at
    // once.
    Constructs().Add("room_bed");
    Workbench& bed = *Constructs().GetById("room_bed");
    Put({0, 0, 3});
    // The comma lets a second pass before the overhead is read, so a change has time to take
    // effect.
    auto isShownSoon = [&] { return Run(1), bed.IsOverheadShown(); };
    EXPECT_FALSE(isShownSoon());
    EXPECT_FALSE(Constructs().IsAnyInteracted());
    bed.SetInteractable(true);
    EXPECT_TRUE(isShownSoon());
    EXPECT_TRUE(Constructs().IsAnyInteracted());
    bed.SetBlockShowOverheads(true);
    EXPECT_FALSE(isShownSoon());
    bed.SetBlockShowOverheads(false);
    EXPECT_TRUE(isShownSoon());
}

// This bench is built by hand with a config of its own, so the test has to start and stop it.
// Three items need 6 metal and 3 gears; the wallet starts with 7 and 2, which makes the gear the
// one thing that is short.
TEST_F(ConstructTest, AConverterNeedsItsAssistantAnOfferAndEveryIngredient) {
    static const ProduceWorkbenchConfig config{.Id = "bench_smelter",
        .ProduceResourcesNeeded = {{ResourceType::Metal, 2}, {ResourceType::Gear, 1}},
        .ProduceResourceType = ResourceType::MetalTier2,
        .ProduceAmountPerItem = 1,
        .ProduceBuildTimeSeconds = 8};
    WorkbenchState& state = SavedConstructs().WorkbenchStates.Add({config.Id, 0, {}});
    std::vector<ConstructSpawnPoint*> points;
    Scenes::FindAll(points, Inactive::Include);
    Own<Workbench> bench = Make<Workbench>(
        **FindBy(points, config.Id, &ConstructSpawnPoint::Id), nullptr, Make<ProduceCollectableOrderBehaviour>(config, nullptr));
    auto& order = dynamic_cast<ProduceCollectableOrderBehaviour&>(*bench->OrderBehaviour());
    bench->SetInteractable(true);
    bench->Start();
    auto& wallet = Services::Get<ResourceService>();
    wallet.Add(ResourceType::Metal, 7);
    wallet.Add(ResourceType::Gear, 2);
    Put({0, 0, 3});
    Run(3);
    EXPECT_FALSE(Tap("produceButton")) << "no order is offered";
    order.SetProduceAmount(3);
    EXPECT_FALSE(Tap("produceButton")) << "a gear is missing";

    // The lock is set before the missing gear arrives, so from here on nothing else can hold the
    // button back. The overhead itself stays visible.
    order.SetCharacterLocked(true);
    wallet.Add(ResourceType::Gear, 1);
    Run(1);
    EXPECT_TRUE(bench->IsOverheadShown());
    EXPECT_FALSE(Tap("produceButton")) << "it is locked";

    order.SetCharacterLocked(false);
    Run(1);
    ASSERT_TRUE(Tap("produceButton"));
    EXPECT_EQ(state.ProducingAmount, 3);
    // 7 - 3 * 2 = 1 metal and 3 - 3 * 1 = 0 gears remain, so the whole offer is paid at the start
    // of the order.
    EXPECT_EQ(Wallet(ResourceType::Metal), 1);
    EXPECT_EQ(Wallet(ResourceType::Gear), 0);
    bench->Stop();
}

TEST_F(ConstructTest, TheNextBatWaitsForThePlayersLevel) {
    SavedConstructs().WorkbenchStates.Add({"bench_tool", 0, {}});
    // The wallet gets the exact price of the first upgrade, so an empty plank count shows that it
    // was paid.
    for (auto [type, amount] : GetConstructConfigs().GetUpgradeResourcesNeeded(1)) Services::Get<ResourceService>().Add(type, amount);
    Add("bench_tool");
    for (int level : {0, 1}) {
        Service().PlayerLevelUnlockService().UpdateCurrentPlayerLevel(level);
        // The player leaves the area and comes back, so each level is tried with a fresh visit.
        Put({0, 0, 0});
        Put({0, 0, 3});
        Run(1);
        EXPECT_TRUE(Constructs().GetById("bench_tool")->IsOverheadShown());
        EXPECT_EQ(Tap("upgradeButton"), level == 1);
        EXPECT_EQ(Wallet(ResourceType::Plank) == 0, level == 1);
    }
}

// More planks are recorded than the site asks for, and the surplus must not block it. The tap then
// takes only the 6 screws that are still due, 50 - 44.
TEST_F(ConstructTest, ASiteThatWasPaidAtAHigherPriceCanBeFinished) {
    AddEnteredAmount(FindOrAddConstructionState("room_bed"), ResourceType::Plank, 99);
    Services::Get<ResourceService>().Add(ResourceType::Screw, 50);
    Put({0, 0, 3});
    Add("room_bed");
    ASSERT_TRUE(Tap("addButton"));
    EXPECT_EQ(Wallet(ResourceType::Screw), 44);
    Run(1);
    const TimerState& timer = *SavedConstructs().FindConstructionState("room_bed")->TimerState;
    // Two notifications are planned while the building runs. They must be gone when the timer has
    // ended, at the latest 12.5 s after the tap.
    EXPECT_EQ(timer.NotificationsId.size(), 2u);
    Run(11);
    EXPECT_TRUE(timer.NotificationsId.IsAbsent());
    ASSERT_TRUE(Tap("completeButton"));
    EXPECT_TRUE(SavedConstructs().IsWorkbenchConstructed("room_bed"));
}

// Only a saved record brings a construct back at the start: the stash has one, the smelter has
// none.
TEST_F(ConstructTest, WhatIsBuiltStaysAlthoughTheStoryHasNotBroughtItYet) {
    SavedConstructs().WorkbenchStates.Add({"stash_1", 0, {}});
    Constructs().OnStart();
    EXPECT_NE(Constructs().GetById("stash_1"), nullptr);
    EXPECT_EQ(Constructs().GetById("bench_smelter"), nullptr);
}

// Both resources are already covered, so there is nothing to add and no building time to wait for.
// The complete button has to be there as soon as Add returns.
TEST_F(ConstructTest, ASiteThatNeedsNothingMoreIsFinishedAtOnce) {
    for (ResourceType type : {ResourceType::Plank, ResourceType::Screw}) AddEnteredAmount(FindOrAddConstructionState("room_bed"), type, 99);
    Put({0, 0, 3});
    Add("room_bed");
    ASSERT_TRUE(Tap("completeButton"));
    EXPECT_TRUE(SavedConstructs().IsWorkbenchConstructed("room_bed"));
}

// The metal fills the pile first, so the planks of the delivery have no slots although they stand first in the record.
TEST_F(ConstructTest, AFullStashOfTwoResourcesPaysEachUnitOnce) {
    // Room for 20 units follows from the numbers: 12 metal and the first 5 planks make 17, so 3
    // more planks fit and the count ends at 8.
    StashState& stash = SavedConstructs().StashState;
    stash.StashedByType[ResourceType::Plank] = 0;
    stash.StashedByType[ResourceType::Metal] = 12;
    stash.GatherType = ResourceType::Plank;
    SavedConstructs().WorkbenchStates.Add({"stash_1", 0, {}});
    Add("stash_1");
    Run(3);
    stash.LastIncomeTimeStamp = 0; // a second van, of whose five planks only three fit
    Run(3);
    EXPECT_EQ(stash.StashedByType[ResourceType::Plank], 8);
    EXPECT_FALSE(Constructs().IsAnyInteracted()) << "a stash far away would hold back every automatic ad";

    // One step beside the pile is close enough to collect. Both counts must reach the wallet in
    // full, although not every plank had a slot of its own at first.
    Put(Constructs().GetById("stash_1")->PilePivot().Position() + Vector3(1, 0, 0));
    Run(6);
    EXPECT_TRUE(Constructs().IsAnyInteracted());
    EXPECT_EQ(Wallet(ResourceType::Plank), 8);
    EXPECT_EQ(Wallet(ResourceType::Metal), 12);
    for (const auto& [type, count] : stash.StashedByType) EXPECT_EQ(count, 0);
}

// Looks that no construct of the city uses.
class ConstructLookTest : public PlayerStage {
protected:
    std::string MoreThings() const override {
        return R"({from: construct, at: [0, 0, 15], WorkbenchView: {currentAnimationType: New, tweenSequenceController: show},
                children: [{name: show, from: offer_part}]},
            {from: charge_gate_view, at: [0, 0, -15], set: {body/disabledVisual/haulingConstructionView: {HaulingConstructionView: {
                shakesByType: [{Type: Explosive, Shake: [{HasFinalChange: true, MovementTime: 0.3, FinalAngle: [0, 0, 10], FinalPositionY: 0.5}]}]
            }}}})";
    }

    // Picks the one of the two views whose hauling part is present or absent, as asked. Both come
    // from MoreThings, so the search finds one.
    static WorkbenchView& View(bool isHauled) {
        std::vector<WorkbenchView*> views;
        Scenes::FindAll(views, Inactive::Include);
        return **std::ranges::find(views, isHauled, [](WorkbenchView* view) { return view->HaulingConstructionView() != nullptr; });
    }

    static Object& Child(const Component& parent, std::string_view name) {
        auto children = parent.GetObject().Children();
        return **FindBy(children, name, &Object::Name);
    }
};

TEST_F(ConstructLookTest, ABuildingShowOfClipsRunsWhileTheTimerDoes) {
    WorkbenchView& view = View(false);
    auto isShownSoon = [&] { return Run(1), Child(view, "show").IsActiveSelf(); };
    EXPECT_FALSE(isShownSoon());
    view.AnimateStartBuilding();
    EXPECT_TRUE(isShownSoon());
    view.AnimateStopBuildingAnimation();
    EXPECT_FALSE(isShownSoon());
}

// The first pass plays the parts one by one, the second restores them from the saved amount, and
// both must end in the same pose. There is one shake for five parts, and the deck still ends at
// 0.5 and 10 degrees, not at five times that.
TEST_F(ConstructLookTest, AHauledSiteIsRestoredInThePoseItSettledInto) {
    HaulingConstructionView& site = *View(true).HaulingConstructionView();
    Object& deck = Child(site, "shakeParent");
    ConstructionState state;
    AddEnteredAmount(state, ResourceType::Explosive, 5); // more parts than it has animations
    for (bool isRestored : {false, true}) {
        // Puts the deck back to zero, or the second pass would pass with the pose that the first
        // one left behind.
        deck.SetLocalPosition({});
        deck.SetLocalRotation({});
        if (isRestored)
            site.InitAllItems(state);
        else
            for (int index = 0; index < 5; ++index) site.ApplyNextAnimation(ResourceType::Explosive, index);
        Run(1);
        EXPECT_NEAR(deck.LocalPosition().y, 0.5f, 0.001f) << isRestored;
        EXPECT_NEAR(ToEuler(deck.LocalRotation()).z, 10, 0.1f) << isRestored;
    }
}

} // namespace

} // namespace Vantor
