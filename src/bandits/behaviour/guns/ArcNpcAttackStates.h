#pragma once

#include "bandits/behaviour/guns/NpcGun.h"
#include "bandits/behaviour/moves/NpcAttackStateConfigs.h"

#include <vector>

namespace Vantor {

// Shots along an arc, one after another or as a volley. The arc leads a target that runs across the line of fire.
class ArcShootNpcAttackState final : public NpcAttackState {
public:
    ArcShootNpcAttackState(Character& character, CharacterGender gender, const ArcShootNpcAttackStateConfig& config)
        : NpcAttackState(character, gender), _config(config) {}

    bool CanAttack() const override { return IsCooledDown(_config.AttackCooldown); }

    void EnableCombatAnimationLayer() override { TakeCombatPose(_config.AnimationType); }

    void Init() override;

private:
    Routine AttackRoutine() override;
    Routine ShootingRoutine();
    void GetShootingVectors(Vector3 aim, std::vector<Vector3>& directions) const;

    const ArcShootNpcAttackStateConfig& _config;
    NpcGun _gun;
    std::vector<Vector3> _directions; // of the shots under way
};

// One wide volley of big bullets. The bandit stops turning shortly before it, which is the time to step aside.
class ArcShotgunNpcAttackState final : public NpcAttackState {
public:
    ArcShotgunNpcAttackState(Character& character, CharacterGender gender, const ArcShotgunNpcAttackStateConfig& config)
        : NpcAttackState(character, gender), _config(config) {}

    bool CanAttack() const override { return IsCooledDown(_config.AttackCooldown); }

    void EnableCombatAnimationLayer() override { TakeCombatPose(_config.AnimationType); }

    void Init() override;
    void Enter() override;

private:
    Routine AttackRoutine() override;
    void Shooting();

    const ArcShotgunNpcAttackStateConfig& _config;
    NpcGun _gun;
};

} // namespace Vantor
