/*
 * Plays out fights between an armed player and dummies, and compares the times of shots, the
 * damage and the visible aiming aids with expected values. Most tests place dummies and walls,
 * call Arm, and then let time pass with RunTo or RecordShots, whose arguments are moments counted
 * from Arm and not durations. Run, in contrast, takes a duration. Turning and the target search
 * are also tested on their own, without a weapon.
 */
#include "core/utility/NumberExt.h"
#include "platform/data/Enums.h"
#include "player/attacker/DistanceTargeting.h"
#include "player/attacker/MovementAndRotationHandler.h"
#include "player/attacker/TargetSelectionRing.h"
#include "player/tools/IngameCircle.h"

#include "support/RangeStage.h"

using namespace Vantor;
using testing::ElementsAre;
using testing::FloatNear;
using testing::IsEmpty;

namespace {

class AttackerTest : public RangeStage {
protected:
    // The tolerance covers a few frames, since a shot can only fall on a frame.
    static auto At(float time, float tolerance = 0.07f) { return FloatNear(time, tolerance); }

    // Gives the first active component of this type, or null if there is none, so a null result
    // means that nothing of the kind is shown.
    template <class T> static T* Shown() {
        std::vector<T*> all;
        Scenes::FindAll(all, Inactive::Skip);
        return all.empty() ? nullptr : all.front();
    }
};

TEST(AimTurningTest, AHalfTurnTakesSeventeenFrames) {
    std::vector<float> gaps;
    // The count limit ends the loop should the heading never arrive.
    for (float heading = 0; AngleDistance(heading, 180) > 1e-3f && gaps.size() < 50;) {
        heading = MovementAndRotationHandler::TurnStep(heading, 180, 1 / 60.0f);
        gaps.push_back(AngleDistance(heading, 180));
    }
    ASSERT_EQ(gaps.size(), 17u);
    // The values fit a step of 15 percent of the gap plus 2 degrees: 180 - 27 - 2 = 151, then 151
    // - 22.65 - 2 = 126.35. The 1.02 degrees left after the 16th step are less than a full step,
    // so the 17th must stop at the target.
    EXPECT_NEAR(gaps[0], 151, 0.01f);
    EXPECT_NEAR(gaps[1], 126.35f, 0.01f);
    EXPECT_NEAR(gaps[15], 1.02f, 0.01f);
}

TEST_F(AttackerTest, GetsReadyAimsFiresAndCoolsDown) {
    Character& dummy = AddDummy({3, 0, -5});
    Arm({Gun("pistol")});
    std::vector<float> shots = RecordShots(3);
    ASSERT_THAT(shots, ElementsAre(At(1.13f), testing::_));
    // Measured from the first shot, so that its own deviation does not count against the pause
    // between the two.
    EXPECT_NEAR(shots[1] - shots[0], 1.2f, 0.07f);
    EXPECT_THAT(DamageTo(dummy), ElementsAre(10, 10));
    // The dummy's position serves as the direction to it, which holds while the player stands at
    // the origin.
    EXPECT_LT(Angle(Me().GetObject().Forward(), Vector3(3, 0, -5)), 1);
    EXPECT_LT(Distance(Shown<TargetAnimation>()->GetObject().Position(), {3, 0, -5}), 0.01f);
}

TEST_F(AttackerTest, ABurstSpendsARoundPerShotAndAShotgunOnePerSixPellets) {
    Character& dummy = AddDummy({0, 0, 1.6f});
    Arm({Gun("smg")});
    EXPECT_THAT(RecordShots(2), ElementsAre(At(1.13f), At(1.24f), At(1.35f)));
    Arm({Gun("shotgun")});
    // Six pellets leave as one entry here, while the damage below lists each of them.
    EXPECT_THAT(RecordShots(2), ElementsAre(At(1.13f)));
    EXPECT_THAT(DamageTo(dummy), ElementsAre(4, 4, 4, 4, 4, 4));
}

TEST_F(AttackerTest, EveryGunHitsAtArmsLengthWithAWallBehindThePlayer) {
    AddWall({0, 1, -0.6f}, {6, 4, 0.5f});
    Character& dummy = AddDummy({0, 0, 0.75f});
    for (const std::string& id : Content::Only<WeaponConfigCollection>().GetIds()) {
        for (auto [rarity, name] : MembersOf<Rarity>()) {
            Arm({{.WeaponID = id, .Rarity = rarity}});
            // Relies on Arm starting a new damage record. With hits of the previous gun still
            // listed, the condition would hold at once.
            EXPECT_TRUE(RunUntil([&] { return !DamageTo(dummy).empty(); }, 3.6f)) << id << " " << name;
            // Disarming before the wait keeps lingering damage from being credited to the next
            // gun.
            Arm({});
            Run(8); // until burns and puddles have ended
        }
    }
}

TEST_F(AttackerTest, APiercingShotHitsOnceAtAnyDistanceAlongAWall) {
    AddWall({0.6f, 1, 0}, {0.4f, 4, 30});
    for (float distance : {0.7f, 1.0f, 1.3f, 1.6f, 2.0f, 5.0f}) {
        Character& dummy = AddDummy({0, 0, distance});
        Arm({Gun("rifle", Rarity::Uncommon)});
        Run(2.5f);
        EXPECT_EQ(DamageTo(dummy).size(), 1u) << distance;
        // The dummy has to go before the next distance, or the nearer one would remain the target
        // and stand in the way.
        Units().RemoveUnit(dummy);
        dummy.GetObject().Destroy();
    }
}

TEST_F(AttackerTest, TheStickCancelsAimingAndSkipsTheEndOfTheCooldown) {
    AddDummy({0, 0, 5});
    auto touchStick = [this] {
        Finger.Hold({0, 1});
        Run(0.05f);
        Finger.Hold({});
    };
    Arm({Gun("shotgun")}); // cools down for 1.2 s
    RunTo(0.9f);
    touchStick();
    // Aiming starts over when the stick is let go at 0.95 and takes 0.6 s, which gives 1.55
    // instead of the usual 1.13.
    ASSERT_THAT(RecordShots(1.7f), ElementsAre(At(0.95f + 0.6f)));
    touchStick(); // too early to count
    // The touch ends at about 1.75, early in the cooldown, so the full 1.2 s pass before aiming
    // begins: 1.55 + 1.2 + 0.6 = 3.35.
    ASSERT_THAT(RecordShots(3.5f), ElementsAre(At(1.55f + 1.2f + 0.6f)));
    RunTo(4.15f);
    touchStick();
    // The cooldown would last until 4.55, but the touch that ends at 4.2 cuts off the rest, so the
    // shot comes at 4.8 and not at 5.15.
    EXPECT_THAT(RecordShots(5), ElementsAre(At(4.2f + 0.6f)));
}

TEST_F(AttackerTest, AThrownGrenadeLeavesTheHandBeforeItIsPaidFor) {
    Character& dummy = AddDummy({0, 0, 6});
    Arm({Gun("grenade")});
    RunTo(1.35f);
    EXPECT_TRUE(Shown<WeaponView>());
    RunTo(1.6f);
    EXPECT_FALSE(Shown<WeaponView>());
    // The shot is recorded at 1.8, although the weapon has been out of the hand since 1.6 at the
    // latest.
    EXPECT_THAT(RecordShots(3.5f), ElementsAre(At(1.8f)));
    ASSERT_THAT(DamageTo(dummy), ElementsAre(40));
    EXPECT_THAT(Hits[0].Time, At(1.47f + 0.8f + 1));
}

TEST_F(AttackerTest, NothingOfTheAimIsLeftWhenTheFightEnds) {
    AddDummy({0, 0, 8});
    AddWall({0, 1, 20}, {20, 10, 1});
    Arm({Gun("rifle")});
    RunTo(0.75f); // shortly before the shot
    SniperLineView* line = Shown<SniperLineView>();
    Object& beam = *line->GetObject().FindChild("lineRenderer");
    ASSERT_TRUE(beam.IsActiveSelf());
    EXPECT_EQ(beam.Get<MeshRenderer>().Materials()[0]->Name, "aim_attack");
    // The far end of the line is at local z = 1. It must reach the dummy at 8 and not run on to
    // the wall at 20.
    EXPECT_NEAR(line->GetObject().PointToWorld({0, 0, 1}).z, 8.1f, 0.3f);

    Undo held = Service().Disable();
    Run(1);
    EXPECT_FALSE(beam.IsActiveSelf());
    EXPECT_FALSE(Shown<WeaponView>());
    EXPECT_FALSE(Shown<TargetAnimation>());
    // The circle's object stays active and only its renderer is switched off, so a null check as
    // above would not do.
    EXPECT_FALSE(Shown<IngameCircle>()->GetObject().Get<MeshRenderer>().IsEnabled());
    EXPECT_THAT(Hits, IsEmpty());
}

TEST_F(AttackerTest, TheSearchTakesTheNearestEnemyInSightInsideTheArea) {
    Character &covered = AddDummy({0, 0, 5}), &open = AddDummy({6, 0, 0});
    AddDummy({1, 0, 1}, 100, UnitRole::Neutral);
    AddWall({0, 1, 3}, {2, 4, 0.5f});
    Run(0.1f);
    DistanceTargeting seeing(Me(), UnitRole::Enemy, 10, true), blind(Me(), UnitRole::Enemy, 10, false),
        near(Me(), UnitRole::Enemy, 5.5f, true);
    // The neutral unit is nearest but has the wrong role. The wall hides the enemy at 5, which
    // leaves the one at 6; the blind search takes the one at 5.
    EXPECT_EQ(seeing.FindTarget(false), &open);
    EXPECT_EQ(blind.FindTarget(false), &covered);
    EXPECT_EQ(near.FindTarget(false), nullptr);
    // The flag lifts the limit of 5.5 but not the need for sight, or the covered enemy would be
    // found.
    EXPECT_EQ(near.FindTarget(true), &open);
    EXPECT_FALSE(seeing.CanTarget(covered));
    EXPECT_FALSE(near.CanTarget(open));
    SetAreaActive(false);
    Run(0.1f);
    EXPECT_EQ(blind.FindTarget(false), nullptr);
}

} // namespace
