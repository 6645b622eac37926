/*
 * Holds two moves that spread bullets around a flat heading. The arc move works out all its
 * directions before the first shot and then walks through them, either frame by frame or in one
 * go. The shotgun move turns towards its target, locks its heading and fires everything at once
 * along the way the body faces. In both, each direction passes through LaunchFan, so the
 * multi-shot perk multiplies every bullet of the spread.
 */
#include "bandits/behaviour/guns/ArcNpcAttackStates.h"

#include "core/geometry/VectorExtensions.h"
#include "platform/time/Clock.h"

namespace Vantor {

// Arc shots

Routine ArcShootNpcAttackState::ShootingRoutine() {
    // Without a time between shots the loop never suspends, so all bullets leave in the same frame
    // and the sound is played once instead of per shot.
    bool isVolley = _config.TimeBetweenShots <= 0;
    GetShootingVectors(isVolley ? _character->GetObject().Forward() : ToTarget(), _directions);
    if (isVolley) _gun.PlayFxAndSound(_config.WeaponSound);
    float timer = 0;
    for (int shot = 0; shot < _config.ShotsAmount;) {
        if (!isVolley) {
            co_await NextFrame();
            timer += Clock::Delta();
            if (shot > 0 && timer < Hastened(_config.TimeBetweenShots)) continue;
        }
        // The directions are not refreshed during the burst, so a target that changes course is
        // not followed.
        FaceDirection(*_character, _directions[shot]);
        _gun.SetAttackStyle(shot, _config.ShotsAmount);
        Animator().TriggerAttack();
        _gun.LaunchFan(MakeBullet(), _directions[shot]);
        if (!isVolley) _gun.PlayFxAndSound(_config.WeaponSound);
        timer = 0;
        ++shot;
    }
}

void ArcShootNpcAttackState::GetShootingVectors(Vector3 aim, std::vector<Vector3>& directions) const {
    float clockwise = Dot(_character->GetObject().Right(), _target->GetObject().Forward());
    Vector3 velocity = _target->PhysicsBody()->Velocity();
    // Crossing means moving faster than about 0.3 m/s (the speed is compared squared) and facing
    // at least some 6 degrees off the bandit's line of sight. The sign of clockwise then picks the
    // side to which the arc opens.
    bool isCrossing = Dot(velocity, velocity) > 0.1f && std::abs(clockwise) >= 0.1f;
    auto spread = isCrossing ? GenerateYAngleVectorsNonAlloc : SpreadToYAngledDirectionsNonAlloc;
    directions.clear();
    spread(Normalize(Flat(aim)), _config.ShotsAmount, clockwise < 0 ? -_config.ShootAngle : _config.ShootAngle, directions);
}

// Arc shotgun

void ArcShotgunNpcAttackState::Enter() {
    if (IsTargetNear(_config.AttackDistance))
        NpcAttackState::Enter();
    else
        _isFinished = true; // without a cooldown
}

Routine ArcShotgunNpcAttackState::AttackRoutine() {
    if (HasNoTarget()) co_return;
    Animator().SetAiming(true);
    Animator().SetAttackStyle(WeaponAnimationStyle::Single);
    for (float t = 0; t < Hastened(_config.AimingTime); t += Clock::Delta()) {
        // With an aiming time of 1 s and a delay of 0.3 s, before hastening, the bandit turns for
        // 0.7 s and then holds still. Shooting reads the body's heading, so the shots keep that
        // line.
        if (t < Hastened(_config.AimingTime - _config.ShoootingDelay)) RotateToTarget();
        co_await NextFrame();
    }
    Shooting();
    co_await Seconds(Hastened(_config.RecoilTime));
    EndAttack();
}

void ArcShotgunNpcAttackState::Shooting() {
    std::vector<Vector3> directions;
    Vector3 facing = Normalize(Flat(_character->GetObject().Forward()));
    SpreadToYAngledDirectionsNonAlloc(facing, _config.ShotsAmount, _config.ShootAngle, directions);
    _gun.PlayFxAndSound(_config.WeaponSound);
    Animator().TriggerAttack();
    for (Vector3 direction : directions) {
        _gun.LaunchFan(MakeBullet(), direction, [scale = _config.ProjectileScale](Projectile& bullet) {
            bullet.GetObject().SetLocalScale(bullet.GetObject().LocalScale() * scale);
            bullet.MultiplyTrailScale(scale);
        });
    }
}

} // namespace Vantor
