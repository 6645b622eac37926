/*
 * Checks when the player's fight begins and ends, and what depends on it: the gun, climbing, loot
 * and health. The weapon is a stub that does no harm, so all damage comes from TakeDamage calls in
 * the tests. Two stub searches stand for enemies coming and going: a test sets Near or Far and
 * runs frames to let the combat state follow. Health changes with time, so those tests compare it
 * after set durations.
 */
#include "core/time/GameTimeService.h"
#include "player/combat/PlayerCombatController.h"
#include "player/interactions/PlayerResourceSuckingController.h"
#include "player/movement/ClimbStates.h"
#include "player/tools/PlayerRangedAttackerTool.h"
#include "ui/developer/DebugStateService.h"

#include "support/PlayerStage.h"

using namespace Vantor;

namespace {

// Ready at any time but without effect, so the tool has a complete weapon while the tests alone
// decide what happens.
struct NoAttacker final : IAttacker {
    float TimeToSwitchTargets() const override { return 1; }

    bool FinishedWithTarget() const override { return false; }

    bool CanRotate() const override { return true; }

    bool IsReady() const override { return true; }

    void Run(bool) override {}

    void ShowWeaponInstant() override {}

    void HideWeaponInstant() override {}

    void StartAttacking() override {}

    void StopAttacking() override {}

    void SetTarget(IUnitView&) override {}

    void Stop() override {}

    void StartReload() override {}

    void EndReload() override {}

    void DeInit() override {}
};

// Returns whatever the test has put into Found and ignores distance and sight. Null, the initial
// value, means that no enemy is there.
struct Lookout final : ITargeting {
    IUnitView* FindTarget(bool) override { return Found; }

    bool CanTarget(const IUnitView&) const override { return true; }

    IUnitView* Found = nullptr;
};

// The player with a gun, and a bandit that appears and disappears.
class CombatTest : public PlayerStage {
protected:
    void SetUp() override {
        PlayerStage::SetUp();
        Enemy = &Clone(Content::Get<Bandit>("bandit"), Pose{{5, 0, 5}});
        auto near = Make<Lookout>(), far = Make<Lookout>();
        // The plain pointers have to be taken before the searches are moved into the weapon. They
        // are valid only as long as the tool keeps that weapon.
        Near = near.get(), Far = far.get();
        Gun().ChangeWeapon({WeaponAnimationType::OneHanded, Make<NoAttacker>(), Make<Lookout>(), std::move(near), std::move(far)});
        App::RunFrame();
    }

    static PlayerRangedAttackerTool& Gun() { return Service().RangedAttacker(); }

    static PlayerCombatController& Combat() { return Service().CombatController(); }

    Bandit* Enemy = nullptr;
    Lookout *Near = nullptr, *Far = nullptr; // the searches that start and that sustain a fight
};

TEST_F(CombatTest, GoesOnForASecondAfterTheLastEnemy) {
    EXPECT_FALSE(Gun().ShouldBeActive());
    Far->Found = Enemy; // too far to begin
    Run(0.5f);
    EXPECT_FALSE(Combat().InCombat);
    Near->Found = Enemy;
    App::RunFrame();
    EXPECT_TRUE(Combat().InCombat);
    EXPECT_TRUE(Gun().ShouldBeActive());
    // Far still finds the enemy, and that alone must sustain the fight for longer than the one
    // second of delay.
    Near->Found = nullptr;
    Run(2);
    EXPECT_TRUE(Combat().InCombat);
    Far->Found = nullptr;
    // 0.9 s is just within the delay, and the next 0.2 s bring it to 1.1 and past its end.
    Run(0.9f);
    EXPECT_TRUE(Combat().InCombat);
    Run(0.2f);
    EXPECT_FALSE(Combat().InCombat);
    EXPECT_FALSE(Gun().ShouldBeActive());
}

TEST_F(CombatTest, AHitStartsCombat) {
    auto& citizen = Clone(Content::Get<Citizen>("citizen"), Pose{{5, 0, 0}});
    // The enemy comes last because its hit sets InCombat, which would spoil the checks for the
    // other two. No frame runs in between, so the hit itself must start the fight.
    for (auto [source, isFight] : {std::pair<IUnitView*, bool>(&citizen, false), {nullptr, false}, {Enemy, true}}) {
        Units().TakeDamage({source, Me(), 1});
        EXPECT_EQ(Combat().InCombat, isFight);
    }
    App::RunFrame();
    EXPECT_FALSE(Combat().InCombat); // no enemy is near
    // Near stays empty, so it is the hit that starts this fight and Far that keeps it going.
    Far->Found = Enemy;
    Units().TakeDamage({Enemy, Me(), 1});
    Run(1);
    EXPECT_TRUE(Combat().InCombat);
}

TEST_F(CombatTest, ClimbingIsOffInAFight) {
    Near->Found = Far->Found = Enemy;
    Put({0, 0, 4});
    Hold({0, 1}, 1);
    EXPECT_FALSE(Service().IsInMovementState<IClimbState>());
    EXPECT_LT(Place().z, 7);
    Near->Found = Far->Found = nullptr;
    // The fight lasts a moment longer than its last enemy, so climbing is waited for and not
    // expected at once.
    EXPECT_TRUE(RunUntilIn<IClimbState>());
}

// Guards against the gun staying off after a death in a battle area.
TEST_F(CombatTest, TheGunIsOnInBattleAreasAlsoAfterADeath) {
    // No search finds an enemy in this test, so it is Enter alone that keeps the gun on.
    Combat().Enter();
    App::RunFrame();
    EXPECT_TRUE(Gun().ShouldBeActive());
    Units().TakeDamage({Enemy, Me(), 1000});
    // No frame has run since the deadly hit: the gun must go off at once.
    EXPECT_FALSE(Gun().ShouldBeActive());
    Run(3);
    EXPECT_FALSE(Gun().ShouldBeActive());
    ASSERT_TRUE(RunUntil([] { return !Units().IsDead(Me()); }));
    Run(0.1f);
    // Enter is not called again, so the stay in the area must have outlived the death.
    EXPECT_TRUE(Gun().ShouldBeActive());
    Combat().Exit();
    App::RunFrame();
    EXPECT_FALSE(Gun().ShouldBeActive());
}

TEST_F(CombatTest, LootFliesToThePlayerOutsideOfFights) {
    PlayerCombatController& combat = Combat();
    PlayerResourceSuckingController sucking(combat);
    // The controller is updated by hand and no frame runs, so InCombat keeps the value set here.
    combat.InCombat = true;
    sucking.Update(0.1f);
    EXPECT_FALSE(sucking.SuckingEnabled);
    // A defeated group allows loot to fly for one second even in a fight: 0.9 s is within it, 0.9
    // + 0.2 = 1.1 s is not.
    sucking.OnGroupDeath();
    sucking.Update(0.9f);
    EXPECT_TRUE(sucking.SuckingEnabled);
    sucking.Update(0.2f);
    EXPECT_FALSE(sucking.SuckingEnabled);
    combat.InCombat = false;
    sucking.Update(0.1f);
    EXPECT_TRUE(sucking.SuckingEnabled);
}

// Health

TEST_F(CombatTest, RecoversAfterAWhileWithoutDamage) {
    Units().TakeDamage({.Receiver = Me(), .Damage = 50});
    Run(9.9f);
    EXPECT_EQ(Units().GetHealth(Me()), 50);
    // Healing starts 10 s after the damage. At 9.9 + 1.1 = 11 s it has run for one second, so 50
    // has become 57.
    Run(1.1f);
    EXPECT_NEAR(Units().GetHealth(Me()), 57, 0.3f); // 7 a second
    Services::Get<GameTimeService>().SetTimeFrozenImmediately(Service(), true); // a pause does not reset the heal delay
    Run(1);
    Services::Get<GameTimeService>().SetTimeFrozenImmediately(Service(), false);
    Run(1);
    EXPECT_NEAR(Units().GetHealth(Me()), 64, 0.4f);
    // Ten seconds at 7 each would be more than enough to reach 100, so the limit of 98 is what
    // ends it.
    Run(10);
    EXPECT_NEAR(Units().GetHealth(Me()), 98, 0.2f); // healing stops here

    Service().SetHealActive(false);
    Units().TakeDamage({.Receiver = Me(), .Damage = 50});
    // Longer than the delay of 10 s, so with healing active the value would have risen above 98 -
    // 50 = 48.
    Run(15);
    EXPECT_NEAR(Units().GetHealth(Me()), 48, 0.2f);
}

TEST_F(CombatTest, TheDeveloperMenuCanBlockDamage) {
    Services::Get<DebugStateService>().IsPlayerBlockingDamage = true;
    Units().TakeDamage({Enemy, Me(), 1000});
    EXPECT_EQ(Units().GetHealth(Me()), 100);
    Services::Get<DebugStateService>().IsPlayerBlockingDamage = false;
    Units().TakeDamage({Enemy, Me(), 10});
    EXPECT_EQ(Units().GetHealth(Me()), 90);
}

TEST_F(CombatTest, MoreHealthComesBitByBit) {
    Service().UpgradeMaxHealth(130);
    EXPECT_EQ(Units().GetMaxHealth(Me()), 130);
    EXPECT_EQ(Units().GetHealth(Me()), 100);
    // Half of the 30 new points have arrived after 0.75 s, which is 20 a second and well above the
    // 7 of normal healing.
    Run(0.75f);
    EXPECT_NEAR(Units().GetHealth(Me()), 115, 0.5f);
    Run(1);
    EXPECT_NEAR(Units().GetHealth(Me()), 130, 0.5f);
}

} // namespace
