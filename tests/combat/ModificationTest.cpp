/*
 * Arms the player with a catalogue gun that carries a given modification, lets it fire at dummies
 * and compares the recorded hits with damage computed from the same configs. ArmWith picks the gun
 * and fills Weapon, Damage and Dps; FireOnce builds on it, waits for a shot, takes the gun away
 * and runs on. Several tests shoot more than once on the same stage. They rely on arming to begin
 * a new record of hits, since the expected lists hold just the latest shot.
 */
#include "bandits/battle_areas/BattleAreaActivityService.h"
#include "bandits/spawning/BanditsNpcService.h"
#include "combat/hazards/HazardService.h"
#include "combat/modifications/BulletModifications.h"
#include "combat/projectiles/Projectile.h"
#include "core/utility/GameplayUtility.h"
#include "core/utility/NumberExt.h"

#include "support/RangeStage.h"

using namespace Vantor;
using testing::Each;
using testing::ElementsAre;
using testing::FloatEq;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;

namespace {

using Mod = WeaponModificationType;
using Power = WeaponModificationPower;

// Each modification on the first gun of the catalogue that carries it.
class ModificationTest : public RangeStage {
protected:
    static const WeaponModificationsConfig& Config() { return Content::Only<WeaponModificationsConfig>(); }

    // The span does not own the puddles, so ask for it again after each run instead of keeping it.
    static std::span<const PuddleHazard> Puddles() { return Services::Get<HazardService>().Hazards(); }

    // Modification and power must both match, and the rarity follows from the variation found.
    // Weapon has to be set before Stat is called, because Stat looks its numbers up for Weapon.
    // FAIL leaves just this method, so the caller runs on.
    void ArmWith(Mod mod, Power power) {
        for (const auto& entry : Content::Only<WeaponConfigCollection>().ConfigsWithChance) {
            for (const WeaponRarityVariation& variation : entry.Config->RarityVariations) {
                if (variation.Modification != mod || variation.ModificationPower != power) continue;
                Weapon = {.WeaponID = entry.Config->Id, .Rarity = variation.Rarity};
                Damage = static_cast<float>(Stat(StatType::Damage).Int);
                Dps = static_cast<float>(Stat(StatType::Dps).Int);
                return Arm({Weapon});
            }
        }
        FAIL() << "no gun has " << NameOf(mod);
    }

    // The weapon is put away at once: what is in the air must work without it.
    void FireOnce(Mod mod, Power power, float thenSeconds) {
        ArmWith(mod, power);
        int full = Weapons().SelectedAmmo();
        // Nobody pulls a trigger here: the armed gun fires while the frames run, and the drop in
        // ammo tells that the shot has left.
        ASSERT_TRUE(RunUntil([&] { return Weapons().SelectedAmmo() < full; }, 3));
        Arm({});
        Run(thenSeconds);
    }

    NumberWrapper Stat(StatType type) const { return Services::Get<WeaponStatsCalculator>().Get(type, Weapon); }

    WeaponSpecification Weapon;
    // Both are read as whole numbers, which lets the tests compare plain hits with Damage exactly.
    float Damage = 0, Dps = 0;
};

// DamageReduction is the share that is kept, not the share that is lost. Low power bounces once,
// from a to b. High power goes on to c, whose hit has been multiplied twice; a share of 0.5 would
// leave a quarter.
TEST_F(ModificationTest, RicochetBouncesToNewEnemiesWithLessDamage) {
    Character &a = AddDummy({0, 0, 5}), &b = AddDummy({3, 0, 6}), &c = AddDummy({6, 0, 8});
    FireOnce(Mod::Ricochet, Power::Low, 1);
    EXPECT_THAT(DamageTo(b), ElementsAre(Damage * Config().GetBounceModificationConfig(Power::Low).DamageReduction));
    EXPECT_THAT(DamageTo(c), IsEmpty());

    FireOnce(Mod::Ricochet, Power::High, 1.5f);
    float left = Config().GetBounceModificationConfig(Power::High).DamageReduction;
    EXPECT_THAT(DamageTo(a), ElementsAre(Damage));
    EXPECT_THAT(DamageTo(c), ElementsAre(FloatEq(Damage * left * left)));
    EXPECT_THAT(Hits, SizeIs(3));
}

TEST_F(ModificationTest, PiercingShotsHitARowOnceEach) {
    Character* row[] = {&AddDummy({0, 0, 6}), &AddDummy({0, 0, 9}), &AddDummy({0, 0, 13})};
    for (auto [mod, power] : {std::pair(Mod::PiercingShot, Power::Low), {Mod::HeavyPiercingShot, Power::High}}) {
        FireOnce(mod, power, 1);
        for (Character* dummy : row) EXPECT_THAT(DamageTo(*dummy), ElementsAre(Damage)) << NameOf(mod);
    }
}

TEST_F(ModificationTest, OnlyAKillExplodes) {
    Character &victim = AddDummy({0, 0, 2.5f}), &beside = AddDummy({2.2f, 0, 3}), &far = AddDummy({4, 0, 4});
    FireOnce(Mod::DeathExplosion, Power::Low, 0.5f);
    EXPECT_THAT(DamageTo(beside), IsEmpty());
    // With 1 health left the next shot has to kill. The neighbour stands about 2.3 from the victim
    // and is caught by the blast, while far stands about 4.3 away and is not.
    Units().ChangeHealth(victim, 1);
    FireOnce(Mod::DeathExplosion, Power::Low, 0.5f);
    EXPECT_THAT(DamageTo(beside), ElementsAre(Dps * Config().GetDeathExplosionConfig(Power::Low).ExplosionDpsTime));
    EXPECT_THAT(DamageTo(far), IsEmpty());
    // The first hit is the killing shot and the last one the explosion, which follows one frame
    // later at 60 frames a second.
    EXPECT_NEAR(Hits.back().Time - Hits.front().Time, 1 / 60.0f, 0.001f);
}

TEST_F(ModificationTest, AKillByThreePelletsExplodesOnce) {
    Character &victim = AddDummy({0, 0, 2.5f}), &beside = AddDummy({2.2f, 0, 3});
    ArmWith(Mod::DeathExplosion, Power::High);
    // With 2.5 times Damage as health the third pellet kills. More than three pellets are needed
    // so that some are still to come when the victim is already dead.
    ASSERT_GT(Stat(StatType::ProjectilesPerShot).Int, 3);
    Units().ChangeHealth(victim, 2.5f * Damage);
    FireOnce(Mod::DeathExplosion, Power::High, 0.5f);
    EXPECT_THAT(DamageTo(beside, DamageType::Instant), SizeIs(1));
}

TEST_F(ModificationTest, FireAndPoisonTickAndSpreadAtTheHighestPower) {
    Character &victim = AddDummy({0, 0, 2.5f}), &beside = AddDummy({3, 0, 3});
    const std::pair<Mod, Power> cases[] = {{Mod::Ignition, Power::Medium}, {Mod::Ignition, Power::Low}, {Mod::Ignition, Power::High},
        {Mod::Toxic, Power::Low}, {Mod::Toxic, Power::High}};
    for (auto [mod, power] : cases) {
        SCOPED_TRACE(Format("{0} {1}", mod, power));
        FireOnce(mod, power, 8);
        auto dot = (mod == Mod::Ignition ? Config().GetIgnitionModificationConfigs(power) : Config().GetPoisonModificationConfigs(power))
                       .DamageOverTimeConfig;
        // The share of Dps comes from the ignition getter for poison too; only the period and the
        // lifetime are taken from the config of the modification itself.
        float tick = Config().GetIgnitionModificationDps(power) * Dps * dot.TickPeriod;
        std::vector<float> ticks = DamageTo(victim, DamageType::Instant);
        std::erase(ticks, Damage); // the explosion of a fire bottle
        // A lifetime of 3 with a period of 0.5 would mean 6 ticks. The 8 seconds of the run must
        // outlast the lifetime, or the count falls short.
        EXPECT_THAT(ticks, testing::AllOf(SizeIs(RoundToInt(dot.LifeTime / dot.TickPeriod)), Each(FloatEq(tick))));
        // Below the highest power the list must be empty, and Each holds for an empty list. At the
        // highest power the neighbour gets as many ticks, each of half the size.
        EXPECT_THAT(DamageTo(beside), testing::AllOf(SizeIs(power == Power::High ? ticks.size() : 0), Each(FloatEq(tick / 2))));
    }
}

TEST_F(ModificationTest, ArcShootingSweepsFifteenDegreesToEachSide) {
    // The sweep peaks at shot 3, crosses the middle at 6 and peaks on the other side at 9. A
    // straight climb would give 5 degrees at shot 1, so 1.875 pins the slow start.
    for (auto [shot, angle] : {std::pair(0, 0.0f), {1, 1.875f}, {3, 15.0f}, {6, 0.0f}, {9, -15.0f}})
        EXPECT_NEAR(GetRecoil(ArcShootingModification().ModifyRecoil({shot, 3, 0, 0, 0.7f})), angle, 1e-3f);

    // The outer two stand about 12.7 degrees off the middle as seen from the origin, inside the 15
    // degrees of the sweep.
    Character &middle = AddDummy({0, 0, 6}), &left = AddDummy({-1.4f, 0, 6.2f}), &right = AddDummy({1.4f, 0, 6.2f});
    ArmWith(Mod::ArcShooting, Power::Medium);
    Run(3.6f);
    for (Character* dummy : {&middle, &left, &right}) EXPECT_THAT(DamageTo(*dummy), testing::AllOf(Not(IsEmpty()), Each(Damage)));
}

TEST_F(ModificationTest, EveryThirdShotOfTheShotgunIsOneGrenade) {
    Character& dummy = AddDummy({0, 0, 1.6f});
    ArmWith(Mod::GrenadeShot, Power::Medium);
    float seconds = Config().GetGrenadeShotConfig(Power::Medium).GrenadePerTime;
    ASSERT_EQ(RoundToInt(seconds / Stat(StatType::FireRate).Float), 3);
    ASSERT_THAT(RecordShots(7), SizeIs(4));
    // Of the four shots the third is the grenade, so three shots of 6 pellets make 18 hits. The
    // first two fill the places 0 to 11 of Hits, which puts the grenade at 12.
    EXPECT_THAT(DamageTo(dummy, DamageType::Projectile), SizeIs(18));
    EXPECT_THAT(DamageTo(dummy, DamageType::Instant), ElementsAre(RoundToInt(seconds * Dps)));
    EXPECT_EQ(Hits.at(12).Type, DamageType::Instant);
}

TEST_F(ModificationTest, AClusterGrenadeThrowsEightSplintersOfHalfTheDamage) {
    Character& dummy = AddDummy({0, 0, 6});
    for (int x = -3; x <= 3; ++x)
        for (int z = 7; z <= 9; ++z) AddDummy(Vector3(static_cast<float>(x), 0, static_cast<float>(z)));
    // The run has to stop after the blast but while the splinters are still flying. The thrown
    // grenade is still active then and counts as the ninth projectile.
    FireOnce(Mod::ClusterGrenade, Power::High, 2.1f);
    std::vector<Projectile*> grenades;
    Scenes::FindAll(grenades, Inactive::Skip);
    EXPECT_THAT(grenades, SizeIs(1 + 8));
    EXPECT_EQ(DamageTo(dummy).at(0), Damage);
    // Dropping the hits of the blast leaves only those of the splinters for the check of half
    // damage.
    Hits.clear();
    Run(1);
    EXPECT_THAT(Hits, testing::AllOf(Not(IsEmpty()), Each(testing::Field(&Hit::Damage, RoundToInt(Damage / 2)))));
}

TEST_F(ModificationTest, PuddlesLieWhereTheGrenadeLands) {
    Character& dummy = AddDummy({0, 0, 6});
    for (auto [mod, power, count] :
        {std::tuple(Mod::ToxicPuddle, Power::Medium, 1), {Mod::FlamePuddle, Power::Low, 1}, {Mod::FlamePuddle, Power::Medium, 6}}) {
        SCOPED_TRACE(Format("{0} {1}", mod, power));
        FireOnce(mod, power, 2);
        // This has to be an ASSERT, because the next line reads the first puddle and an empty span
        // has none.
        ASSERT_THAT(Puddles(), SizeIs(count));
        EXPECT_LT(Distance(Puddles()[0].Position, {0, 0.1f, 6}), 0.3f);
        LavaPuddleHazardConfig lava = Config().GetFlamePuddleConfig(power).PuddleConfig;
        EXPECT_THAT(DamageTo(dummy), testing::Contains(FloatEq(mod == Mod::ToxicPuddle ? Dps * 0.35f : lava.Delay * lava.Damage * Dps)));
        Run(7);
        EXPECT_THAT(Puddles(), IsEmpty());
        EXPECT_THAT(DamageTo(Me()), IsEmpty());
    }
}

TEST_F(ModificationTest, KnockbackThrowsARealBanditAway) {
    Units().SetMaxHealth(Me(), 1e5f);
    Units().ChangeHealth(Me(), 1e5f);
    Services::Get<BattleAreaActivityService>().Start(NavigationType::Enemy, Range(), 0, 100, {});
    auto& bandits = Services::Get<BanditsNpcService>();
    ASSERT_TRUE(RunUntil([&] { return !bandits.SpawnedContexts().empty(); }, 2));
    Character& brawler = *bandits.SpawnedContexts().begin()->Value.Character;
    for (auto [mod, power] : {std::pair(Mod::Knockback, Power::Low), {Mod::HeavyPiercingShot, Power::High}}) {
        Run(4); // it comes back
        FireOnce(mod, power, 0);
        // The bandit walks back after the push, so the farthest distance counts and not the last
        // one. The loop needs the clock to start again when FireOnce arms the player.
        float before = Distance(brawler.Position(), Me().Position()), farthest = 0;
        for (; Now() < 0.6f; App::RunFrame()) farthest = std::max(farthest, Distance(brawler.Position(), Me().Position()));
        EXPECT_GT(farthest, before + 0.8f) << NameOf(mod);
    }
}

} // namespace
