/*
 * Declares a gun attack whose warning can be read from outside: HasAimLine holds during the aiming
 * and again while the shoot process is about to fire. The two flags cover the first part, and the
 * process itself answers for the second.
 */
#pragma once

#include "bandits/behaviour/guns/AimLineProcessCore.h"
#include "bandits/behaviour/guns/ShootProcesses.h"
#include "bandits/behaviour/moves/WeaponDestroyBehaviour.h"

#include <optional>

namespace Vantor {

// The move of every plain gun: aims with a warning line, then lets its shoot process fire.
class ShootNpcAttackState final : public NpcAttackState {
public:
    ShootNpcAttackState(Character& character, CharacterGender gender, const ShootNpcAttackStateConfig& config)
        : NpcAttackState(character, gender), _config(config) {}

    bool HasAimLine() const { return _hasWarning || IsRed(); }

    bool CanAttack() const override { return IsCooledDown(_config.AttackCooldown); }

    void EnableCombatAnimationLayer() override { TakeCombatPose(_config.AnimationType); }

    void Init() override;
    void Enter() override;
    void Exit() override;
    void OnDeath(const DeathContext& ctx) override;
    void Destroy() override;

private:
    // The process is null until Init, so the question may be asked before that.
    bool IsRed() const { return _hasRedWarning || (_shootProcess && _shootProcess->IsShooting()); }

    Routine AttackRoutine() override;
    RoutineOf<bool> AimWithWarnings();
    Routine AimLineRoutine();

    // Kept by reference, so the config has to outlive this state.
    const ShootNpcAttackStateConfig& _config;
    Own<INpcShootProcess> _shootProcess;
    // Empty without a line prefab in the config; Enter then starts no aim line routine.
    std::optional<AimLineProcessCore> _aimLine;
    WeaponDestroyBehaviour _weapon;
    RoutineHandle _aimLineRoutine;
    bool _hasWarning = false, _hasRedWarning = false; // during the aiming; during its last part
};

} // namespace Vantor
