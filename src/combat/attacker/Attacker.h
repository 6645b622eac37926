#pragma once

#include "core/Core.h"

namespace Vantor {

class IUnitView;

// One weapon in somebody's hands, and how he aims and shoots with it.
class IAttacker : public Owner {
public:
    virtual float TimeToSwitchTargets() const = 0;
    virtual bool FinishedWithTarget() const = 0; // it no longer lives
    virtual bool CanRotate() const = 0; // nothing that he aims at holds him
    virtual bool IsReady() const = 0;
    virtual void Run(bool sameWeapon) = 0; // into the pose of a fight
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

// Looks for somebody to attack.
class ITargeting : public Owner {
public:
    virtual IUnitView* FindTarget(bool extended) = 0; // extended: a little farther, for those who shoot already
    virtual bool CanTarget(const IUnitView& target) const = 0;
};

struct PlayerTargetChangedEventArgs {
    IUnitView* Target = nullptr;
    bool Priority = false;
};

} // namespace Vantor
