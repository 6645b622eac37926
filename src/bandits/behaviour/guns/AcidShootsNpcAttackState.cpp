/*
 * Fires a burst of toxic bullets and follows each one in flight to lay puddles beneath it.
 * ShootingRoutine paces the shots, and Shoot enters every launched bullet, fans included, into
 * _bullets. UpdateBullets then drops the ones that are gone and places puddles by distance flown,
 * so it has to be called each frame for as long as bullets may be in the air.
 */
#include "bandits/behaviour/guns/AcidShootsNpcAttackState.h"

#include "combat/hazards/DamageOverTimeService.h"
#include "combat/hazards/HazardService.h"
#include "core/utility/GameplayUtility.h"
#include "core/utility/RecoilData.h"
#include "platform/time/Clock.h"

namespace Vantor {

Routine AcidShootsNpcAttackState::ShootingRoutine() {
    _bullet = MakeBullet(ProjectileType::Toxic);
    // A bullet may outlive this move, so its callback holds copies.
    _bullet.OnHit = [poison = DamageOverTimeStartContext{_config.ToxicDamageOverTimeConfig, _character, _target}](IUnitView& hit) {
        if (&hit == poison.Receiver.Get()) Services::Get<DamageOverTimeService>().AddDot(poison);
    };
    float timer = 0;
    for (int shot = 0; !HasNoTarget() && shot < _config.ShotsAmount;) {
        UpdateBullets();
        co_await NextFrame();
        timer += Clock::Delta();
        TurnWhileShooting(_config.TurningSpeedWhileShooting);
        // The first shot goes out after one frame, and the later ones wait for the interval. The
        // timer restarts from zero at each shot, so a long frame cannot release two.
        if (shot > 0 && timer < Hastened(_config.TimeBetweenShots)) continue;
        _gun.SetAttackStyle(shot, _config.ShotsAmount);
        Animator().TriggerAttack();
        // Only the second shot is held back, while the count and the timer go on at once. With 1 s
        // between shots and a delay of 0.4 s, before hastening, the shots come at about 0, 1.4 and
        // 2 s.
        if (shot == 1 && _config.SpawnDelayAfterFirstBullet > 0)
            _delayedShot = _character->StartRoutine(DelayedSecondShot());
        else
            Shoot(shot);
        timer = 0;
        ++shot;
    }
    // The burst is over, but its bullets still fly and drip only while this routine polls them.
    for (float left = _config.BulletLifetime; left > 0; left -= Clock::Delta()) {
        UpdateBullets();
        co_await NextFrame();
    }
}

Routine AcidShootsNpcAttackState::DelayedSecondShot() {
    co_await Seconds(Hastened(_config.SpawnDelayAfterFirstBullet));
    Shoot(1);
}

// The first two shots never fly straight at the target.
void AcidShootsNpcAttackState::Shoot(int shotNumber) {
    auto draw = shotNumber > 1 ? RecoilData::WithFullRandom : RecoilData::WithBorderRandom;
    RecoilData recoil = draw(shotNumber, _config.MaxRecoilAtShotNumber, _config.FirstShotRecoil, _config.MaxRecoil);
    Vector3 aimPoint = _unitService->GetHitPosition(*_target);
    _gun.LaunchFan(_bullet, GetRecoiledDirection(_gun.DirectionTo(aimPoint), recoil),
        [this](Projectile& launched) { _bullets.push_back({launched}); });
    // The body turns by the same recoil as the bullet, so the bandit visibly faces where the shot
    // goes.
    FaceDirection(*_character, GetRecoiledDirection(aimPoint - _character->HitRoot().Position(), recoil));
    _gun.PlayFxAndSound(_config.WeaponSound);
}

void AcidShootsNpcAttackState::UpdateBullets() {
    auto& projectiles = Services::Get<ProjectileService>();
    std::erase_if(_bullets, [&](const Bullet& bullet) { return !bullet.Flying || !projectiles.HasProjectile(bullet.Flying.Get()); });
    for (Bullet& bullet : _bullets) {
        Vector3 position = bullet.Flying->Position();
        // A new bullet has no last puddle and drips at once. With a spacing of 2 m, a bullet 1.5 m
        // from its last puddle is skipped, and at 2.1 m it leaves the next one.
        if (bullet.LastPuddle && Distance(Flat(position), *bullet.LastPuddle) < _config.SpawnPuddleDistance) continue;
        bullet.LastPuddle = Flat(position);
        Services::Get<HazardService>().AddHazardInWorld(_config.ToxicPuddleConfig, UnitRole::Player, ProjectToGround(position));
    }
}

} // namespace Vantor
