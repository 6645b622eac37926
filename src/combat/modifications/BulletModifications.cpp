/*
 * Changes shots and grenades before they leave the weapon, by rewriting the context that describes
 * them. Each modification takes a context by value and returns it with another projectile type,
 * lifetime, hit action or redirect handler. The hit actions run later, when the projectile lands,
 * so they capture copies of what they need and look up services and mostly content at that moment.
 * They lead on to knockback, an explosion in the next frame or a damage over time run.
 */
#include "combat/modifications/BulletModifications.h"

#include "bandits/spawning/BanditsNpcService.h"
#include "combat/hazards/DamageOverTimeService.h"
#include "combat/projectiles/Explosion.h"
#include "combat/projectiles/ProjectilePools.h"
#include "core/services/CoroutineHost.h"
#include "core/services/Services.h"
#include "core/utility/EnumerableExtensions.h"
#include "units/character/Humanoids.h"
#include "units/model/UnitService.h"
#include "world/sound/SoundService.h"

#include <cmath>

namespace Vantor {

namespace {

bool IsUnitAlive(const IUnitView* unit) { return Services::Get<UnitService>().IsAlive(unit); }

// Units other than bandits are left alone. The direction is flattened first, so a shot from above
// still pushes along the ground.
void AddKnockback(IUnitView& unit, Vector3 direction, const KnockbackModifierConfig& config, WeaponModificationPower power) {
    auto* bandit = dynamic_cast<Bandit*>(&unit);
    if (!bandit) return;
    Services::Get<BanditsNpcService>().TryKnockback(
        *bandit, {Normalize(Flat(direction)), config.GetPreset(power), config.StandupTime, config.RandomStandupDelay});
}

ShootBulletContext MakePiercing(ShootBulletContext pcx, ProjectileType type) {
    pcx.Type = ShootBulletContext::TargetType::Straight;
    pcx.Target = nullptr;
    pcx.ProjectileType = type;
    pcx.Lifetime *= 2;
    pcx.OnHit = nullptr;
    pcx.RedirectHandlers.clear();
    return pcx;
}

// Picks the next target of a bouncing bullet. It keeps no state between calls, so one handler can
// serve many bullets at once.
class RicochetHandler final : public IRedirectHandler {
public:
    explicit RicochetHandler(const RicochetModificationConfig& config) : _config(config) {}

    void Handle(
        IUnitView& received, std::span<const Ref<IUnitView>> contacted, float damage, std::vector<RedirectContext>& buffer) override {
        // With Bounces at 2, the bullet is passed on while 0 or 1 units are listed as contacted
        // and stops at 2.
        if (std::ssize(contacted) >= _config.Bounces) return;
        Vector3 from = Services::Get<UnitService>().GetPosition(received);
        std::vector<Character*> enemies;
        Services::Get<CharacterUnitService>().GetAllCharactersInRangeByRole(from, _config.BounceDistance, UnitRole::Enemy, enemies);
        std::erase_if(enemies, [&](Character* enemy) { return enemy == &received || Contains(contacted, Ref<IUnitView>(enemy)); });
        Character* nearest = MinByOrDefault(enemies, [from](const Character* enemy) { return Distance(enemy->Position(), from); });
        // DamageReduction is the share that remains, not the share taken off: at 0.7, a damage of
        // 40 goes on as 28. With no enemy in reach the buffer stays as it was, and there is no
        // bounce.
        if (nearest) buffer.push_back({nearest, _config.DamageReduction * damage});
    }

private:
    RicochetModificationConfig _config;
};

// The parameters are values because the routine outlives the hit action that starts it. Waiting a
// frame keeps the explosion's damage from running inside the handling of the bullet's hit.
Routine ExplodeInNextFrame(Vector3 position, Explosion explosion) {
    co_await NextFrame();
    // The blast is centred half a metre below the effect and the sound, which stay at the unit's
    // position.
    explosion.Position = position - WorldUp * 0.5f;
    explosion.DamageAround();
    const auto& config = Content::Only<WeaponModificationsConfig>();
    PlayPooledEffect(*config.DeathExplosionEffectPrefab, {position});
    Services::Get<SoundService>().PlayAudioClip(position, config.DeathExplosionSound);
}

} // namespace

RecoilData ArcShootingModification::ModifyRecoil(RecoilData recoilData) const {
    // Each shot advances the sine by 30 degrees. Cubing keeps the sign and holds more shots near
    // the middle: shots 0 to 3 give 0, 0.125, 0.65 and 1, and shot 9 gives -1.
    float swing = std::sin(float(recoilData.ShotNumber) * 360 / ArcPeriod * ToRadians);
    recoilData.FirstShotRecoil = recoilData.MaxRecoil = ArcAngle;
    recoilData.RecoilNormalizedDeviation = swing * swing * swing;
    return recoilData;
}

ShootBulletContext PiercingShotModification::ModifyBulletContext(ShootBulletContext pcx) const {
    return MakePiercing(std::move(pcx), ProjectileType::Piercing);
}

ShootBulletContext HeavyPiercingShotModification::ModifyBulletContext(ShootBulletContext pcx) const {
    pcx = MakePiercing(std::move(pcx), ProjectileType::HeavyPiercing);
    // Set after MakePiercing, which would clear it. The flight direction is copied, as the context
    // is gone by the time of the hit.
    pcx.OnHit = [direction = pcx.Direction, power = _power](IUnitView& unit) {
        if (IsUnitAlive(&unit))
            AddKnockback(unit, direction, Content::Only<WeaponModificationsConfig>().HeavyBulletKnockbackModifierConfig, power);
    };
    return pcx;
}

ShootBulletContext KnockbackModification::ModifyBulletContext(ShootBulletContext pcx) const {
    return ShootBulletContext::Modify(
        pcx, pcx.Lifetime, ProjectileType::Normal, [direction = pcx.Direction, power = _power](IUnitView& unit) {
            AddKnockback(unit, direction, Content::Only<WeaponModificationsConfig>().KnockbackModifierConfig, power);
        });
}

RicochetModification::RicochetModification(WeaponModificationPower power)
    : _handler(std::make_shared<RicochetHandler>(Content::Only<WeaponModificationsConfig>().GetBounceModificationConfig(power))) {}

ShootBulletContext RicochetModification::ModifyBulletContext(ShootBulletContext pcx) const {
    return ShootBulletContext::Modify(pcx, pcx.Lifetime, ProjectileType::Ricochet, {}, {_handler});
}

// The damage is what the weapon deals in ExplosionDpsTime: 0.5 s at 100 per second gives 50.
// _config must stay declared before _damage, which is computed from it.
DeathExplosionModification::DeathExplosionModification(int weaponDps, WeaponModificationPower power)
    : _config(Content::Only<WeaponModificationsConfig>().GetDeathExplosionConfig(power)),
      _damage(_config.ExplosionDpsTime * float(weaponDps)) {}

ShootBulletContext DeathExplosionModification::ModifyBulletContext(ShootBulletContext pcx) const {
    Explosion explosion{.Source = pcx.Source, .Radius = _config.ExplosionRadius, .Damage = _damage, .Impulse = _config.ExplosionImpulse};
    return ShootBulletContext::Modify(pcx, pcx.Lifetime, pcx.ProjectileType, [explosion](IUnitView& unit) {
        // Relies on the action running after the bullet's own damage; otherwise the victim would
        // still count as alive and nothing would explode.
        if (IsUnitAlive(&unit)) return;
        // The position is read now, since the unit may be gone when the routine resumes.
        Services::Get<CoroutineHost>().StartRoutine(ExplodeInNextFrame(Services::Get<UnitService>().GetPosition(unit), explosion));
    });
}

// Both kinds take their share of the weapon's damage from the ignition list.
DotModification::DotModification(int weaponDps, bool isIgnition, WeaponModificationPower power)
    : _isIgnition(isIgnition), _isContagious(power == WeaponModificationPower::High) {
    const auto& config = Content::Only<WeaponModificationsConfig>();
    _dot = (isIgnition ? config.GetIgnitionModificationConfigs(power) : config.GetPoisonModificationConfigs(power)).DamageOverTimeConfig;
    // Turns a share of the weapon's damage per second into damage per tick: a share of 0.2, 100
    // per second and a TickPeriod of 0.5 give 10, which is 20 per second.
    _dot.DamagePerTick = config.GetIgnitionModificationDps(power) * float(weaponDps) * _dot.TickPeriod;
}

ShootBulletContext DotModification::ModifyBulletContext(ShootBulletContext pcx) const {
    return ShootBulletContext::Modify(
        pcx, pcx.Lifetime, _isIgnition ? ProjectileType::Flame : ProjectileType::Toxic, MakeHitAction(pcx.Source));
}

ThrowGrenadeContext DotModification::ModifyGrenadeContext(ThrowGrenadeContext gcx) const {
    gcx.GrenadeType = _isIgnition ? GrenadeType::Molotov : GrenadeType::SubBarrelToxic;
    // Replaces any hit action the grenade already had.
    gcx.OnHit = MakeHitAction(gcx.Source);
    return gcx;
}

// Bullets and grenades share this action. The dead are skipped, so a killing hit starts no run. A
// source that is not a Character is passed on as null.
HitAction DotModification::MakeHitAction(const Ref<IUnitView>& source) const {
    return [dot = _dot, isContagious = _isContagious, source](IUnitView& target) {
        if (!IsUnitAlive(&target)) return;
        DamageOverTimeStartContext start{dot, dynamic_cast<Character*>(source.Get()), dynamic_cast<Character*>(&target)};
        auto& service = Services::Get<DamageOverTimeService>();
        // Each contagious hit starts a run of its own, while AddDot may refresh an older one. With
        // 10 per tick on the first victim, those infected later take 5 for the same lifetime.
        if (isContagious)
            service.AddContagiousDot(start, ContagiousRadius, dot.DamagePerTick * ContagiousDamageCoefficient, dot.LifeTime);
        else
            service.AddDot(start);
    };
}

} // namespace Vantor
