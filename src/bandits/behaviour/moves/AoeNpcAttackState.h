#pragma once

#include "bandits/behaviour/moves/NpcAttackState.h"
#include "bandits/behaviour/moves/NpcAttackStateConfigs.h"
#include "platform/view/ParticleEffect.h"

namespace Vantor {

class CircleFloorWidget;

// The area slam: a circle grows around the bandit, which jumps and hurts the target if it is still inside at the landing.
class AoeNpcAttackState final : public NpcAttackState {
public:
    AoeNpcAttackState(Character& character, CharacterGender gender, const AoeNpcAttackStateConfig& config)
        : NpcAttackState(character, gender), _config(config) {}

    bool HasNoTarget() const override; // after the target's death only once the last slam has played out

    bool CanAttack() const override { return !HasNoTarget(); }

    void EnableCombatAnimationLayer() override;

    void OnDeath(const DeathContext&) override { Destroy(); }

    void Init() override;
    void Enter() override;
    void Exit() override;
    void Destroy() override;

private:
    Routine AttackRoutine() override;
    void Explode();

    const AoeNpcAttackStateConfig& _config;
    Ref<CircleFloorWidget> _circleFloorWidget;
    Ref<ParticleEffect> _explodeFx;
    double _explodeFxEndTime = 0; // game time
};

} // namespace Vantor
