#pragma once

#include "bandits/behaviour/NpcStateMachine.h"

namespace Vantor {

class Character;

// The base name of all move configs in content: `OneOf<NpcAttackStateConfig>`. The kinds are in NpcAttackStateConfigs.h.
struct NpcAttackStateConfig;

// One attack move of a bandit. The behaviour enters it, polls it once a frame and exits it; it may be entered again.
class INpcAttackState : public Owner, public INpcState, public IInitiableNpcState, public IDestroyableNpcState {
public:
    virtual bool HasNoTarget() const = 0;
    virtual bool IsFinished() const = 0;
    virtual bool CanAttack() const = 0;
    virtual void SetTarget(Character& target) = 0;
    virtual void EnableCombatAnimationLayer() = 0;
    virtual void DisableCombatAnimationLayer() = 0;
    virtual void OnDeath(const DeathContext& ctx) = 0;
};

} // namespace Vantor
