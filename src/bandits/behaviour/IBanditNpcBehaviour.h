#pragma once

#include "bandits/behaviour/NpcStateMachine.h"

namespace Vantor {

class Character;
struct KnockbackStateContext;

// What the bandit services and the player's weapons can ask of one bandit.
class IBanditNpcBehaviour : public INpcBehaviour {
public:
    virtual Vantor::Character& Character() const = 0;
    virtual void EnableAggressiveState() = 0;
    virtual void DisableAggressiveState() = 0;
    virtual void TryKockout(const KnockbackStateContext& ctx) = 0;
    virtual bool IsInKnockout() const = 0;
    virtual bool HasAimLine() const = 0; // aims or fires a gun, with or without a visible line
    virtual void Destroy() = 0;
    virtual bool IsAggroed() const = 0;
};

} // namespace Vantor
