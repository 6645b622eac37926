#pragma once

#include "bandits/behaviour/guns/NpcGun.h"
#include "bandits/behaviour/moves/NpcAttackStateConfigs.h"

namespace Vantor {

// Fires the shots of one use of the gun move, after its aiming.
class INpcShootProcess : public Owner {
public:
    virtual bool IsShooting() const = 0; // the shot is about to leave: the aim line is red
    virtual void StartAttack() = 0; // the aiming begins
    virtual void StopAttack() = 0; // the use ends, or is cut off
    virtual Routine ShootRoutine(Ref<Character> target) = 0;
};

// Single shot, sniper, shotgun, burst or machine gun, by the shape of the config.
Own<INpcShootProcess> CreateShootProcess(const ShootNpcAttackStateConfig& config, const NpcGun& gun);

} // namespace Vantor
