/*
 * Carries the steps that the attack moves have in common. Enter starts the move's own routine on
 * the bandit, and the helpers here let that routine pose, aim, turn, hold a weapon and deal
 * damage. EndAttack marks the use as finished and stamps the time from which IsCooledDown counts.
 * Init loads the multipliers behind speed, reach and damage, so until then they stay neutral.
 */
#include "bandits/behaviour/moves/NpcAttackState.h"

#include "bandits/behaviour/perks/NpcModifiersService.h"
#include "bandits/spawning/BanditDifficultyService.h"
#include "combat/weapons/WeaponView.h"
#include "core/pools/SceneObjectPool.h"
#include "core/utility/TransformExtensions.h"
#include "platform/time/Clock.h"
#include "units/skin/CharacterSkin.h"
#include "units/widgets/WidgetAssets.h"
#include "world/sound/SoundService.h"

namespace Vantor {

// Perks and difficulty multiply: 1.5 from berserk and 1.2 from difficulty give 1.8, with which
// Hastened turns 3.6 s into 2 s. Perks must be on the bandit before Init, as later ones do not
// reach values already read.
NpcMultipliers NpcMultipliers::Of(Character& bandit) {
    auto& perks = Services::Get<NpcModifiersService>();
    auto& difficulty = Services::Get<BanditDifficultyService>();
    return {.AttackSpeed = perks.GetAttackSpeedMultiplier(bandit) * difficulty.GetAttackSpeedMultiplier(bandit),
        .AttackRange = difficulty.GetAttackRangeMultiplier(bandit),
        .Damage = difficulty.GetDamageMultiplier(bandit),
        .ShotAmount = perks.GetShotAmount(bandit),
        .ShotAngle = perks.GetShotAngle(bandit)};
}

void FaceDirection(Character& character, Vector3 direction) {
    Vector3 facing = Normalize(Flat(direction));
    if (facing != Vector3()) character.GetObject().SetForward(facing);
}

void PlayNpcAttackSound(Vector3 place, WeaponSound sound) { Services::Get<SoundService>().PlayEnemyAttackSound(place, sound, 0.5f); }

Object& ShowLandingCircle(Vector3 place, float radius, float growTime) {
    Object& circle = Services::Get<SceneObjectPoolStorage>().Pop(Content::Only<WidgetAssets>().CircleFloorWidget->GetObject(), place, {});
    // The scale is the diameter, so a radius of 1.5 gives 3, whatever size the pooled circle had
    // before.
    circle.SetLocalScale(Vector3(2 * radius));
    circle.Get<CircleFloorWidget>().Show(growTime);
    return circle;
}

void NpcAttackState::Enter() {
    // A state can be entered again, and would otherwise still report its last use as finished.
    _isFinished = false;
    _attackRoutine = _character->StartRoutine(AttackRoutine());
}

// Leaves the cooldown stamp alone: a move that is exited before EndAttack keeps the stamp of its
// previous use.
void NpcAttackState::Exit() {
    Animator().SetAiming(false);
    _attackRoutine.Stop();
}

// A cooldown of 6 s at attack speed 1.5 takes 4 s. The stamp starts at 0, so even an unused move
// waits that long from the start of level time.
bool NpcAttackState::IsCooledDown(float cooldown) const { return Clock::LevelTime() - _cooldownTime > Hastened(cooldown); }

void NpcAttackState::EndAttack() {
    _isFinished = true;
    Animator().SetAiming(false);
    _cooldownTime = Clock::LevelTime();
}

// Poses

void NpcAttackState::TakeCombatPose(WeaponAnimationType type) {
    Animator().SetAttackMode(type);
    Animator().SetSlowAiming(true);
}

// Undoes both halves of TakeCombatPose; slow aiming would otherwise carry over into the next move.
void NpcAttackState::DisableCombatAnimationLayer() {
    Animator().DisableAttackMode();
    Animator().SetSlowAiming(false);
}

void NpcAttackState::BeginSpecialMovement(SpecialMovementType type) {
    Animator().ActivateSpecialMovementLayer(true);
    Animator().SetSpecialMovement(type);
}

void NpcAttackState::EndSpecialMovement() {
    Animator().ActivateSpecialMovementLayer(false);
    Animator().SetSpecialMovementPrepare(false);
}

// Aiming

void NpcAttackState::TurnWhileShooting(float turningSpeed) {
    if (turningSpeed <= 0) return RotateToTarget();
    // 90 degrees a second at attack speed 2 and a frame of 0.02 s give 3.6 degrees.
    TurnTowardsDirection(_character->GetObject(), ToTarget(), turningSpeed * _multipliers.AttackSpeed * Clock::Delta());
}

// The time is taken as given, so a caller that wants it to follow the attack speed scales it
// first, while the distance is scaled inside. With 0 seconds the result is true without a look at
// the distance.
RoutineOf<bool> NpcAttackState::Aim(float seconds, float distance) {
    for (float t = 0; t < seconds; t += Clock::Delta()) {
        RotateToTarget();
        co_await NextFrame();
        if (!IsTargetNear(distance)) co_return false;
    }
    co_return true;
}

// Weapons and hits

WeaponView& NpcAttackState::PutInHand(const WeaponView& prefab) {
    WeaponView& weapon = Clone(prefab, &_character->Skin().PistolPoint());
    weapon.Init(_gender);
    return weapon;
}

WeaponView& NpcAttackState::FindOrPutInHand(const WeaponView& backupPrefab) {
    // Skipping inactive weapons passes over a model that WeaponDestroyBehaviour has switched off
    // and is about to destroy.
    auto* held = _character->Skin().PistolPoint().FindDown<WeaponView>(Inactive::Skip);
    return held ? *held : PutInHand(backupPrefab);
}

void NpcAttackState::Hurt(float damage, DamageType type, Vector3 impulse) {
    // Callers pass the plain damage of the config; scaled beforehand, it would be multiplied
    // twice.
    _unitService->TakeDamage({_character, _target, damage * _multipliers.Damage, type, impulse});
}

} // namespace Vantor
