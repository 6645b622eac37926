/*
 * Tests when the offer of robbery missions is renewed, kept or repaired. Config, Assets and State
 * are handed to the generator, and the tests change State directly to age an offer or spoil a
 * mission. Init is called again to stand for entering a level.
 */
#include "activities/robbery_missions/RobberyMissionGenerator.h"
#include "platform/time/Clock.h"

#include <cmath>
#include <gtest/gtest.h>

namespace Vantor {
namespace {

struct MissionOffer : testing::Test {
    // Dates the offer back by so many minutes.
    void Age(double minutes) {
        constexpr double day = 86400;
        double now = std::chrono::duration<double>(Clock::DeviceLocal().time_since_epoch()).count();
        // Just the time of day is saved: 31 minutes before 00:10 is 85140 s, or 23:39 of the day
        // before.
        State.LastMissionsGenerationTimeInSeconds = std::fmod(now - minutes * 60, day);
    }

    RobberyMissionsConfig Config{.IslandConfigs = {{90, {{"1", "DAY", {}, 10, 100}}}}, .IntroCinematicId = ""};
    RobberyMissionsAssets Assets;
    RobberyMissionsState State;
    // Declared last because it is built from the three members above.
    RobberyMissionGenerator Generator{Config, Assets, State, [] {}};
};

TEST_F(MissionOffer, IsRenewedAfterItsIntervalAcrossMidnightToo) {
    Generator.Init(1);
    ASSERT_EQ(Generator.CreateMissionsModel().size(), 3u);
    EXPECT_FALSE(Generator.IsMissionStarted());
    for (auto [minutes, isDue] : {std::pair(29.0, false), {31.0, true}, {23.9 * 60, true}}) { // the last is a later time of day than now
        Age(minutes);
        EXPECT_EQ(Generator.UpdateMissions(), isDue) << minutes;
    }
}

TEST_F(MissionOffer, KeepsTheRunningMissionOnItsIsland) {
    Generator.Init(1);
    Generator.SaveMissionAndHomeSceneIndexes(2, 1);
    Age(45);
    // The offer is overdue, but the running mission must survive entering its level. It is
    // replaced on the return to level 1, after completion.
    Generator.Init(90);
    EXPECT_TRUE(RobberyMissionGenerator::IsMissionLevel(State, 90));
    Generator.CompleteCurrentMission();
    EXPECT_TRUE(Generator.CreateMissionsModel()[2].IsCompleted);
    Generator.Init(1);
    EXPECT_FALSE(Generator.CreateMissionsModel()[2].IsCompleted);
}

TEST_F(MissionOffer, ReplacesMissionsThatNoLongerExist) {
    Generator.Init(1);
    // The config has a single layout, so 7 does not exist. The offer is not aged, so its interval
    // cannot be the cause of the replacement.
    State.CurrentMissions[1].MissionLayout = 7;
    Generator.Init(1);
    EXPECT_EQ(Generator.CreateMissionsModel()[1].Title, "DAY");
}

} // namespace
} // namespace Vantor
