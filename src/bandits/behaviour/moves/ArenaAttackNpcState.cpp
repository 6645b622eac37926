/*
 * Fires a barrage of missiles and flies them by the clock, in two routines with separate lives.
 * The attack routine aims, launches and recovers; Shoot adds each missile to a shared list and
 * starts the update routine if it is not running. That second routine moves the missiles through
 * their states and ends when the list is empty. Exit leaves it alone, so missiles in the air go on
 * after the move, while Destroy stops it and returns them to the pool.
 */
#include "bandits/behaviour/moves/ArenaAttackNpcState.h"

#include "combat/hazards/NpcModifierAssets.h"
#include "core/geometry/DDraw.h"
#include "core/geometry/VectorExtensions.h"
#include "core/utility/LayerMasks.h"
#include "platform/base/Random.h"
#include "platform/view/ParticleEffect.h"

namespace Vantor {

// How far a phase has come, from 0 to 1: a phase from 10 s to 12 s is at 0.25 when the time is
// 10.5 s. A phase without length counts as complete, which avoids a division by zero.
static float PhaseProgress(double begin, double end) {
    return end > begin ? Clamp01(static_cast<float>((Clock::Time() - begin) / (end - begin))) : 1;
}

void ArenaAttackNpcState::Init() {
    NpcAttackState::Init();
    _gun = {*_character, FindOrPutInHand(*_config.WeaponBackupPrefab), _multipliers};
}

void ArenaAttackNpcState::SetTarget(Character& target) {
    NpcAttackState::SetTarget(target);
    // A living target lifts the block that a death during a barrage left behind.
    if (!_unitService->IsDead(target)) _hasNoTarget = false;
}

void ArenaAttackNpcState::Enter() {
    BeginSpecialMovement(SpecialMovementType::ShotUp);
    NpcAttackState::Enter();
}

void ArenaAttackNpcState::Exit() {
    EndSpecialMovement();
    NpcAttackState::Exit();
}

void ArenaAttackNpcState::Destroy() {
    // Stopped before the list is emptied, so that no update touches missiles already given back.
    _updateMissilesRoutine.Stop();
    for (const MissileData& data : _missiles) DestroyMissile(data);
    _missiles.clear();
}

// The barrage

Routine ArenaAttackNpcState::AttackRoutine() {
    constexpr float lastShotPause = 0.3f; // s, at any attack speed
    if (HasNoTarget()) co_return;
    Animator().SetSpecialMovementPrepare(true);
    for (float t = 0; t < Hastened(_config.AimingTime); t += Clock::Delta()) {
        RotateToTarget();
        co_await NextFrame();
    }
    co_await ShootingRoutine();
    co_await Seconds(lastShotPause);
    Animator().SetSpecialMovementPrepare(false);
    co_await Seconds(Hastened(_config.TimeAfterShot));
    _isFinished = true;
}

Routine ArenaAttackNpcState::ShootingRoutine() {
    float timer = 0;
    for (int shot = 0; !_hasNoTarget && shot < _config.ShotAmount;) {
        co_await NextFrame();
        timer += Clock::Delta();
        TurnWhileShooting(_config.TurningSpeedWhileShooting);
        // The first shot does not wait for the interval, since the aiming has just passed.
        if (shot > 0 && timer < Hastened(_config.TimeBetweenShots)) continue;
        Animator().SpecialMovementAttack();
        Shoot();
        timer = 0;
        ++shot;
        // Looked at after a shot, so the barrage ends with the missile during or before whose
        // launch the target died.
        _hasNoTarget = _unitService->IsDead(*_target);
    }
}

void ArenaAttackNpcState::Shoot() {
    Vector3 muzzle = _gun.Muzzle().Position();
    Object& missile = _pool->Pop(*Content::Only<NpcModifierAssets>().FxArenaProjectile, muzzle, LookRotation(WorldUp, {0, 0, 1}));
    MissileData data{.Missile = missile, .StartPoint = muzzle, .LaunchTime = Clock::Time()};
    // The phases are chained as points in time: a launch at 10 s with 1 s up, 2 s of hovering and
    // 1.5 s down gives 11, 13 and 14.5 s.
    data.FlyUpTime = data.LaunchTime + Hastened(_config.FlyUpTime);
    data.FlyingTime = data.FlyUpTime + Hastened(_config.FlyingTime);
    data.FlyDownTime = data.FlyingTime + Hastened(_config.FlyDownTime);
    _missiles.push_back(data);
    _gun.PlayFxAndSound(_config.WeaponSound);
    // Run by the shared host and not by the character, so the flight does not depend on the
    // bandit. One routine serves the whole list.
    if (!_updateMissilesRoutine.IsRunning()) _updateMissilesRoutine = Services::Get<CoroutineHost>().StartRoutine(UpdateMissilesRoutine());
}

// The missiles

Routine ArenaAttackNpcState::UpdateMissilesRoutine() {
    while (!_missiles.empty()) {
        for (size_t i = 0; i < _missiles.size(); ++i) UpdateMissile(_missiles[i]);
        // Erased after the loop, so the indices stay valid while the missiles are updated.
        std::erase_if(_missiles, [](const MissileData& data) { return data.State == MissileState::Explode; });
        co_await NextFrame();
    }
}

void ArenaAttackNpcState::UpdateMissile(MissileData& data) {
    double now = Clock::Time();
    // Covers the climb and the hovering: after FlyUpTime the progress stays at 1 and the missile
    // rests at the top.
    if (now < data.FlyingTime) {
        Vector3 top = SetY(data.StartPoint, _config.MisssileYOffset);
        data.Missile->SetPosition(Lerp(data.StartPoint, top, PhaseProgress(data.LaunchTime, data.FlyUpTime)));
    } else if (data.State == MissileState::FlyingUp) {
        data.State = MissileState::Flying;
    } else if (data.State == MissileState::Flying) {
        // The landing point is chosen now and not at the launch, so it follows where the target
        // went during the climb and the hovering. It stays fixed from here on.
        data.LandingWidget = ShowLandingCircle(CalculateLanding(), _config.DamageRadius, Hastened(_config.FlyDownTime));
        data.Missile->SetRotation(LookRotation(-WorldUp, {0, 0, 1}));
        // One state change per update, so even a frame long enough to pass FlyDownTime cannot skip
        // the circle.
        data.State = MissileState::FlyingDown;
    } else if (Vector3 landing = data.LandingWidget->Position(); now < data.FlyDownTime) {
        data.Missile->SetPosition(Lerp(SetY(landing, _config.MisssileYOffset), landing, PhaseProgress(data.FlyingTime, data.FlyDownTime)));
    } else {
        data.State = MissileState::Explode;
        // The landing point was copied out of the circle above, so it is still good after the
        // circle goes back to the pool.
        DestroyMissile(data);
        Explode(landing);
    }
}

Vector3 ArenaAttackNpcState::CalculateLanding() const {
    constexpr float probe = 30; // m above the target: roofs up to there catch the missile
    Vector3 point = _target->Position() + ToXZ(GameRandom().InUnitCircle() * _config.AreaRangeFromTarget, 0);
    // The target's position is at hip height, so the ray has to reach on to the ground below it.
    auto ground = DDraw::Raycast(point + WorldUp * probe, -WorldUp, probe + 2 * _target->LegHeight, LayerMasks::Obstacles);
    // Over a gap in the ground the missile comes down to the height of the target's own position.
    return ground ? ground->Point : point;
}

void ArenaAttackNpcState::Explode(Vector3 position) {
    PlayPooledEffect(*Content::Only<NpcModifierAssets>().FxArenaProjectileExplosion, {position});
    PlayNpcAttackSound(position, _config.ExplodeSound);
    Vector3 toBlast = position - _target->Position();
    if (toBlast.Length() < _config.DamageRadius + _config.AdditionalRadiusValue) Hurt(_config.Damage, DamageType::Instant, toBlast);
}

void ArenaAttackNpcState::DestroyMissile(const MissileData& data) {
    if (data.Missile) _pool->Push(*data.Missile);
    // A missile that has not begun to fall has no circle yet.
    if (data.LandingWidget) _pool->Push(*data.LandingWidget);
}

} // namespace Vantor
