/*
 * Tests the daily quests in three parts: the pools that quests are drawn from, the goals and
 * rewards by cycle, and the choice of the tracked quest. The pool tests unlock ids and skills
 * first and then draw from slot 0. The switcher tests report quest states one by one and check the
 * tracked index after each step, so the order of their calls matters.
 */
#include "activities/daily_quests/PoolCollection.h"
#include "activities/daily_quests/TrackedIndexSwitcher.h"

#include <gmock/gmock.h>

namespace Vantor {
namespace {

// Treat the returned reference as good until the next quest is added to the same slot.
DailyQuestConfig& AddDaily(DailyQuestsConfig& config, int slot, std::string id) {
    DailyQuestConfig& quest = config.DailyConfigsBySlots[slot].Configs.emplace_back();
    quest.Id = std::move(id);
    return quest;
}

TEST(DailyPoolTest, EachRoundDrawsEveryQuestOnceAndEndsWithAnotherOne) {
    DailyQuestsConfig config;
    const std::vector<std::string> ids{"a", "b", "c"};
    for (const std::string& id : ids) AddDaily(config, 0, id);
    PoolCollection pools(config);
    pools.UnlockIds(ids);
    // Unlocking again must not put a quest into the pool twice, or a round of three draws would
    // miss one.
    pools.UnlockIds(ids);
    std::string lastBefore;
    // A free shuffle of three quests would repeat the last one in about a third of the rounds, so
    // 50 rounds are all but certain to show it.
    for (int round = 0; round < 50; ++round) {
        std::vector<std::string> drawn{pools.PopQuest(0), pools.PopQuest(0), pools.PopQuest(0)};
        EXPECT_THAT(drawn, testing::UnorderedElementsAreArray(ids));
        EXPECT_NE(std::exchange(lastBefore, drawn.back()), drawn.back());
    }
}

TEST(DailyPoolTest, AQuestWaitsForAllItsSkillsAndAOneTimerNeverReturns) {
    DailyQuestsConfig config;
    AddDaily(config, 0, "again");
    DailyQuestConfig& once = AddDaily(config, 0, "once");
    once.IsOneTimer = true;
    // Completing "once" is what unlocks "again"; until then "again" is in no pool.
    once.UnlockDailiesAfter = {"again"};
    once.RequiredPlayerSkills = {PlayerSkillType::Parkour, PlayerSkillType::Graffiti};
    const std::vector<std::string> ids{"unknown", "once"};

    PoolCollection pools(config);
    // The unknown id is passed over, and "once" stays out of the pool until both skills are there.
    pools.UnlockIds(ids);
    pools.UnlockType(PlayerSkillType::Parkour);
    EXPECT_TRUE(pools.IsEmpty(0));
    pools.UnlockType(PlayerSkillType::Graffiti);
    EXPECT_FALSE(pools.IsEmpty(0));

    pools.CompleteQuest("once"); // still among the draws, as after a level start
    // Unlocking must not bring back the completed quest. The one quest left is then drawn every
    // time, although it follows itself.
    pools.UnlockIds(ids);
    for (int draw = 0; draw < 5; ++draw) EXPECT_EQ(pools.PopQuest(0), "again");
}

TEST(DailyConfigTest, LaterCyclesUseTheLastEntries) {
    DailyQuestsConfig config;
    for (auto& slot : config.DailyConfigsBySlots) slot.QuestsAmounts = {1, 2};
    config.StashResourceRewards = {50, 75};
    // The goal is the sum over the slots: 3 for one quest each and 6 for two. Cycle -1 counts as
    // the first, and cycle 9 takes the last entry.
    for (auto [cycle, goal, reward] : {std::tuple(-1, 3, 50), {0, 3, 50}, {1, 6, 75}, {9, 6, 75}}) {
        EXPECT_EQ(config.GetStashQuests(cycle), goal);
        EXPECT_EQ(config.GetStashResourceReward(cycle), reward);
    }
}

TEST(DailySwitcherTest, MovesOnAroundTheSlotsUntilNoneIsLeftAndToTheNextNewQuest) {
    DailyQuestsState state{.TrackedQuestIndex = 2};
    TrackedIndexSwitcher switcher(state);
    switcher.SetQuestStatus(1, QuestStatus::Standby);
    switcher.SetQuestStatus(2, QuestStatus::Standby);
    // Slot 2 is the saved choice, but the quest line stays tracked until automatic switching is
    // on.
    EXPECT_EQ(switcher.CurrentTrackedIndex(), TrackedIndexSwitcher::QuestLine);
    switcher.EnableAutoSwitcher();
    EXPECT_EQ(switcher.CurrentTrackedIndex(), 2);
    switcher.SetQuestStatus(2, QuestStatus::Completed);
    // From slot 2 the search wraps round, passes slot 0, which has no quest yet, and ends at slot
    // 1.
    EXPECT_EQ(switcher.CurrentTrackedIndex(), 1);
    switcher.SetQuestStatus(1, QuestStatus::Completed);
    EXPECT_EQ(switcher.CurrentTrackedIndex(), TrackedIndexSwitcher::NoQuestLeft);
    EXPECT_EQ(state.TrackedQuestIndex, -1);
    // With none left, a new quest is taken up at once.
    switcher.SetQuestStatus(0, QuestStatus::Standby);
    EXPECT_EQ(switcher.CurrentTrackedIndex(), 0);
    switcher.DisableAutoSwitcher();
    EXPECT_EQ(switcher.CurrentTrackedIndex(), TrackedIndexSwitcher::QuestLine);
}

TEST(DailySwitcherTest, ARunningQuestBorrowsTheTrackingUnlessThePlayerChoseOtherwise) {
    DailyQuestsState state;
    TrackedIndexSwitcher switcher(state);
    switcher.SetQuestStatus(0, QuestStatus::Standby);
    switcher.SetQuestStatus(1, QuestStatus::Running);
    switcher.DisableAutoSwitcher(); // as after each step of the quest line
    EXPECT_EQ(switcher.CurrentTrackedIndex(), 1);
    switcher.TemporaryDisableQuestActivity();
    // Reporting the same run again must not take the tracking back from the player.
    switcher.SetQuestStatus(1, QuestStatus::Running);
    EXPECT_EQ(switcher.CurrentTrackedIndex(), TrackedIndexSwitcher::QuestLine);
    switcher.SetQuestStatus(1, QuestStatus::Standby);
    EXPECT_EQ(switcher.CurrentTrackedIndex(), TrackedIndexSwitcher::QuestLine);

    // The player's choice held for that one run; a new run borrows the tracking again.
    switcher.SetQuestStatus(1, QuestStatus::Running);
    EXPECT_EQ(switcher.CurrentTrackedIndex(), 1);
    switcher.SetQuestStatus(1, QuestStatus::Standby);
    EXPECT_EQ(switcher.CurrentTrackedIndex(), 0);

    // Switching the automatic on and off must not take the tracking from a running quest.
    switcher.SetQuestStatus(0, QuestStatus::Running);
    switcher.EnableAutoSwitcher();
    switcher.DisableAutoSwitcher();
    EXPECT_EQ(switcher.CurrentTrackedIndex(), 0);
}

} // namespace
} // namespace Vantor
