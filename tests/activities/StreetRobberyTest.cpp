/*
 * Tests spraying a wall on a stage with a player: when it starts, what it blocks meanwhile and
 * what is left afterwards. The stage adds one robbery point called "wall", which has to be
 * switched on before standing near it starts anything. The last test uses a service of its own to
 * make requests before the scene is added.
 */
#include "activities/street_robbery/StreetRobberyService.h"
#include "core/utility/Fading.h"
#include "player/vehicles/PlayerCarEnterer.h"
#include "support/PlayerStage.h"

namespace Vantor {

namespace {

class StreetRobberyTest : public PlayerStage {
protected:
    std::string MoreThings() const override { return "{from: graffiti_place, at: [5, 0, -5], RobberySpawnPoint: {id: wall}}"; }

    static StreetRobberyService& Robbery() { return Services::Get<StreetRobberyService>(); }

    static void StandAtTheWall() { Put({5, 0, -3.7f}); }
};

TEST_F(StreetRobberyTest, AQuestsWallIsSprayedOnceAndGoesLater) {
    StandAtTheWall();
    EXPECT_FALSE(Robbery().IsHackingRunning());
    int sprayed = 0;
    Robbery().ItemRobbed.Subscribe(Me(), [&](const ItemRobEventArgs& robbed) {
        ++sprayed;
        Robbery().DisableAfterDelay(robbed.SpawnPoint->Id(), 5);
        // The later request must not extend the first: the wall is still there after 4.5 s and
        // gone after 5.5 s, not after 50.
        Robbery().DisableAfterDelay(robbed.SpawnPoint->Id(), 50);
    });
    Robbery().SetRobberyPointActive("wall", true);
    ASSERT_TRUE(RunUntil([&] { return sprayed == 1; }, 5));
    Run(4.5f);
    EXPECT_FALSE(Robbery().FindItem("wall")->IsRobbable());
    Run(1);
    EXPECT_EQ(Robbery().FindItem("wall"), nullptr);
    // The player has stood at the wall all the time, and it still was not sprayed again.
    EXPECT_EQ(sprayed, 1);
}

TEST_F(StreetRobberyTest, NoCarCanBeEnteredMeanwhileAndABanStaysAfterwards) {
    const Holds& bans = Service().CarEnterer().EnteringForbidden;
    for (bool isBanned : {false, true}) {
        // Holds the ban until the end of this pass, so the last check sees whether spraying
        // released its own hold and left this one.
        Undo ban = Service().SetTransportEnterAllowed(!isBanned); // as before the story's first car
        Robbery().SetRobberyPointActive("wall", true);
        StandAtTheWall();
        ASSERT_TRUE(Robbery().IsHackingRunning());
        EXPECT_TRUE(bans.Any());
        ASSERT_TRUE(RunUntil([] { return !Robbery().IsHackingRunning(); }, 5));
        Robbery().SetRobberyPointActive("wall", false);
        Run(4);
        EXPECT_EQ(bans.Any(), isBanned);
    }
}

TEST_F(StreetRobberyTest, AWallThatGoesInMidSprayGivesThePlayerBack) {
    Robbery().SetRobberyPointActive("wall", true);
    StandAtTheWall();
    ASSERT_TRUE(Robbery().IsHackingRunning());
    Robbery().SetRobberyPointActive("wall", false);
    // Moving at speed again shows that the interrupted spraying has let go of the player.
    Hold({1, 0}, 1);
    EXPECT_GT(Speed(), 5);
    EXPECT_THAT(Errors, testing::IsEmpty());
}

TEST_F(StreetRobberyTest, WhatQuestsAskForBeforeThePartIsLoadedIsKept) {
    StreetRobberyService service;
    service.Unlock();
    service.SetRobberyPointActive("wall", true);
    service.SetRobberyItemProgress("wall", 0.4f);
    service.StartQuest("wall");
    // Has to follow the requests: the item does not exist for this service before, so progress and
    // quest must be remembered and applied here.
    service.AddScene(Scenes::Active());
    const Object& item = Ref(service.FindItem("wall"))->GetObject();
    // The saved progress of 0.4 shows as the visibility of the cracked object.
    EXPECT_EQ(Visibility(*item.FindChild("visualObjectCracked")), 0.4f);
    EXPECT_TRUE(item.FindChild("questAreaZone")->IsActiveSelf());
}

} // namespace

} // namespace Vantor
