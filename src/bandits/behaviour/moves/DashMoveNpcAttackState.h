#pragma once

#include "bandits/behaviour/moves/NpcAttackState.h"
#include "bandits/behaviour/moves/NpcAttackStateConfigs.h"
#include "platform/tweens/Tween.h"

namespace Vantor {

class ArrowFloorWidget;

// A charged lunge: an arrow grows on the floor, then the bandit slides along it and hurts the target once if it passes close enough.
class DashMoveNpcAttackState final : public NpcAttackState {
public:
    DashMoveNpcAttackState(Character& character, CharacterGender gender, const DashNpcAttackStateConfig& config)
        : NpcAttackState(character, gender), _config(config) {}

    bool CanAttack() const override { return true; }

    void EnableCombatAnimationLayer() override { TakeCombatPose(WeaponAnimationType::Fists); }

    void OnDeath(const DeathContext&) override { Destroy(); }

    void Init() override;
    void Enter() override;
    void Exit() override;
    void Destroy() override;

private:
    Routine AttackRoutine() override;
    Tween MoveAndAttack(float attackRange);
    bool TryHit();
    float GetAttackRangeOnField() const;

    const DashNpcAttackStateConfig& _config;
    Ref<ArrowFloorWidget> _arrowWidget;
    Ref<Object> _trailWidget;
    Tween _turn, _lunge;
    bool _isTargetHit = false; // in this lunge
};

} // namespace Vantor
