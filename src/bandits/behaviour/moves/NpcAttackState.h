#pragma once

#include "bandits/behaviour/moves/INpcAttackState.h"
#include "core/services/Services.h"
#include "units/character/CharacterAnimator.h"
#include "units/model/UnitService.h"
#include "world/sound/SoundConfig.h"

namespace Vantor {

enum class CharacterGender;
class WeaponView;

// The multipliers that perks and difficulty apply to a bandit's moves. Read once, when the bandit is built.
struct NpcMultipliers {
    float AttackSpeed = 1, AttackRange = 1, Damage = 1;
    int ShotAmount = 1; // every bullet becomes a fan of this many
    float ShotAngle = 0; // degrees, of that fan

    static NpcMultipliers Of(Character& bandit);
};

void FaceDirection(Character& character, Vector3 direction); // uses only the horizontal part; a zero direction changes nothing
void PlayNpcAttackSound(Vector3 place, WeaponSound sound);
Object& ShowLandingCircle(Vector3 place, float radius, float growTime); // from the scene object pool; the caller returns it

// What all attack moves share: the target, the routine of one use, the cooldown stamp, and the common steps.
class NpcAttackState : public INpcAttackState {
public:
    NpcAttackState(Character& character, CharacterGender gender) : _character(character), _gender(gender) {}

    bool HasNoTarget() const override { return !_target || _unitService->IsDead(*_target); }

    bool IsFinished() const override { return _isFinished; }

    void SetTarget(Character& target) override { _target = target; }

    void Init() override { _multipliers = NpcMultipliers::Of(*_character); }

    void Enter() override;
    void Exit() override;
    void DisableCombatAnimationLayer() override;

    void OnDeath(const DeathContext&) override {}

    void Destroy() override {}

protected:
    virtual Routine AttackRoutine() = 0; // one use; runs on the bandit's object

    CharacterAnimator& Animator() const { return _character->Animator(); }

    float Hastened(float seconds) const { return seconds / _multipliers.AttackSpeed; }

    bool IsCooledDown(float cooldown) const;
    void EndAttack(); // finishes the use and stamps the cooldown
    void TakeCombatPose(WeaponAnimationType type);
    void BeginSpecialMovement(SpecialMovementType type);
    void EndSpecialMovement();

    Vector3 ToTarget() const { return _unitService->GetPosition(*_target) - _character->Position(); }

    bool IsTargetNear(float distance) const { return ToTarget().Length() < distance * _multipliers.AttackRange; }

    void RotateToTarget() { FaceDirection(*_character, ToTarget()); }

    void TurnWhileShooting(float turningSpeed); // one frame's worth, in degrees a second; 0 or less: at once
    RoutineOf<bool> Aim(float seconds, float distance); // faces the target meanwhile; false: it left the reach

    WeaponView& PutInHand(const WeaponView& prefab);
    WeaponView& FindOrPutInHand(const WeaponView& backupPrefab); // moves share the gun that the bandit already holds
    void Hurt(float damage, DamageType type, Vector3 impulse);

    Uses<UnitService> _unitService;
    Ref<Character> _character, _target;
    NpcMultipliers _multipliers;
    bool _isFinished = false;

private:
    CharacterGender _gender;
    RoutineHandle _attackRoutine;
    double _cooldownTime = 0; // level time at the end of the last use
};

} // namespace Vantor
