#pragma once

#include "core/Core.h"

namespace Vantor {

class IUnitView;

// Aims and shoots with one equipped weapon. The gun tool drives it.
class IAttacker : public Owner {
public:
    virtual float TimeToSwitchTargets() const = 0; // not used in this city
    virtual bool FinishedWithTarget() const = 0; // the target is dead or gone
    virtual bool CanRotate() const = 0; // false while the body is being turned to the target
    virtual bool IsReady() const = 0;
    virtual void Run(bool sameWeapon) = 0; // starts the attack cycle and the combat pose
    virtual void ShowWeaponInstant() = 0;
    virtual void HideWeaponInstant() = 0;
    virtual void StartAttacking() = 0;
    virtual void StopAttacking() = 0;
    virtual void SetTarget(IUnitView& target) = 0;
    virtual void Stop() = 0;
    virtual void StartReload() = 0;
    virtual void EndReload() = 0;
    virtual void DeInit() = 0;
};

// Searches for a unit to attack.
class ITargeting : public Owner {
public:
    virtual IUnitView* FindTarget(bool extended) = 0; // extended: a longer range, used while an attack runs
    virtual bool CanTarget(const IUnitView& target) const = 0;
};

struct PlayerTargetChangedEventArgs {
    IUnitView* Target = nullptr;
    bool Priority = false;
};

} // namespace Vantor
