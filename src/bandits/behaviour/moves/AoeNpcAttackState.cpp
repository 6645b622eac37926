/*
 * Performs a slam in timed steps: prepare, charge while a floor circle fills, jump, explode,
 * recover. Init clones the circle and the effect once and hides them, and later slams move and
 * reuse them. Damage is decided at a single moment, in Explode, by the target's distance then. The
 * routine ends by calling Exit itself, which also marks the move as finished.
 */
#include "bandits/behaviour/moves/AoeNpcAttackState.h"

#include "combat/hazards/NpcModifierAssets.h"
#include "units/widgets/WidgetAssets.h"

namespace Vantor {

// A dead target still counts while the effect plays: one started at 10 s that lasts 2 s holds it
// until 12 s. Before the first slam the end time is 0, so a dead target is gone at once.
bool AoeNpcAttackState::HasNoTarget() const { return !_target || (_unitService->IsDead(*_target) && _explodeFxEndTime < Clock::Time()); }

void AoeNpcAttackState::EnableCombatAnimationLayer() {
    Animator().SetRunValue(0, false);
    TakeCombatPose(WeaponAnimationType::Fists);
}

void AoeNpcAttackState::Init() {
    NpcAttackState::Init();
    Pose feet{_character->GetObject().Position()};
    _circleFloorWidget = Clone(*Content::Only<WidgetAssets>().CircleFloorWidget, feet);
    _circleFloorWidget->Hide();
    _explodeFx = Clone(*Content::Only<NpcModifierAssets>().FxAoeExplosion, feet);
    _explodeFx->SetActive(false);
}

void AoeNpcAttackState::Enter() {
    BeginSpecialMovement(SpecialMovementType::AOE);
    NpcAttackState::Enter();
}

void AoeNpcAttackState::Exit() {
    EndSpecialMovement();
    // OnDeath destroys the widget, so an Exit after it may find none.
    if (_circleFloorWidget) _circleFloorWidget->Hide();
    NpcAttackState::Exit();
    _isFinished = true;
}

void AoeNpcAttackState::Destroy() {
    if (_explodeFx) _explodeFx->GetObject().Destroy();
    if (_circleFloorWidget) _circleFloorWidget->GetObject().Destroy();
}

Routine AoeNpcAttackState::AttackRoutine() {
    co_await Seconds(Hastened(_config.PrepareTime));
    Animator().SetSpecialMovementPrepare(true);
    Object& circle = _circleFloorWidget->GetObject();
    circle.SetPosition(_character->GetObject().Position());
    // The scale is the diameter: a radius of 3 gives 6.
    circle.SetLocalScale(Vector3(2 * _config.DamageRadius));
    _circleFloorWidget->Show(Hastened(_config.ChargeTime));
    co_await Seconds(Hastened(_config.ChargeTime));

    Animator().SpecialMovementAttack();
    // Not scaled by attack speed, unlike the other timed waits of the slam.
    co_await Seconds(_config.AnimationJumpTime);
    _circleFloorWidget->Hide();
    Explode();
    co_await NextFrame();

    Animator().SetSpecialMovementPrepare(false);
    co_await Seconds(Hastened(_config.AfterTime));
    Exit();
}

void AoeNpcAttackState::Explode() {
    Object& effect = _explodeFx->GetObject();
    // Placed anew because the effect is not a child of the bandit, which may have moved since
    // Init.
    effect.SetPosition(_character->GetObject().Position());
    effect.SetLocalScale(Vector3(0.5f * _config.DamageRadius));
    effect.SetActive(true);
    _explodeFx->Play();
    _explodeFxEndTime = Clock::Time() + _explodeFx->Duration;
    PlayNpcAttackSound(_character->Position(), _config.ExplodeSound);

    Vector3 way = ToTarget();
    if (way.Length() <= _config.DamageRadius + _config.DamageRadiusOffset)
        Hurt(_config.Damage, DamageType::Instant, Normalize(way) * _config.Impulse);
}

} // namespace Vantor
