/*
 * Shoots bullets, throws grenades and sets off a bomb through the services themselves, without a
 * gun, and checks who is hit, how hard and when. Shot builds a default bullet that the tests
 * adjust before they hand it to ShootPlayerBullet or ShootEnemyBullet; the frames then run and the
 * hits are read from the stage. Many cases place targets and thin walls so close together that a
 * single frame carries the bullet past both. The last test needs no stage and asks GrenadeFlight
 * for positions directly.
 */
#include "combat/projectiles/ProjectileService.h"

#include "combat/projectiles/Bomb.h"
#include "combat/projectiles/GrenadeFlight.h"
#include "combat/projectiles/GrenadeService.h"
#include "platform/physics/Body.h"

#include "support/RangeStage.h"

#include <set>

using namespace Vantor;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class ProjectileTest : public RangeStage {
protected:
    static ProjectileService& Bullets() { return Services::Get<ProjectileService>(); }

    // The muzzle is raised by one unit above the given point, so callers pass positions on the
    // ground. Speed 30 and lifetime 1 give a reach of 30, and longer flights must raise Lifetime.
    static ShootBulletContext Shot(Vector3 from, Vector3 direction, ProjectileType type = ProjectileType::Normal) {
        return {.ShootPosition = from + WorldUp,
            .Source = Me(),
            .Speed = 30,
            .Damage = 7,
            .Direction = direction,
            .Lifetime = 1,
            .ProjectileType = type};
    }

    // Inactive drawers are skipped, so a zone that was hidden but kept does not count.
    static int ShownZones() {
        std::vector<CircleSegmentDrawer*> zones;
        Scenes::FindAll(zones, Inactive::Skip);
        return static_cast<int>(zones.size());
    }
};

TEST_F(ProjectileTest, BulletsHurtTheirRoleOnlyAndStopAtWalls) {
    Character &citizen = AddDummy({0, 0, 4}, 100, UnitRole::Neutral), &first = AddDummy({0, 0, 8}), &second = AddDummy({0, 0, 11});
    Character& covered = AddDummy({0, 0, 16});
    AddWall({0, 1, 14}, {4, 4, 0.1f});
    Run(0.1f);
    // The neutral citizen stands nearer than the first enemy and must let the bullet through. A
    // normal bullet ends at its first victim, so second gets nothing yet.
    Bullets().ShootPlayerBullet(Shot({0, 0, 1}, {0, 0, 1}));
    Run(1);
    EXPECT_THAT(DamageTo(first), ElementsAre(7));
    EXPECT_EQ(Hits.size(), 1u);

    Bullets().ShootPlayerBullet(Shot({0, 0, 1}, {0, 0, 1}, ProjectileType::Piercing));
    // This one starts between second and the wall and flies back over both dummies and the
    // citizen; of all of them only the player may be hurt.
    Bullets().ShootEnemyBullet(Shot({0, 0, 12.5f}, {0, 0, -1}, ProjectileType::Piercing));
    Run(1);
    EXPECT_THAT(DamageTo(first), ElementsAre(7, 7));
    EXPECT_THAT(DamageTo(second), ElementsAre(7));
    EXPECT_THAT(DamageTo(Me()), ElementsAre(7));
    EXPECT_THAT(DamageTo(citizen), IsEmpty());
    EXPECT_THAT(DamageTo(covered), IsEmpty());
    EXPECT_EQ(Bullets().BulletsInFlight(), 0);
}

TEST_F(ProjectileTest, AnEnemyBulletFromAfarStopsAtAThinWallOrHitsThePlayer) {
    AddWall({0, 1, 10}, {4, 4, 0.1f});
    Run(0.1f);
    // At 60 frames a second 200 m/s is about 3.3 m per frame, far more than the 0.1 of the wall.
    // The small steps in distance shift where each frame ends relative to the wall and the player.
    for (float speed : {7.0f, 35.0f, 200.0f}) {
        for (float distance = 11.2f; distance < 15; distance += 0.4f) {
            Hits.clear();
            for (float side : {1.0f, -1.0f}) { // one from behind the wall, one over open ground
                ShootBulletContext shot = Shot({0, 0, side * distance}, {0, 0, -side});
                shot.Speed = speed;
                // The damage tells the two bullets apart: a 2 in the list would mean that one came
                // through the wall.
                shot.Damage = side > 0 ? 2 : 1;
                // At 7 m/s the longest way takes about 2.1 seconds, more than the default lifetime
                // of 1.
                shot.Lifetime = 5;
                Bullets().ShootEnemyBullet(shot);
            }
            Run(distance / speed + 0.1f);
            EXPECT_THAT(DamageTo(Me()), ElementsAre(1)) << speed << " m/s from " << distance;
            EXPECT_EQ(Bullets().BulletsInFlight(), 0);
        }
    }
}

TEST_F(ProjectileTest, AHomingBulletFollowsItsTargetAndOutlivesIt) {
    Character& target = AddDummy({0, 0, 12});
    // The direction is left at zero, so the course comes from HomingOn alone. The target jumps
    // aside after 0.1 seconds, when the bullet has flown about 3 of the 11 metres.
    Bullets().ShootPlayerBullet(Shot({0, 0, 1}, {}).HomingOn(target));
    Run(0.1f);
    target.GetObject().SetPosition({8, 0, 8});
    Run(0.6f);
    EXPECT_THAT(DamageTo(target), ElementsAre(7));

    // The lease keeps a handle on the bullet while its target is removed and destroyed. After 0.9
    // seconds at speed 30 it has flown about 27, and at 1.1 its lifetime of 1 is over.
    Lease<Projectile> bullet = Bullets().ShootPlayerBullet(Shot({0, 0, 1}, {}).HomingOn(target));
    Units().RemoveUnit(target);
    target.GetObject().Destroy();
    Run(0.9f);
    EXPECT_TRUE(Bullets().HasProjectile(bullet.Get()));
    EXPECT_GT(bullet->Position().Length(), 25);
    Run(0.2f);
    EXPECT_FALSE(Bullets().HasProjectile(bullet.Get()));
}

// The fastest bullets fly as far in a frame as others do on a phone that draws 20 a second.
TEST_F(ProjectileTest, AnEnemyBeforeAWallIsHitAlsoInLongFrames) {
    Character& target = AddDummy({0, 0, 0.6f});
    AddWall({0, 1, 1.6f}, {4, 4, 0.1f});
    Run(0.1f);
    // At 90 m/s a frame covers 1.5 m, as 30 m/s does at 20 frames a second. From a muzzle at 0.2
    // the first step would end at 1.7, behind both the target and the wall, and the target must
    // still win as the nearer one.
    for (float speed : {20.0f, 40.0f, 60.0f, 90.0f}) {
        for (float muzzle = 0.2f; muzzle < 0.6f; muzzle += 0.1f) {
            Hits.clear();
            ShootBulletContext shot = Shot({0.1f, 0.3f, muzzle}, {});
            shot.Speed = speed;
            Bullets().ShootPlayerBullet(shot.HomingOn(target));
            Run(0.3f);
            EXPECT_THAT(DamageTo(target), ElementsAre(7)) << speed << " m/s from " << muzzle;
        }
    }
    Hits.clear();
    target.GetObject().SetPosition({0, 0, 5});
    AddWall({0, 1, 5.6f}, {4, 4, 0.1f});
    Run(0.1f);
    for (ProjectileType type : {ProjectileType::Normal, ProjectileType::Piercing}) {
        // The shot starts beyond the first wall, which is still standing at 1.6. Steps of 1.5 lead
        // from 3 to 4.5 and then to 6, so the second one crosses the target and the new wall
        // together.
        ShootBulletContext shot = Shot({0, 0, 3}, {0, 0, 1}, type);
        shot.Speed = 90;
        Bullets().ShootPlayerBullet(shot);
        Run(0.3f);
    }
    EXPECT_THAT(DamageTo(target), ElementsAre(7, 7));
    EXPECT_EQ(Bullets().BulletsInFlight(), 0);
}

// The muzzle is half a metre before the shooter, whose back may touch a fence.
TEST_F(ProjectileTest, AShooterWithTheBackToAThinWallHitsAsInTheOpen) {
    Character& target = AddDummy({0, 0, 5});
    AddWall({0, 1, -0.4f}, {4, 4, 0.1f});
    Run(0.1f);
    for (ProjectileType type : {ProjectileType::Normal, ProjectileType::Piercing}) {
        // The wall stands 0.4 behind the shooter and must not count as an obstacle, whether the
        // bullet is straight or homing, normal or piercing.
        for (bool isHoming : {false, true}) {
            Hits.clear();
            ShootBulletContext shot = Shot({0.1f, 0.2f, 0.5f}, {0, 0, 1}, type);
            Bullets().ShootPlayerBullet(isHoming ? shot.HomingOn(target) : shot);
            Run(0.5f);
            EXPECT_THAT(DamageTo(target), ElementsAre(7)) << "homing: " << isHoming;
        }
    }
}

// The cast of a long frame reaches from the shooter to the wall behind the target.
TEST_F(ProjectileTest, AStraightBulletHitsAnEnemyRightBeforeTheGunInLongFrames) {
    Character& target = AddDummy({0, 0, 1.2f});
    AddWall({0, 1, 1.8f}, {4, 4, 0.1f});
    Run(0.1f);
    // From the muzzle at 0.5 the first frame ends at 1.0, 1.5 or 2.0, thus before the target,
    // between target and wall, or behind both.
    for (float speed : {30.0f, 60.0f, 90.0f}) {
        Hits.clear();
        ShootBulletContext shot = Shot({0.1f, 0.2f, 0.5f}, {0, 0, 1});
        shot.Speed = speed;
        Bullets().ShootPlayerBullet(shot);
        Run(0.5f);
        EXPECT_THAT(DamageTo(target), ElementsAre(7)) << speed << " m/s";
    }
}

TEST_F(ProjectileTest, BulletsComeBackFromThePoolAsTheyWere) {
    std::set<Projectile*> seen;
    for (int i = 0; i < 3; ++i) {
        Projectile& bullet = Bullets().ShootEnemyBullet(Shot({5, 0, 0}, {0, -1, 0}));
        EXPECT_EQ(bullet.GetObject().LocalScale(), Vector3(1));
        EXPECT_TRUE(bullet.GetObject().FindChild("shine")->IsActiveInTree());
        // The scale is spoilt on purpose: the next round gets the same object and must find it
        // back at 1. The run outlasts the lifetime of 1, so the bullet is free again by then.
        bullet.GetObject().SetLocalScale(Vector3(3));
        seen.insert(&bullet);
        Run(2.3f);
    }
    EXPECT_EQ(seen.size(), 1u);
}

TEST_F(ProjectileTest, GrenadesExplodeAfterFlightAndFuseWithoutFalloff) {
    // The grenade lands at z = 1 with a radius of 2.5: inside is 2 away, outside 2.6 and the
    // player 1.
    Character &inside = AddDummy({2, 0, 1}), &outside = AddDummy({0, 0, 3.6f});
    GrenadeFlightConfig flight{.FlightTime = 0.8f, .ThrowHeightMin = 1, .ThrowHeightMax = 3, .ExplosionDelay = 1, .ExplosionRadius = 2.5f};
    auto grenade = ThrowGrenadeContext::CreateFromFlightConfig(nullptr, {0, 1, -8}, {0, 0, 1}, 12, 9, 5, flight);
    EXPECT_EQ(grenade.ThrowHeight, 3);
    for (bool isEnemy : {false, true}) {
        // Each pass needs an empty list of hits and a clock at zero, and arming with nothing is
        // the step that gives both.
        Arm({});
        auto& grenades = Services::Get<GrenadeService>();
        isEnemy ? grenades.ThrowEnemyGrenade(grenade) : grenades.ThrowPlayerGrenade(grenade);
        Run(1.3f);
        EXPECT_EQ(ShownZones(), isEnemy ? 2 : 0);
        Run(1);
        EXPECT_EQ(ShownZones(), 0);
        ASSERT_EQ(Hits.size(), 1u);
        // The cast gives both arms of the conditional the same pointer type.
        EXPECT_EQ(Hits[0].Receiver, isEnemy ? static_cast<Character*>(&Me()) : &inside);
        EXPECT_EQ(Hits[0].Damage, 12);
        // The flight of 0.8 and the fuse of 1 add up to 1.8. The full 12 at 2 of 2.5 metres shows
        // that distance takes nothing off.
        EXPECT_NEAR(Hits[0].Time, 1.8f, Frames3);
    }
    EXPECT_EQ(Units().GetHealthPercentage(outside), 1);
}

TEST_F(ProjectileTest, ABombPushesBodiesOfItsLayersLessWithDistance) {
    Content::Read("templates/quarry.txt", R"({name: quarry, children: [
        {name: bomb, Bomb: {range: 4, effectPower: [[0, 1], [1, 0]], forceMultiplier: 20, mask: [Props]}, children: [{name: visual}]},
        {name: near, layer: Props, at: [1, 0, 0], Body: {Mass: 2, UsesGravity: false}, Collider: {Sphere: 0.2}},
        {name: far, layer: Props, at: [0, 0, -3], Body: {Mass: 2, UsesGravity: false}, Collider: {Sphere: 0.2}},
        {name: masked, layer: Items, at: [-1, 0, 0], Body: {Mass: 2, UsesGravity: false}, Collider: {Sphere: 0.2}}]})");
    Object& quarry = Clone(Content::Get<Object>("quarry"), Pose{{40, 20, 0}});
    Run(0.1f);
    quarry.FindChild("bomb")->Get<Bomb>().Explode();
    Run(0.05f);
    auto velocityOf = [&](std::string_view name) { return quarry.FindChild(name)->Get<Body>().Velocity(); };
    // At distance 1 of 4 the curve gives 0.75, times 20 is 15, and over a mass of 2 that makes
    // 7.5. At distance 3 it gives 0.25, thus 2.5, away from the bomb along negative z.
    EXPECT_NEAR(velocityOf("near").x, 7.5f, 0.3f);
    EXPECT_NEAR(velocityOf("far").z, -2.5f, 0.3f);
    EXPECT_EQ(velocityOf("masked").x, 0);
    EXPECT_FALSE(quarry.FindChild("bomb")->FindChild("visual")->IsActiveSelf());
}

TEST(GrenadeFlightTest, Arcs) {
    auto lob = GrenadeFlight::CreateFromTimeToLand({0, 2, 0}, {0, 0, 10}, 0, 3, 2, false);
    // Half way the straight line is at height 1, and the arc adds its full 3. After the flight
    // time the position stays at the target.
    EXPECT_TRUE(Near(lob.GetPositionAtTime(1).PositionAtTime, {0, 4, 5}));
    EXPECT_EQ(lob.GetPositionAtTime(5).PositionAtTime, Vector3(0, 0, 10));

    auto bouncing = GrenadeFlight::CreateFromAngle({}, {0, 0, 10}, 0, 10, true);
    EXPECT_FALSE(bouncing.GetPositionAtTime(1.3f).IsLanded);
    EXPECT_TRUE(bouncing.GetPositionAtTime(1.6f).IsLanded);
    EXPECT_NEAR(bouncing.GetPositionAtTime(1.6f).PositionAtTime.z, 10.08f, 0.001f);

    // A throw with zero in place of the 10 above, or with no time to land, counts as landed at
    // once.
    EXPECT_TRUE(GrenadeFlight::CreateFromAngle({}, {0, 0, 10}, 0, 0, true).GetPositionAtTime(0).IsLanded);
    EXPECT_TRUE(GrenadeFlight::CreateFromTimeToLand({}, {0, 0, 10}, 0, 3, 0, false).GetPositionAtTime(0).IsLanded);
}

} // namespace
