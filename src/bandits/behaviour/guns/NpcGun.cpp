/*
 * Turns a move's plain bullet values into launched projectiles, adding the bandit's multipliers,
 * the muzzle position and the bandit as the source.
 */
#include "bandits/behaviour/guns/NpcGun.h"

#include "core/geometry/VectorExtensions.h"
#include "platform/view/ParticleEffect.h"

namespace Vantor {

void NpcGun::PlayFxAndSound(WeaponSound sound) const {
    if (ParticleEffect* flash = _view->Fx()) flash->Play();
    PlayNpcAttackSound(_bandit->Position(), sound);
}

void NpcGun::SetAttackStyle(int shotNumber, int shotsAmount) const {
    // In a burst of three, shots 0 and 1 are bursting and shot 2 is single. An amount of 0 gives
    // single as well.
    bool isBursting = shotsAmount > 0 && shotNumber + 1 != shotsAmount;
    _bandit->Animator().SetAttackStyle(isBursting ? WeaponAnimationStyle::Bursting : WeaponAnimationStyle::Single);
}

Projectile& NpcGun::Launch(const NpcBullet& bullet, Vector3 direction) const {
    ShootBulletContext shot;
    shot.ShootPosition = Muzzle().Position();
    shot.Source = _bandit;
    shot.Speed = bullet.Speed;
    // The multiplier is applied here for each bullet, so callers pass plain damage; multiplying
    // earlier would count the perk twice.
    shot.Damage = bullet.Damage * _multipliers.Damage;
    shot.ImpulsePower = bullet.Impulse;
    shot.Direction = direction;
    shot.ProjectileType = bullet.Type;
    shot.OnHit = bullet.OnHit;
    shot.Lifetime = bullet.Lifetime;
    return Services::Get<ProjectileService>().ShootEnemyBullet(shot);
}

void NpcGun::LaunchFan(const NpcBullet& bullet, Vector3 direction, const Function<void(Projectile&)>& onLaunched) const {
    std::vector<Vector3> fan;
    SpreadToYAngledDirectionsNonAlloc(direction, _multipliers.ShotAmount, _multipliers.ShotAngle, fan);
    for (Vector3 way : fan) {
        Projectile& launched = Launch(bullet, way);
        // The callback runs once per bullet of the fan, not once per shot, which lets a move track
        // or resize each of them. It may be empty.
        if (onLaunched) onLaunched(launched);
    }
}

} // namespace Vantor
