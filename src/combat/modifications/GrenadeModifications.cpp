/*
 * Gives thrown grenades an aftermath: splinters, burning droplets or a puddle, and turns some
 * shots of a weapon into grenades. The modifications hang actions on the grenade's OnExplode or
 * OnLand, which run when it gets there. Puddles go straight to HazardService, while splinters and
 * droplets are thrown one after another by routines through GrenadeService. Weapon damage is
 * converted once, in the constructors, so the actions just copy finished values.
 */
#include "combat/modifications/GrenadeModifications.h"

#include "combat/hazards/HazardService.h"
#include "combat/projectiles/GrenadeService.h"
#include "core/geometry/VectorExtensions.h"
#include "core/services/CoroutineHost.h"
#include "core/services/Services.h"
#include "core/utility/GameplayUtility.h"
#include "core/utility/NumberExt.h"
#include "world/sound/SoundService.h"

namespace Vantor {

namespace {

constexpr Vector3 SplinterLift{0, 0.5f, 0}; // splinters start this far above the grenade

// Raising the point by half a metre before the projection lets a landing point level with the
// ground, or slightly under it, be projected from above. These puddles hurt enemies only.
template <class Config> void PlacePuddle(const Config& puddle, Vector3 position) {
    Services::Get<HazardService>().AddHazardInWorld(puddle, UnitRole::Enemy, ProjectToGround(position + WorldUp * 0.5f) + WorldUp * 0.1f);
}

// The context is taken by value because the routine runs on after the explosion's action has
// returned.
Routine ThrowClusterSplinters(ThrowGrenadeContext main, Vector3 start) {
    const auto& config = Content::Only<WeaponModificationsConfig>();
    Vector3 previous;
    for (int i = 0; i < ClusterExplosions::Amount; ++i) {
        ThrowGrenadeContext splinter = ClusterExplosions::GenerateGrenadeContext(
            main.Source, start, main.Damage, config.SplinterConfig, config.SplinterDistance, main.Impulse, previous);
        // Read before the splinter is moved away below. Each splinter thus keeps its distance from
        // the one just before it, not from all the earlier ones.
        previous = splinter.TargetPosition;
        splinter.GrenadeType = GrenadeType::Cluster;
        Services::Get<GrenadeService>().ThrowPlayerGrenade(std::move(splinter));
        co_await Seconds(0.04f);
    }
}

// All droplets but the first keep away from the big puddle.
Routine ThrowFlameDroplets(ThrowGrenadeContext main, Vector3 start, FlamePuddleModificationConfig config) {
    co_await Seconds(0.1f);
    for (int i = 0; i < FlamePuddleModification::MiniPuddleAmount; ++i) {
        ThrowGrenadeContext droplet = ClusterExplosions::GenerateGrenadeContext(main.Source, start, main.Damage,
            config.SplinterFlightConfig, config.SplinterFlightDistance, main.Impulse, i == 0 ? Vector3() : main.TargetPosition);
        // Droplets are built afresh instead of copied from the main grenade, so they lay a small
        // puddle but do not spill droplets of their own. Big and small puddles are the same hazard
        // type, so where they overlap an enemy is hit once per delay.
        droplet.OnLand = [puddle = config.SplinterPuddleConfig](Vector3 position) { PlacePuddle(puddle, position); };
        Services::Get<GrenadeService>().ThrowPlayerGrenade(std::move(droplet));
        co_await Seconds(0.07f);
    }
}

} // namespace

ThrowGrenadeContext ClusterExplosions::ModifyGrenadeContext(ThrowGrenadeContext gcx) const {
    // The copy is taken before the action is added, so it does not contain itself. Changes that
    // later modifications make to the grenade do not reach the splinters.
    auto burst = [gcx](Vector3 position) {
        Services::Get<CoroutineHost>().StartRoutine(ThrowClusterSplinters(gcx, position + SplinterLift));
    };
    AddAction(gcx.OnExplode, burst);
    return gcx;
}

ThrowGrenadeContext ClusterExplosions::GenerateGrenadeContext(Ref<IUnitView> origin, Vector3 position, int mainDamage,
    const GrenadeFlightConfig& config, float splinterDistance, float impulse, Vector3 prevLandPos) {
    constexpr int mostTries = 100;
    Vector3 target;
    // Draws points in a circle around the start until one lies far enough from prevLandPos: at
    // least 2 m for a splinterDistance of 5. The forbidden circle covers at most 16% of the area,
    // so few draws are needed. After the last try the final point is used even if it is too close.
    for (int i = 0; i < mostTries; ++i) {
        target = position + ToXZ(GameRandom().InUnitCircle(), 0) * splinterDistance;
        if (Distance(target, prevLandPos) >= 0.4f * splinterDistance) break;
    }
    return ThrowGrenadeContext::CreateFromFlightConfig(
        origin, position, target, RoundToInt(float(mainDamage) * SplinterDamageReduction), splinterDistance, impulse, config);
}

FlamePuddleModification::FlamePuddleModification(int weaponDps, WeaponModificationPower power)
    : _config(Content::Only<WeaponModificationsConfig>().GetFlamePuddleConfig(power)) {
    // The configured Damage is a share of the weapon's damage per second and becomes damage per
    // hit. A share of 0.2, 100 per second and a Delay of 0.5 give 10 per hit, so a change of Delay
    // leaves the damage per second the same. _config is a copy, so the content keeps its shares.
    for (LavaPuddleHazardConfig* puddle : {&_config.PuddleConfig, &_config.SplinterPuddleConfig})
        puddle->Damage = puddle->Delay * (puddle->Damage * float(weaponDps));
}

ThrowGrenadeContext FlamePuddleModification::ModifyGrenadeContext(ThrowGrenadeContext gcx) const {
    gcx.ExplosionEffectPrefab = Content::Only<WeaponModificationsConfig>().FieryEffectPrefab;
    auto spill = [gcx, config = _config](Vector3 position) {
        PlacePuddle(config.PuddleConfig, position);
        Services::Get<SoundService>().PlayAudioClip(position, Content::Only<WeaponModificationsConfig>().FlamePuddleSound);
        // Below Medium the grenade leaves just the one big puddle.
        if (config.Power >= WeaponModificationPower::Medium)
            Services::Get<CoroutineHost>().StartRoutine(ThrowFlameDroplets(gcx, position + SplinterLift, config));
    };
    AddAction(gcx.OnLand, spill);
    return gcx;
}

ToxicPuddleModification::ToxicPuddleModification(int weaponDps) : _puddle(Content::Only<WeaponModificationsConfig>().PoisonPuddleConfig) {
    // Unlike the flame puddle, Delay plays no part here: a shorter one means more damage per
    // second, as each hit stays the same.
    _puddle.Damage = float(weaponDps) * DpstoDotDamage;
}

ThrowGrenadeContext ToxicPuddleModification::ModifyGrenadeContext(ThrowGrenadeContext gcx) const {
    gcx.ExplosionEffectPrefab = Content::Only<WeaponModificationsConfig>().PoisonousExplosionPrefab;
    AddAction(gcx.OnLand, [puddle = _puddle](Vector3 position) {
        PlacePuddle(puddle, position);
        Services::Get<SoundService>().PlayAudioClip(position, Content::Only<WeaponModificationsConfig>().ToxicPuddleSound);
    });
    return gcx;
}

// One grenade stands for the bullets of a span of time. With 3 s, a fireRate of 0.2 s between
// shots and 100 damage per second, it comes every 15 bullets and deals 300. A fireRate of 0 gives
// a period of 0 instead of a division by zero.
GrenadeShotModification::GrenadeShotModification(int weaponDps, float fireRate, WeaponModificationPower power) {
    float seconds = Content::Only<WeaponModificationsConfig>().GetGrenadeShotConfig(power).GrenadePerTime;
    _bulletPeriod = fireRate > 0 ? RoundToInt(seconds / fireRate) : 0;
    _grenadeDamage = RoundToInt(seconds * float(weaponDps));
}

const GrenadeFlightConfig& GrenadeShotModification::FlightOverride() const {
    return Content::Only<WeaponModificationsConfig>().GrenadeShotFlight;
}

Volley GrenadeShotModification::ModifyVolley(Volley volley) const {
    // The grenade's damage already covers the whole weapon, so a shot that becomes one leaves as a
    // single projectile, however many pellets the weapon fires.
    if (ShouldBeGrenades()) volley.ProjectilesPerShot = 1;
    return volley;
}

} // namespace Vantor
