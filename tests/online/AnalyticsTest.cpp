/*
 * Checks the texts of analytics events and the counters behind them: quest times, tutorial steps,
 * ad numbers, sessions and play time, and the numbering of main quests. Most tests change the
 * registered state objects directly, call AnalyticsService or let time run, and compare what
 * TakeSent returns. The fixture's start already sends loading_start, so tests take or drop that
 * event first. TwoChapters supplies a small quest line with known sizes for the numbering.
 */
#include "Online.h"

#include "online/analytics/QuestLineAnalytics.h"
#include "online/analytics/QuestTimeController.h"
#include "online/analytics/RepeatedAdInteractionTracker.h"

using namespace Vantor;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

namespace {

TEST(QuestTimeTest, TheLastQuestIsTheLaterOfTheGreatestTimes) {
    QuestTimeController times;
    // A negative time doesn't count as set, in line with the -1 that GetTime gives for an unknown
    // id.
    times.SetTime("a", -2);
    EXPECT_EQ(times.TryGetLastId(), std::nullopt);
    for (const char* id : {"a", "b", "c"}) times.SetTime(id, 5);
    // Lowering "c" leaves "a" and "b" tied at 5, and the one set later wins.
    times.SetTime("c", 1);
    EXPECT_EQ(times.TryGetLastId(), "b");
    EXPECT_EQ(times.GetTime("d"), -1);
}

TEST_F(OnlineTest, EventsSayWhatHasHappened) {
    EXPECT_THAT(TakeSent(), ElementsAre(StartsWith("loading_start in_game_time=")));
    Register<IQuestLineAnalytics>(Make<ThirdQuest>());
    auto& analytics = Services::Get<AnalyticsService>();
    Services::Get<GameStateService>().GetGameState().DailyQuestsState.QuestsCompleted = 4;
    // The first tutorial step is measured from zero and so reports 12.5. The next is sent at 20
    // and reports 20 - 12.5 = 7.5.
    Services::Get<AnalyticsStateService>().GetAnalyticsState().PlayTimeInSeconds = 12.5f;

    analytics.SendStartMainQuest();
    analytics.SendStartMainQuest(); // once
    analytics.SendCompleteMainQuest();
    analytics.SendFailMainQuest();
    analytics.SendPlayerDeath();
    analytics.SendTutorialStep("start");
    // A repeated step is dropped and doesn't use up a number, so boss_killed becomes step 2.
    analytics.SendTutorialStep("start");
    Services::Get<AnalyticsStateService>().GetAnalyticsState().PlayTimeInSeconds = 20;
    analytics.SendTutorialStep("boss_killed");
    analytics.SendClothPurchase("Cap", "cap_red", 50, true);
    analytics.SendTalentsSystemStart();
    analytics.SendTalentsUpgrade("Luck", 2);
    EXPECT_THAT(TakeSent(), ElementsAre("quest_main_start quest_id=3_chapter_01_quest_03",
                                "quest_main_complete quest_id=3_chapter_01_quest_03 side_quests_count=4",
                                "quest_main_fail quest_id=chapter_01_quest_03", "player_death quest_id=chapter_01_quest_03 quest_number=3",
                                "tutorial_step step_name=start step_number=1 time_from_last_step_start=12.5",
                                "tutorial_step step_name=boss_killed step_number=2 time_from_last_step_start=7.5",
                                "clothing_purchase clothing_name=Cap productId=cap_red base_cost=50 sale=True", "start_skill_road",
                                "skill_road_upgrade skill_name=Luck skill_value=2"));
}

TEST_F(OnlineTest, AdsAreCounted) {
    TakeSent();
    auto& analytics = Services::Get<AnalyticsService>();
    RepeatedAdInteractionTracker<int> tracker;
    tracker.TrackIfNeeded(7, "place", "a");
    // The same key is reported once until RemoveTracking forgets it; the third call therefore
    // sends the second event.
    tracker.TrackIfNeeded(7, "place", "a");
    tracker.RemoveTracking(7);
    tracker.TrackIfNeeded(7, "place", "a");
    // The start carries the 2 of the latest interaction without raising it, while interstitials
    // have a count of their own and begin at 1.
    analytics.SendRewardedAdStart("place", "a");
    analytics.SendInterstitialAdStart("between", "b");
    EXPECT_THAT(TakeSent(), ElementsAre("ad_view_interaction ad_name=place placement_id=place placement_group=a ad_number=1",
                                "ad_view_interaction ad_name=place placement_id=place placement_group=a ad_number=2",
                                "ad_view_start ad_name=place placement_group=place placement_id=a ad_type=rewarded ad_number=2",
                                "ad_view_start ad_name=between placement_group=between placement_id=b ad_type=interstitial ad_number=1"));
}

TEST_F(OnlineTest, SessionsEndWithALongPause) {
    TakeSent();
    auto& analytics = Services::Get<AnalyticsService>();
    // Fetches the state anew at each use, because OverrideState below swaps the object and a kept
    // reference would still point at the old one.
    auto state = [] -> AnalyticsState& { return Services::Get<AnalyticsStateService>().GetAnalyticsState(); };
    Run(1);
    // Time passes, but play time stands still until StartPlayTime is called.
    EXPECT_EQ(state().PlayTimeInSeconds, 0);
    analytics.StartPlayTime();
    Run(30);
    EXPECT_EQ(state().SessionNumber, 1);
    EXPECT_NEAR(state().PlayTimeInSeconds, 30, 0.1);
    EXPECT_THAT(TakeSent(), IsEmpty());
    for (auto [minutes, session] : {std::pair(9, 1), {11, 2}}) {
        // Moving the timestamp back imitates a pause: 9 minutes keep the session, 11 begin a new
        // one.
        state().SessionLastFocusedTimestamp -= minutes * 60;
        Run(0.1f);
        EXPECT_EQ(state().SessionNumber, session);
    }

    // Play time was about 30 seconds and now passes the first minute, which sends one time_event,
    // already with the new session number.
    Run(32);
    EXPECT_THAT(
        TakeSent(), ElementsAre(testing::MatchesRegex("time_event time_in_game=5.* online=True average_fps=60 quest_id= session_num=2 "
                                                      "current_session_duration=.*")));
    Services::Get<AnalyticsStateService>().OverrideState(std::make_shared<AnalyticsState>()); // from the cloud
    // Counting has to go on in the replaced state, starting from its zero and not from the minute
    // played before.
    Run(2);
    EXPECT_NEAR(state().PlayTimeInSeconds, 2, 0.1);
}

// Each chapter holds 2 + 5 + 1 = 8 quests. All points into the Chapters array of the same object,
// so its pointers are good only while that object lives.
struct TwoChapters : Owner, IQuestLineProvider {
    TwoChapters() {
        for (ChapterConfig& chapter : Chapters) {
            chapter.PreQuests.resize(2);
            chapter.Quests.resize(5);
            chapter.PostQuests.resize(1);
            All.push_back(&chapter);
        }
    }

    std::span<const ChapterConfig* const> GetChapters() const override { return All; }

    std::span<const ChapterConfig* const> GetChaptersOfCity(int) const override { return All; }

    LevelQuestLineState& GetState() override { return State; }

    LevelQuestLineState& GetStateOfCity(int) override { return State; }

    // Throws so that a test fails if the numbering starts to rely on the loop's definition.
    const QuestLineLoopConfig& GetLoopDefinition() const override { throw InvalidOperation("Nobody asks for it"); }

    ChapterConfig Chapters[2];
    std::vector<const ChapterConfig*> All;
    LevelQuestLineState State;
};

TEST_F(OnlineTest, MainQuestsAreNumbered) {
    Register<IQuestLineProvider>(Make<TwoChapters>());
    // The reference is to the provider's own state, so changes made through it are what questLine
    // reads.
    LevelQuestLineState& state = Services::Get<IQuestLineProvider>().GetState();
    CityQuestLineAnalytics questLine;

    // Chapter 1, quest 3 gives 8 + 3 = 11, as the pre and post quests of the chapter before count
    // too. Past the last chapter, the quests completed in the loop are added: 16 + 4 = 20. Ids
    // count from one with two digits and take no notice of the loop, and a chapter of -1 gives
    // index 0.
    struct {
        int Chapter, Quest, InLoop, Index;
        std::string_view Id;
    } cases[] = {{0, 0, 0, 0, "chapter_01_quest_01"}, {1, 3, 0, 11, "chapter_02_quest_04"}, {2, 0, 4, 20, "chapter_03_quest_01"},
        {-1, 0, 0, 0, "chapter_00_quest_01"}}; // no game writes the last one

    for (const auto& [chapter, quest, inLoop, index, id] : cases) {
        state.ChapterIndex = chapter;
        state.QuestIndex = quest;
        state.LoopState.CompletedQuestCount = inLoop;
        EXPECT_EQ(questLine.GetCurrentQuestSequentialIndex(), index);
        EXPECT_EQ(questLine.GetCurrentQuestID(), id);
    }
}

} // namespace
