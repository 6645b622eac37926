#pragma once

#include "bandits/behaviour/moves/NpcAttackState.h"
#include "bandits/behaviour/moves/NpcAttackStateConfigs.h"

namespace Vantor {

// Shows a grenade, aims, and throws one or several near the target. The grenade service flies and explodes them.
class GrenadeNpcAttackState final : public NpcAttackState {
public:
    GrenadeNpcAttackState(Character& character, CharacterGender gender, const GrenadeNpcAttackStateConfig& config)
        : NpcAttackState(character, gender), _config(config) {}

    bool CanAttack() const override { return IsCooledDown(_config.AttackCooldown); }

    void EnableCombatAnimationLayer() override;

    void DisableCombatAnimationLayer() override { Animator().DisableAttackMode(); }

    void Init() override;
    void Exit() override;
    void Destroy() override;

private:
    float Slowed(float seconds) const { return seconds * _multipliers.AttackSpeed; } // unlike other moves, a throw takes longer

    Routine AttackRoutine() override;
    Routine ThrowGrenadeRoutine();
    void PrepareThrow();
    void ThrowGrenade();

    const GrenadeNpcAttackStateConfig& _config;
    Ref<Object> _inHandGrenade;
    float _explodeDamageMultiplier = 1, _timeToExplodeMultiplier = 1;
    bool _isArmRaised = false;
};

} // namespace Vantor
