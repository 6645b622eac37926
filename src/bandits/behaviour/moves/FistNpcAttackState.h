#pragma once

#include "bandits/behaviour/moves/NpcAttackState.h"
#include "bandits/behaviour/moves/NpcAttackStateConfigs.h"
#include "bandits/behaviour/moves/WeaponDestroyBehaviour.h"

namespace Vantor {

// One blow with a fist or a club. The clip's impact event decides: a target inside the cone is hurt and pushed.
class FistNpcAttackState final : public NpcAttackState {
public:
    FistNpcAttackState(Character& character, CharacterGender gender, const MeleeNpcAttackStateConfig& config)
        : NpcAttackState(character, gender), _config(config) {}

    bool CanAttack() const override { return IsCooledDown(_config.Cooldown); }

    void EnableCombatAnimationLayer() override { Animator().SetEnemyFistLayer(true); }

    void DisableCombatAnimationLayer() override { Animator().SetEnemyFistLayer(false); }

    void OnDeath(const DeathContext& ctx) override { _weapon.Drop(*_character, ctx.Impulse); }

    void Destroy() override { _weapon.Complete(); }

    void Init() override;
    void Enter() override;
    void Exit() override;

private:
    Routine AttackRoutine() override;
    void TurnForBlow();
    void OnFistsAttacked();

    const MeleeNpcAttackStateConfig& _config;
    WeaponDestroyBehaviour _weapon;
    bool _inCombat = false, _isAttackAnimating = false;
};

} // namespace Vantor
