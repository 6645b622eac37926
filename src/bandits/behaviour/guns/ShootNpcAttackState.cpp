/*
 * Runs one use of a gun: it aims for a set time while the target stays near, then lets the shoot
 * process fire. Two routines run side by side: the attack routine sets the warning flags, and the
 * aim line routine reads them frame by frame to draw the line. Init has to come first, since it
 * creates the process and the line that the other methods work with.
 */
#include "bandits/behaviour/guns/ShootNpcAttackState.h"

#include "platform/time/Clock.h"

namespace Vantor {

void ShootNpcAttackState::Init() {
    WeaponView& view = PutInHand(*_config.Prefab);
    _weapon.Hold(view);
    NpcAttackState::Init();
    NpcGun gun(*_character, view, _multipliers);
    _shootProcess = CreateShootProcess(_config, gun);
    if (_config.SniperLinePrefab) _aimLine.emplace(**_config.SniperLinePrefab, gun.Muzzle());
}

void ShootNpcAttackState::Enter() {
    NpcAttackState::Enter();
    if (_aimLine && !HasNoTarget()) _aimLineRoutine = _character->StartRoutine(AimLineRoutine());
}

void ShootNpcAttackState::Exit() {
    NpcAttackState::Exit();
    _shootProcess->StopAttack();
    _hasWarning = _hasRedWarning = false;
    // Without the stop, this endless routine would draw the line again in the next frame.
    _aimLineRoutine.Stop();
    if (_aimLine) _aimLine->Update(false, false, nullptr);
}

void ShootNpcAttackState::OnDeath(const DeathContext& ctx) {
    if (_aimLine) _aimLine->Destroy();
    _weapon.Drop(*_character, ctx.Impulse);
}

void ShootNpcAttackState::Destroy() {
    if (_aimLine) _aimLine->Destroy();
    _weapon.Complete();
}

Routine ShootNpcAttackState::AttackRoutine() {
    if (HasNoTarget()) co_return;
    _shootProcess->StartAttack();
    bool isInReach = co_await AimWithWarnings();
    // From here on a red line comes from the process alone, through IsShooting.
    _hasWarning = _hasRedWarning = false;
    if (isInReach) co_await _shootProcess->ShootRoutine(_target);
    _shootProcess->StopAttack();
    EndAttack();
}

RoutineOf<bool> ShootNpcAttackState::AimWithWarnings() {
    _hasWarning = true;
    for (float t = 0; t < Hastened(_config.AimingTime); t += Clock::Delta()) {
        // With 1.5 s of aiming and a shift of 0.5 s, the line turns red after 1 s, before scaling.
        _hasRedWarning = t > Hastened(_config.AimingTime - _config.LineAppearShiftTime);
        RotateToTarget();
        co_await NextFrame();
        if (!IsTargetNear(_config.AttackDistance)) co_return false;
    }
    co_return true;
}

Routine ShootNpcAttackState::AimLineRoutine() {
    for (;;) {
        _aimLine->Update(IsRed(), _hasWarning, _target.Get());
        co_await NextFrame();
    }
}

} // namespace Vantor
