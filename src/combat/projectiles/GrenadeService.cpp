/*
 * Runs each throw as one coroutine: a pooled projectile follows its GrenadeFlight frame by frame,
 * lies for the length of the fuse, explodes, fades and returns to its pool. The role passed along
 * is that of the units to hurt, and it also decides whether the danger zones are shown. The
 * context's callbacks run in the order OnLand, OnExplode, then OnHit for the victims.
 */
#include "combat/projectiles/GrenadeService.h"

#include "combat/projectiles/Explosion.h"
#include "combat/projectiles/GrenadeFlight.h"
#include "world/sound/SoundService.h"

namespace Vantor {

static ObjectPool<CircleSegmentDrawer> MakeZonePool(const CircleSegmentDrawer* prefab) {
    ObjectPool<CircleSegmentDrawer>::Calls calls;
    // The pool keeps this pointer and clones from it whenever it needs another zone, so the
    // template must outlive the pool.
    calls.Create = [prefab] {
        CircleSegmentDrawer& zone = Clone(*prefab, Pose());
        zone.Initialize(360, 32);
        return &zone;
    };
    calls.Get = [](CircleSegmentDrawer& zone) {
        zone.SetActive(true);
        zone.GetObject().SetLocalScale({0, 1, 0}); // it grows from nothing, not from its last size
    };
    calls.Release = [](CircleSegmentDrawer& zone) {
        zone.Disable();
        zone.SetActive(false);
    };
    calls.Destroy = [](CircleSegmentDrawer& zone) { zone.GetObject().Destroy(); };
    return ObjectPool<CircleSegmentDrawer>(std::move(calls), 8);
}

static GrenadeFlight FlightOf(const ThrowGrenadeContext& ctx) {
    switch (ctx.DataType) {
    case ThrowGrenadeContext::FlightData::HeightAndTime:
        return GrenadeFlight::CreateFromTimeToLand(
            ctx.ThrowPosition, ctx.TargetPosition, ctx.RotationSpeed, ctx.ThrowHeight, ctx.FlightTime, false);
    case ThrowGrenadeContext::FlightData::Velocity:
        // Only a grenade with a fuse bounces; without one it explodes where it first comes down.
        return GrenadeFlight::CreateFromAngle(
            ctx.ThrowPosition, ctx.TargetPosition, ctx.RotationSpeed, ctx.HorizontalVelocity, ctx.ExplosionDelay > 0);
    }
    throw OutOfRange("DataType");
}

// Both pools read `_config`, so it must stay declared before them in the class: members are
// initialized in the order of declaration.
GrenadeService::GrenadeService()
    : _circleZonePool(MakeZonePool(_config.MaxZonePrefab)), _fillingZonePool(MakeZonePool(_config.FillingZonePrefab)) {}

Projectile& GrenadeService::ThrowGrenade(ThrowGrenadeContext ctx, UnitRole role) {
    Projectile& grenade = _pools.Launch(_config.GetGrenadeByType(ctx.GrenadeType), {ctx.ThrowPosition});
    StartRoutine(ThrowRoutine(grenade, std::move(ctx), role));
    return grenade;
}

// The context is taken by value because the routine runs on long after the call that started it.
Routine GrenadeService::ThrowRoutine(Ref<Projectile> grenade, ThrowGrenadeContext ctx, UnitRole role) {
    GrenadeFlight flight = FlightOf(ctx);
    for (float time = 0;;) {
        auto [position, rotation, isLanded] = flight.GetPositionAtTime(time);
        grenade->GetObject().SetPose({position, rotation});
        if (isLanded) break;
        time += Clock::Delta();
        co_await NextFrame();
    }
    // The last step of a bounce may end below the ground.
    Vector3 position = grenade->Position();
    position.y = std::max(position.y, ctx.TargetPosition.y);
    grenade->GetObject().SetPosition(position);
    if (ctx.OnLand) ctx.OnLand(position);

    // Both branches last as long as the fuse; the first also draws the zones for the player.
    if (role == UnitRole::Player)
        co_await WarningFuseRoutine(position, ctx.ExplosionRadius, ctx.ExplosionDelay);
    else
        co_await Seconds(ctx.ExplosionDelay);

    if (ctx.OnExplode) ctx.OnExplode(position);
    Explosion{ctx.Source, position, ctx.ExplosionRadius, float(ctx.Damage), ctx.Impulse, role}.DamageAround(ctx.OnHit);
    Services::Get<SoundService>().PlayEnemyAttackSound(position, WeaponSound::GrenadeExplosion, 1);
    if (ctx.ExplosionEffectPrefab) PlayPooledEffect(*ctx.ExplosionEffectPrefab, {position});
    co_await grenade->DestroyRoutine();
    // The wait above takes several frames, in which the grenade may have been destroyed. It must
    // go back under the same template that it was launched with.
    if (grenade) _pools.Release(*_config.GetGrenadeByType(ctx.GrenadeType), *grenade);
}

// The inner disc reaches the edge of the circle as the fuse ends.
Routine GrenadeService::WarningFuseRoutine(Vector3 position, float radius, float seconds) {
    Ref<CircleSegmentDrawer> maxZone = _circleZonePool.Get(), fillingZone = _fillingZonePool.Get();
    maxZone->GetObject().SetPosition(position + WorldUp * 0.1f);
    // One centimeter above the outer circle, so that the two flat shapes do not lie in the same
    // plane.
    fillingZone->GetObject().SetPosition(position + WorldUp * 0.11f);
    maxZone->LerpToRadius(radius, 0.1f);
    fillingZone->LerpToRadius(radius, seconds);
    co_await Seconds(seconds);
    _fillingZonePool.Release(*fillingZone);
    _circleZonePool.Release(*maxZone);
}

} // namespace Vantor
