/*
 * Plays short duels between the player and bandits made from config text, and checks when shots
 * and hits come, how much they hurt and what is left in the world. The usual way is that Spawn
 * places a bandit with its move, perks and distance, Run lets time pass, and the recorded hits,
 * the puddles and the health tell the outcome. Times are in seconds and follow from the numbers in
 * the configs, so a changed config text also changes the expected times. The later tests turn from
 * moves to perks, puddles and damage over time.
 */
#include "app/life/PlayerLifeLoop.h"
#include "bandits/battle_areas/BattleAreaActivityDataService.h"
#include "bandits/behaviour/moves/NpcAttackStateFactory.h"
#include "bandits/behaviour/perks/NpcModifierConfigProvider.h"
#include "city_life/bots/BotVisualizer.h"
#include "combat/hazards/DamageOverTimeService.h"
#include "combat/weapons/KnockbackModifierConfig.h"
#include "combat/weapons/SniperLineView.h"
#include "combat/weapons/WeaponView.h"
#include "hud/input/StickFinger.h"
#include "units/widgets/FloorWidgets.h"

#include "support/DuelStage.h"

#include <set>

namespace Vantor {

using testing::FloatNear;
using testing::IsEmpty;
using testing::Pointwise;

namespace {

class Moves : public DuelStage {
protected:
    // Inactive objects are skipped, so a widget that is merely hidden counts as gone.
    template <class T> static int CountShown() {
        std::vector<T*> all;
        Scenes::FindAll(all, Inactive::Skip);
        return static_cast<int>(all.size());
    }
};

// The shape is pasted in before the closing brace as a list of further fields. An empty one leaves
// a comma before the brace, which the reader accepts.
std::string Gun(std::string_view shape) {
    return "ShootNpcAttackState {Prefab: gun_pistol, SniperLinePrefab: sniper_line, AttackDistance: 9, AimingTime: 1, AttackCooldown: 3, "
           "WaitAfterShooting: 0.5, Damage: 7, " +
           std::string(shape) + "}";
}

const std::string Berserk = "BerserkNpcModifier {AttackSpeedMultiplier: 2, WalkSpeedMultiplier: 1.5}";
const std::string MultiShot = "MultiShootModifier {ShotDirectionsAmount: 3, ShootAngle: 60}";
const std::string Dash = "DashNpcAttackState {ChargeTime: 2, Damage: 40}";
const std::string Slam = "AoeNpcAttackState {DamageRadius: 3, Damage: 25, PrepareTime: 0.4, ChargeTime: 1, AfterTime: 2}";
const std::string Fist = "MeleeNpcAttackState {Distance: 2, Angle: 90, Cooldown: 1, Damage: 10, PauseAfterAttack: 0.4}";
const std::string Grenades = "GrenadeNpcAttackState {Prefab: gun_grenade, ThrowingDistance: 9, ThrowDelay: 1, GrenadesAmount: 2, "
                             "TimeBetweenThrows: 1, AttackCooldown: 4, Damage: 12.5, FlightConfig: {FlightTime: 0.8, ThrowHeightMin: 1, "
                             "ThrowHeightMax: 2, ExplosionDelay: 1, ExplosionRadius: 2.5}}";
const std::string Missiles =
    "ArenaAttackNpcState {WeaponBackupPrefab: gun_launcher, AimingTime: 1, ShotAmount: 2, TimeBetweenShots: 0.5, "
    "MisssileYOffset: 12, FlyUpTime: 0.5, FlyingTime: 0.5, FlyDownTime: 1, TimeAfterShot: 4, DamageRadius: 2, Damage: 18}";
const std::string Acid = "AcidShotsNpcAttackState {WeaponBackupPrefab: gun_launcher, AttackDistance: 9, AimingTime: 1, AttackCooldown: 4, "
                         "ShotsAmount: 3, TimeBetweenShots: 0.2, SpawnDelayAfterFirstBullet: 0.1, Damage: 7, SpawnPuddleDistance: 2, "
                         "ToxicPuddleConfig: {AttackRange: 0.01, LifeTime: 3}, "
                         "ToxicDamageOverTimeConfig: {OverlapType: Replace, LifeTime: 2.5, TickPeriod: 1, DamagePerTick: 2}}";
// Left open on purpose: a test appends the pause and the brace, as in "0.2}".
const std::string Arc =
    "ArcShootNpcAttackState {WeaponBackupPrefab: gun_assault, AnimationType: TwoHandedHigh, AttackDistance: 9, AimingTime: 1, "
    "AttackCooldown: 4, ShotsAmount: 3, ShootAngle: 60, Damage: 7, RecoilTime: 0.5, TimeBetweenShots: ";
const std::string Blast =
    "ArcShotgunNpcAttackState {WeaponBackupPrefab: gun_shotgun, AnimationType: TwoHandedHigh, AttackDistance: 9, AimingTime: 1, "
    "ShoootingDelay: 0.3, AttackCooldown: 4, ShotsAmount: 3, ShootAngle: 60, Damage: 7, ProjectileScale: 2}";

} // namespace

TEST_F(Moves, GunsFireOnTimeAndHitAPlayerWhoStands) {
    struct Case {
        std::string Name, Move, Perks;
        float Seconds;
        std::vector<float> Shots;
        int Hits;
    };

    // The single gun aims for 1 s and fires, waits 0.5 s, cools down for 3 s and aims again, so it
    // fires at 1 and 5.5. A burst also pauses before its first shot: 1 + 0.2 = 1.2. Berserk halves
    // aim, cooldown and pause, but not the closing wait of a burst: 0.7 + 0.5 + 1.5 + 0.5 + 0.1 =
    // 3.3. With a turning speed that wait is halved as well, which gives 3.05.
    const Case cases[] = {
        {"single", Gun(""), "", 5.7f, {1, 5.5f}, 1},
        {"single, berserk", Gun(""), Berserk, 2.9f, {0.5f, 2.8f}, 1},
        {"single, multi-shot", Gun(""), MultiShot, 3, {1, 1, 1}, 1},
        {"sniper", Gun("IsSniper: true, ProjectilesPerShot: 5, AnimationType: TwoHandedHigh"), "", 3, {2.02f}, 1},
        {"shotgun, never widened", Gun("ProjectilesPerShot: 5"), MultiShot, 3, {1.2f, 1.22f, 1.22f, 1.23f, 1.23f}, 5},
        {"burst", Gun("ShotsAmount: 3, TimeBetweenShots: 0.2"), "", 3, {1.2f, 1.4f, 1.6f}, 3},
        {"a burst keeps its closing wait", Gun("ShotsAmount: 2, TimeBetweenShots: 0.2"), Berserk, 3.38f, {0.6f, 0.7f, 3.3f}, 2},
        {"a machine gun halves it", Gun("ShotsAmount: 2, TimeBetweenShots: 0.2, TurningSpeedWhileShooting: 1"), Berserk, 3.13f,
            {0.6f, 0.7f, 3.05f}, 2},
        {"no shots", Gun("ShotsAmount: 0"), "", 3, {}, 0},
        {"acid, with a late second shot", Acid, "", 2.4f, {1, 1.3f, 1.45f}, 3},
        {"arc", Arc + "0.2}", "", 3, {1, 1.2f, 1.45f}, 1},
        {"arc as a volley", Arc + "0}", "", 3, {1, 1, 1}, 1},
        {"arc shotgun", Blast, "", 3, {1, 1, 1}, 1},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.Name);
        Spawn(c.Move, 7, c.Perks);
        // Pointwise also compares the lengths, so a shot too many or too few fails the case.
        EXPECT_THAT(RecordShots(c.Seconds), Pointwise(FloatNear(Tolerance), c.Shots));
        // Hits can be fewer than shots: the single gun's second bullet, fired at 5.5, has not
        // arrived when the run ends at 5.7, and of three bullets spread over 60 degrees one meets
        // the player.
        EXPECT_EQ(std::ssize(Hits), c.Hits);
        for (const Hit& hit : Hits) EXPECT_TRUE(hit.What.Damage == 7 && hit.What.Type == DamageType::Projectile);
    }
}

TEST_F(Moves, BlowsAndBlastsLandOnTime) {
    // A Damage of 0 switches off the check of damage and type, as needed where two moves hurt
    // differently.
    struct Case {
        std::string Name, Move, Perks;
        float Distance, Seconds;
        std::vector<float> Hits;
        float Damage;
        DamageType Type;
    };

    // The slam prepares for 0.4 s, charges for 1 s and jumps for 0.5 s, which makes 1.9. Berserk
    // halves all but the jump: 0.2 + 0.5 + 0.5 = 1.2. A missile is aimed for 1 s and flies for 0.5
    // + 0.5 + 1 s, so the first lands at about 3 and the second 0.5 s later. The grenade's 12.5
    // arrives as 12, the even neighbour.
    const Case cases[] = {
        {"fist", Fist, "", 1.5f, 3.5f, {0.65f, 3.15f}, 10, DamageType::Melee},
        {"dash hurts once", Dash, "", 2, 4, {2.1f}, 40, DamageType::Melee},
        {"dash, berserk", Dash, Berserk, 2, 2, {1.07f}, 40, DamageType::Melee},
        {"dash falls short", Dash, "", 6.3f, 4, {}, 40, DamageType::Melee},
        {"slam", Slam, "", 2.9f, 3, {1.9f}, 25, DamageType::Instant},
        {"slam, berserk: the jump is as long", Slam, Berserk, 2.9f, 2, {1.2f}, 25, DamageType::Instant},
        {"slam, just outside", Slam, "", 3.1f, 3, {}, 25, DamageType::Instant},
        {"grenades, rounded to even", Grenades, "", 6, 5, {3.15f, 4.47f}, 12, DamageType::Instant},
        {"grenades, slower when berserk", Grenades, Berserk, 6, 5, {4.45f}, 12, DamageType::Instant},
        {"missiles", Missiles, "", 6, 5, {3.05f, 3.55f}, 18, DamageType::Instant},
        {"missiles, berserk", Missiles, Berserk, 6, 2.5f, {1.55f, 1.8f}, 18, DamageType::Instant},
        {"moves take turns", Slam + "," + Dash, "", 2, 7, {1.9f, 6.1f}, 0, {}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.Name);
        Spawn(c.Move, c.Distance, c.Perks);
        Run(c.Seconds);
        std::vector<float> times;
        for (const Hit& hit : Hits) {
            times.push_back(hit.Time);
            if (c.Damage > 0) EXPECT_TRUE(hit.What.Damage == c.Damage && hit.What.Type == c.Type) << hit.What.Damage;
        }
        EXPECT_THAT(times, Pointwise(FloatNear(Tolerance), c.Hits));
    }
}

TEST_F(Moves, AStepAsideAfterTheWarningAvoidsTheHit) {
    struct Case {
        std::string Name, Move;
        float Distance, StepAt, Aside;
    };

    // StepAt lies shortly before the hit, and Aside is just enough. The slam would land at 1.9 and
    // reaches 3 m: a player 1.5 m away who goes 2.8 m sideways at 1.7 is then about 3.2 m off.
    // Missiles reach 2 m, and the step is 2.1 m.
    const Case cases[] = {
        {"bullet", Gun(""), 7, 1.2f, 1},
        {"sniper", Gun("IsSniper: true, AnimationType: TwoHandedHigh"), 7, 1.3f, 1},
        {"shotgun", Gun("ProjectilesPerShot: 5"), 7, 1.12f, 1},
        {"arc shotgun", Blast, 7, 0.85f, 1.8f},
        {"fist", Fist, 1.5f, 0.2f, 2},
        {"dash", Dash, 3, 1.5f, 1.1f},
        {"slam", Slam, 1.5f, 1.7f, 2.8f},
        {"missiles", Missiles, 6, 2.7f, 2.1f},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.Name);
        Spawn(c.Move, c.Distance);
        Run(c.StepAt);
        Services::Get<PlayerService>().Teleport(Middle + Vector3(c.Aside, 0, 0), {});
        // Long enough to pass the moment of the hit; for the slam the watch lasts until 3.3, well
        // after 1.9.
        Run(1.6f);
        EXPECT_THAT(Hits, IsEmpty());
    }
}

// The city's own bandits against a player who reacts 0.3 s after the warning and then walks with the stick.
TEST_F(Moves, EveryAttackInTheCityCanBeWalkedOutOf) {
    constexpr float reaction = 0.3f; // s
    constexpr Vector2 aside{-1, 0}, back{0, -1};

    struct Case {
        std::string Kind;
        float Distance;
        float Warning; // s until the red line, the floor mark, the raised fist or the first bullet or grenade shows
        Vector2 Stick;
        float Walk, Over; // s of walking; s until the attack is over
    };

    const Case cases[] = {
        {"razor_gunman", 6, 0.7f, aside, 0.8f, 3},
        {"razor_brawler", 1.3f, 0.05f, back, 0.6f, 1},
        {"razor_grenadier", 6, 1.3f, aside, 1, 3.6f},
        {"razor_shotgunner", 4.5f, 0.7f, aside, 1, 3},
        {"razor_burster", 6, 0.7f, aside, 1.4f, 3},
        {"razor_acid", 6, 1, aside, 1.4f, 3.5f},
        {"razor_boss", 2.4f, 0.4f, aside, 0.6f, 4},
        {"moretti_gunman", 6, 0.6f, aside, 1.3f, 3},
        {"moretti_brawler", 1.3f, 0.05f, back, 0.6f, 1},
        {"moretti_grenadier", 6, 1.3f, aside, 1.8f, 4.5f},
        {"moretti_sniper", 8.5f, 1.2f, aside, 0.5f, 3},
        {"moretti_heavy", 7, 0.9f, aside, 2.3f, 3.6f},
        {"moretti_sweeper", 6.5f, 1, aside, 1.2f, 3},
        {"moretti_blaster", 5.5f, 1.2f, aside, 0.15f, 3}, // into a gap of the fan
        {"moretti_boss", 4.5f, 1.7f, aside, 2.6f, 5},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.Kind);
        // The attack is played first against a player who stands. If that one were not hit either,
        // getting away in the second pass would prove nothing.
        Spawn(Content::Get<BanditConfig>(c.Kind), c.Distance);
        Run(c.Over);
        EXPECT_THAT(Hits, testing::Not(IsEmpty())) << "the attack misses even a player who stands";

        Spawn(Content::Get<BanditConfig>(c.Kind), c.Distance);
        Run(c.Warning + reaction);
        StickFinger finger;
        finger.Hold(c.Stick);
        Run(c.Walk);
        finger.Hold({});
        // Waits out the rest, since later shots of the same attack count too. For razor_gunman 0.7
        // + 0.3 + 0.8 = 1.8 s have passed, and 1.2 of the 3 s remain.
        Run(c.Over - Now());
        // The message is put together only when the check fails, so there is a first hit to read.
        EXPECT_EQ(Hits.size(), 0) << "hit after " << Hits[0].Time << " s, at x " << Me().Position().x;
    }
}

TEST_F(Moves, AcidPoisonsAndDripsAlongItsWay) {
    Spawn(Acid, 7);
    Run(2.5f);
    // A puddle for every 2 m of flight makes three for each bullet.
    EXPECT_NEAR(Puddles(), 9, 1); // three bullets, six metres each
    EXPECT_EQ(Services::Get<DamageOverTimeService>().RunCount(), 1); // each hit refreshed it
    Begin();
    Run(3);
    // After its last refresh the poison lives for 2.5 s and ticks once a second, which leaves two
    // ticks of 2 damage.
    EXPECT_EQ(std::ranges::count(Hits, 2.0f, [](const Hit& hit) { return hit.What.Damage; }), 2);
}

TEST_F(Moves, NothingOfAMoveStaysWhenItsBanditDiesOrIsRemoved) {
    auto countGuns = [] { // without those of rivals
        return std::ranges::count_if(Scenes::FindAll<WeaponView>(Inactive::Skip),
            [](const WeaponView* gun) { return !gun->GetObject().FindUp<BotCharacter>(Inactive::Include); });
    };
    // Counted before the first spawn, so that guns already lying about are not blamed on a move.
    auto guns = countGuns();
    for (const std::string& move : {Gun(""), Dash, Slam, Grenades, Missiles, Acid, Blast}) {
        for (float moment : {0.7f, 2.15f}) {
            SCOPED_TRACE(move);
            Spawn(move, 4);
            Run(moment);
            // At the late moment the bandit is killed. At the early one a new duel takes the place
            // of the old, so the bandit vanishes alive in the middle of its move.
            if (moment > 1)
                Strike(Enemy(), 1000, Me());
            else
                StartDuel("ba_yard", {}, {});
            // Enough time for what may rightly stay for a while, such as a dropped gun, which lies
            // for 3 s, or acid puddles with their life of 3 s.
            Run(10);
            EXPECT_EQ(countGuns(), guns);
            EXPECT_EQ(CountShown<SniperLineView>() + CountShown<CircleFloorWidget>() + CountShown<ArrowFloorWidget>() + Puddles(), 0);
        }
    }
}

TEST_F(Moves, ABarrageThatFoundThePlayerDeadIsFiredAgainAfterTheRevival) {
    Services::Get<PlayerLifeLoop>().BlockedReviving(); // the player stays in the yard
    Spawn(Missiles, 6);
    Run(1.2f); // between the two missiles
    Strike(Me(), 1e6f, Enemy());
    // Outlasts the barrage that was under way at the death, so a missile that lands after the
    // revival belongs to a new one.
    Run(10);
    Units().Revive(Me());
    Units().SetAlive(Me());
    Begin();
    EXPECT_TRUE(RunUntil([&] { return !Hits.empty(); }, 10));
}

TEST_F(Moves, ADroppedGunFallsNearbyAndLiesThere) {
    for (int i = 0; i < 10; ++i) {
        Spawn(Gun(""), 4);
        // Taken before the blow, while the bandit still holds the gun. The Ref turns false once
        // the object is gone, which ends the wait below.
        Ref<Object> gun = Enemy().GetObject().GetDown<WeaponView>(Inactive::Skip).GetObject();
        Strike(Enemy(), 1000, Me());
        Begin();
        Vector3 last;
        // While the gun exists, the comma expression notes its place and yields false, so the wait
        // goes on. When it is gone, the last place noted remains.
        ASSERT_TRUE(RunUntil([&] { return !gun || (last = gun->Position(), false); }, 10));
        EXPECT_NEAR(Now(), 3, Tolerance);
        EXPECT_LT(Distance(last, Middle + Vector3(0, 0, 4)), 3);
        EXPECT_NEAR(last.y, 0.15f, 0.25f);
    }
}

TEST_F(Moves, TheArcLeadsAPlayerWhoRunsAcross) {
    for (float side : {-1.0f, 1.0f}) {
        Spawn(Arc + "0.2}", 7);
        Run(0.7f);
        StickFinger finger;
        finger.Hold({side, 0});
        Run(0.2f);
        // The direction is read from the body, so the test need not know which way the stick leads
        // in the world.
        float runsEast = Me().PhysicsBody()->Velocity().x;
        ASSERT_GT(std::abs(runsEast), 1);
        Run(0.2f);
        // Now 1.1 s have passed: the first shot, due at 1, is out, and the second, due at 1.2, is
        // not.
        Vector3 first = Enemy().GetObject().Forward();
        EXPECT_LT(Angle(first, Flat(Me().Position() - Enemy().Position())), 8); // the first shot goes at the player
        Run(0.5f);
        // By 1.6 s all three shots are out, and the bandit has turned through the whole ShootAngle
        // of 60 degrees towards the side the player runs to.
        EXPECT_NEAR(ShorterTurn(Yaw(first), Yaw(Enemy().GetObject().Forward())), runsEast > 0 ? -60 : 60, 1);
        finger.Hold({});
    }
}

TEST_F(Moves, RandomMovesAndPerksAreDrawnWithoutRepeats) {
    const auto& pool = Content::Only<NpcAttackStatesCollection>();
    auto moves = pool.GetRandomMoves(100);
    // The set drops repeats, so it reaches the size of the collection only if every move in it was
    // drawn.
    EXPECT_EQ(std::set(moves.begin(), moves.end()).size(), pool.StatesCollection.size());
    EXPECT_EQ(pool.GetRandomMoves(2).size(), 2);
    EXPECT_THROW(pool.GetRandomMoves(-1), OutOfRange);

    BattleAreaActivityHandle yard = Services::Get<BattleAreaActivityDataService>().GetActivityHandle("ba_yard");
    auto& provider = Services::Get<NpcModifierConfigProvider>();
    EXPECT_THAT(provider.YieldRandom(yard, 0, 0), IsEmpty());
    std::set<const void*> seen;
    for (int i = 0; i < 100; ++i) {
        NpcModifierConfigList perks = provider.YieldRandom(yard, 2, 99); // beyond the pool's last level
        ASSERT_EQ(perks.size(), 1);
        // Perks are told apart by the address of their config. A hundred draws are meant to bring
        // up every perk of the last level at least once.
        seen.insert(perks[0]);
    }
    EXPECT_EQ(seen.size(), Content::Get<NpcModifierConfigPool>("perks_street").LevelBindings.back().Configs.size());
}

TEST_F(Moves, ABanditChasesWalksHomeAndHeals) {
    // The player stands 10 m away and the bandit notices up to 3 m, so it takes a hit to start the
    // chase.
    Spawn("", 10, "", 1, "AggroRange: 3");
    Vector3 home = Enemy().GetObject().Position();
    Strike(Enemy(), 25, nullptr);
    EXPECT_FALSE(Context().Behaviour->IsAggroed()); // only the player's hits provoke
    Strike(Enemy(), 25, Me());
    Run(2);
    EXPECT_NEAR(Distance(Enemy().GetObject().Position(), Middle), 8.2f, 0.2f);
    EXPECT_EQ(Units().GetHealth(Enemy()), 50);

    Services::Get<PlayerService>().Teleport({-46, 0, 38}, {}); // out of the yard
    Run(0.2f);
    Strike(Enemy(), 10, Me());
    EXPECT_FALSE(Context().Behaviour->IsAggroed()); // not on the way home
    Run(4);
    EXPECT_LT(Distance(Enemy().GetObject().Position(), home), 0.05f);
    // The blow of 10 brought 50 down to 40, and 5 a second over 0.2 + 4 s add 21, which makes 61.
    EXPECT_NEAR(Units().GetHealth(Enemy()), 40 + 4.2f * 5, 1);
    Run(10);
    // At that rate ten more seconds would lead beyond 100, yet the healing ends at 98.
    EXPECT_NEAR(Units().GetHealth(Enemy()), 98, 0.1f);
}

TEST_F(Moves, ABanditStopsRunningWhenThePlayerDies) {
    Services::Get<PlayerLifeLoop>().BlockedReviving(); // the player stays in the yard
    Spawn("", 11);
    Run(0.4f);
    Strike(Me(), 1e6f, Enemy());
    Run(0.1f);
    Vector3 place = Enemy().GetObject().Position();
    // The bandit must still be on its way here; otherwise standing still afterwards could just
    // mean that it had arrived.
    EXPECT_GT(Distance(place, Middle), 8.5f);
    Run(3);
    EXPECT_LT(Distance(Enemy().GetObject().Position(), place), 0.1f);
}

TEST_F(Moves, AKnockbackPushesBreaksOffTheAimAndIsNotInterrupted) {
    Spawn(Gun(""), 5);
    Run(0.5f);
    IBanditNpcBehaviour& bandit = *Context().Behaviour;
    EXPECT_TRUE(bandit.HasAimLine());
    KnockbackStateContext push{{0, 0, 1}, {.ChanceToKnockout = 1, .PushMultiplier = 350, .PushTime = 0.2f, .FlyTime = 1, .FxTime = 1}};
    bandit.TryKockout(push);
    EXPECT_FALSE(bandit.HasAimLine());
    Run(0.6f);
    // This push comes 0.6 s after the first, within its FlyTime of 1 s, and must change nothing.
    // The bandit ends 5 + 1 = 6 m away; a second push that counted would add another metre.
    bandit.TryKockout(push);
    Run(0.5f);
    EXPECT_NEAR(Enemy().GetObject().Position().z - Middle.z, 6, 0.3f); // 5 m/s for 0.2 s
    EXPECT_FALSE(bandit.HasAimLine());
    // The aim has to be back within 2 s of the first push: 0.6 + 0.5 + 0.9.
    EXPECT_TRUE(RunUntil([&] { return bandit.HasAimLine(); }, 0.9f));
}

// Perks

TEST_F(Moves, ThreeBurningBanditsBurnAsOne) {
    const std::string fire = "FireAuraNpcModifier {Range: 2.5, Damage: 3, Delay: 1}";
    Spawn("", 1.5f, fire, 3);
    Run(3.5f);
    // One burn a second, beginning at once, gives four hits in 3.5 s. Three bandits burning
    // separately would give twelve.
    ASSERT_EQ(Hits.size(), 4);
    EXPECT_TRUE(Hits[3].What.Damage == 3 && Hits[3].What.Type == DamageType::Indirect);
    // Just beyond the range of 2.5, so nothing burns.
    Spawn("", 2.6f, fire);
    Run(2);
    EXPECT_THAT(Hits, IsEmpty());
}

TEST_F(Moves, AVampireHealsWhenTheOrbArrives) {
    Spawn("", 5, "VampirismNpcModifier {DamageMultiplyer: 0.5, ChanceToHealth: 1}");
    Strike(Enemy(), 30, Me());
    Services::Get<UnitService>().TakeDamage({Enemy(), Me(), 40, DamageType::Melee}); // only bullets count
    Strike(Me(), 40, Enemy());
    Run(0.25f);
    EXPECT_EQ(Units().GetHealth(Enemy()), 70);
    Run(0.15f);
    // Half of the bullet's 40 damage comes back: 70 + 20 = 90. The orb is still flying at 0.25 s
    // and has arrived by 0.4 s. Had the melee blow counted too, there would be a second 20.
    EXPECT_EQ(Units().GetHealth(Enemy()), 90);
    Strike(Me(), 40, Enemy());
    Strike(Enemy(), 1000, Me()); // the orb goes with it
    // Nothing is compared afterwards; the game just has to get through the time in which the orb
    // has lost its bandit.
    Run(1);
}

TEST_F(Moves, ToxicBanditsLeaveATrailAndLavaBanditsThrowOnlyInAFight) {
    Spawn("", 11.5f, "ToxicNpcModifier {TrackSpawnDistance: 1, ToxicPuddle: {AttackRange: 0.5, LifeTime: 5}}");
    Run(3);
    EXPECT_EQ(Puddles(), 4); // at the spawn point, and three on its way of 3.3 m

    // The player is 6 m away and the bandit notices up to 1 m, so there is no fight until the blow
    // below.
    Spawn("", 6, "LavaNpcModifier {SpawnDelay: 2, Range: [3, 3], LavaPuddleConfig: {AttackRange: 0.5, LifeTime: 5}}", 1, "AggroRange: 1");
    Run(3);
    EXPECT_EQ(Puddles(), 0);
    Strike(Enemy(), 1, Me());
    Run(2.2f);
    // One drop has landed by now, and the next, thrown 2 s after it, is still on its way.
    EXPECT_EQ(Puddles(), 1);
    Strike(Enemy(), 1000, Me()); // the second drop is in the air, and still lands
    Run(2); // partly in slow motion
    EXPECT_EQ(Puddles(), 2);
}

// Hazards

TEST_F(Moves, PuddlesOfOneTypeHurtTogetherAndOnlyTheirRole) {
    Spawn("", 1.5f);
    auto& hazards = Services::Get<HazardService>();
    for (int i = 0; i < 2; ++i) hazards.AddHazardInWorld(LavaPuddleHazardConfig{5, 2, 1, 2.5f}, UnitRole::Player, Middle);
    hazards.AddHazardInWorld(ToxicPuddleHazardConfig{3, 2, 2, 2.5f}, UnitRole::Player, Middle);
    hazards.AddHazardInWorld(ToxicPuddleHazardConfig{7, 2, 2, 2.5f}, UnitRole::Enemy, Middle);
    hazards.AddHazardInWorld(LavaPuddleHazardConfig{100, 1, 1, 2.5f}, UnitRole::Enemy, Middle); // too small to reach the bandit
    hazards.AddHazardInWorld(LavaPuddleHazardConfig{100, 2, 1, 2.5f}, UnitRole::Neutral, Middle);
    Run(4);
    float toPlayer = 0, toBandit = 0;
    // The conditional chooses which of the two sums the damage is added to.
    for (const Hit& hit : Hits) (hit.What.Receiver.Get() == &Me() ? toPlayer : toBandit) += hit.What.Damage;
    // Lava ticks every second of its 2.5 s, at 0, 1 and 2, and the toxic puddle every other
    // second, at 0 and 2. Two lava puddles in one place hurt like one, hence 3 * 5 and not 6 * 5.
    // The neutral puddle hurts neither side.
    EXPECT_EQ(toPlayer, 3 * 5 + 2 * 3);
    EXPECT_EQ(toBandit, 2 * 7);
    EXPECT_EQ(Puddles(), 0);
}

TEST_F(Moves, PoisonsStackOrRefreshAndAContagionReachesEachEnemyOnce) {
    using enum DamageOverTimeOverlapType;
    using enum DamageOverTimeEffectType;
    auto& dots = Services::Get<DamageOverTimeService>();
    Spawn("", 5, "", 3);
    dots.AddDot({{Poison, Ignore, 3.1f, 1, 1}, Me(), Enemy()});
    dots.AddDot({{Poison, Ignore, 3.1f, 1, 1}, Me(), Enemy()});
    dots.AddDot({{Burn, Replace, 3.1f, 1, 2}, Me(), Enemy(1)});
    dots.AddDot({{Burn, Ignore, 1, 0, 50}, Me(), Enemy(2)}); // no period, no tick
    Run(1.5f);
    // The first burn has ticked once by now, for 2. Its replacement ticks twice in 2.1 s for 10
    // each, so the second bandit loses 22 and ends at 78.
    dots.AddDot({{Burn, Replace, 2.1f, 1, 10}, Me(), Enemy(1)});
    Run(3);
    // The two poisons run side by side: three ticks of 1 from each make 6.
    EXPECT_EQ(Units().GetHealth(Enemy()), 94);
    EXPECT_EQ(Units().GetHealth(Enemy(1)), 78);
    EXPECT_EQ(Units().GetHealth(Enemy(2)), 100);
    // The one without a period has to end as well, although it never ticked.
    EXPECT_EQ(dots.RunCount(), 0);

    Spawn("", 5, "", 3);
    // The first bandit takes three ticks of 5 and ends at 85. The others catch a weaker burn of 2
    // a tick that lasts 2.1 s, so two ticks leave them at 96. Catching it a second time would cost
    // them more.
    dots.AddContagiousDot({{BurnContagious, Ignore, 3.1f, 1, 5}, Me(), Enemy()}, 10, 2, 2.1f);
    Run(7);
    EXPECT_EQ(Units().GetHealth(Enemy()), 85);
    EXPECT_EQ(Units().GetHealth(Enemy(1)), 96);
    EXPECT_EQ(Units().GetHealth(Enemy(2)), 96);
    EXPECT_EQ(dots.RunCount(), 0);
}

} // namespace Vantor
