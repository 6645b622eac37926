/*
 * Follows the player's death, healing and skills into other services: which level parts are
 * loaded, whether the joystick appears, what is saved and which listeners hear of a skill. Deaths
 * are caused by damage far above the player's health, and time has to pass before the other
 * services have reacted.
 */
#include "hud/controls/UIJoystick.h"
#include "platform/device/Input.h"
#include "platform/ui/Canvas.h"
#include "player/hub/PlayerSkillBlocker.h"
#include "ui/root/UISystem.h"
#include "units/widgets/CircleProgressBar.h"
#include "world/streaming/LevelStreamingDirector.h"

#include "support/PlayerStage.h"

using namespace Vantor;
using testing::ElementsAre;

namespace {

class ServiceTest : public PlayerStage {};

TEST_F(ServiceTest, AllPartsAreActiveWhileThePlayerIsDead) {
    auto& parts = Services::Get<LevelStreamingService>();
    EXPECT_FALSE(parts.IsLevelPartLoaded(FarPart));
    Units().TakeDamage({.Receiver = Me(), .Damage = 1000});
    Run(3);
    EXPECT_TRUE(parts.IsLevelPartLoaded(FarPart));
    Units().Revive(Me());
    Units().SetAlive(Me());
    // Returning to life must release the far part again, which may take a few seconds.
    EXPECT_TRUE(RunUntil([&] { return !parts.IsLevelPartLoaded(FarPart); }, 5));
    EXPECT_THAT(Errors, testing::IsEmpty());
}

TEST_F(ServiceTest, TheStickFollowsThePlayersDeathAndRevival) {
    const Object& ring = *UISystem::Get<UIJoystick>().GetObject().FindChild("background");
    // Lifting the finger first ends any touch left from an earlier call, so the second phase is a
    // fresh press. An active ring with zero alpha does not count as shown.
    auto comesUnderFinger = [&] {
        for (TouchPhase phase : {TouchPhase::Ended, TouchPhase::Began}) {
            Input::Put({0, {900, 500}, phase});
            Run(0.1f);
        }
        return ring.IsActiveSelf() && ring.Get<AlphaGroup>().Alpha() > 0;
    };
    EXPECT_TRUE(comesUnderFinger());
    Units().TakeDamage({.Receiver = Me(), .Damage = 1000});
    Run(3); // the stick fades in the slow motion of a death
    EXPECT_FALSE(comesUnderFinger());
    Units().Revive(Me());
    EXPECT_TRUE(comesUnderFinger());
}

TEST_F(ServiceTest, HealsByAShareAndSavesTheToolLevel) {
    Units().SetMaxHealth(Me(), 200);
    // The share refers to the maximum: 25% of 200 is 50, added to the 100 that raising the maximum
    // left unchanged.
    Service().IncreaseHealth(25);
    EXPECT_EQ(Units().GetHealth(Me()), 150);
    Service().UpgradeToolLevelAndSaveState();
    EXPECT_EQ(Service().ToolLevel(), 1);
    // The file may be looked for only once its replacement has finished.
    Files::FinishReplacing();
    EXPECT_TRUE(std::filesystem::exists(Saves / "save.dat"));
    EXPECT_FALSE(Service().CircleProgressBar().IsActiveSelf());
}

TEST_F(ServiceTest, ASkillUnblocksItsListeners) {
    struct Listener final : IBlockableSkillListener {
        PlayerSkillType SkillType() const override { return PlayerSkillType::BoatSteer; }

        void Block() override { Told.push_back("block"); }

        void Unblock() override { Told.push_back("unblock"); }

        std::vector<std::string> Told;
    } early, late;

    auto skills = Make<PlayerSkillBlocker>();
    // A listener is told the current state on joining. The early one hears of the block, then
    // nothing about the other skill, then the release; the late one hears only the release.
    skills->InitAndAddBlocker(early);
    skills->Unlock(PlayerSkillType::RobCitizen);
    EXPECT_TRUE(skills->IsLocked(PlayerSkillType::BoatSteer));
    skills->Unlock(PlayerSkillType::BoatSteer);
    skills->InitAndAddBlocker(late);
    EXPECT_FALSE(skills->IsLocked(PlayerSkillType::BoatSteer));
    EXPECT_THAT(early.Told, ElementsAre("block", "unblock"));
    EXPECT_THAT(late.Told, ElementsAre("unblock"));
}

} // namespace
