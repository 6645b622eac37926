#pragma once

#include "combat/projectiles/ThrowGrenadeContext.h"
#include "core/utility/RecoilData.h"

namespace Vantor {

// The shots that a gun fires between two cool-downs.
struct Volley {
    int ShotsAmount = 0, ProjectilesPerShot = 0;
    float IntervalBetweenShots = 0; // s
};

// The special effect of a weapon. The attacker asks it at fixed points; each modification overrides those that it needs.
// Bullets and grenades outlive a weapon change, so the callbacks that it puts into them must not point back to it.
class IWeaponSpecialModification {
public:
    virtual ~IWeaponSpecialModification() = default;

    virtual Volley ModifyVolley(Volley volley) const { return volley; } // before aiming

    virtual bool ForceDirectionalShooting() const { return false; } // its bullets never home

    virtual RecoilData ModifyRecoil(RecoilData recoilData) const { return recoilData; } // of a straight bullet

    virtual ShootBulletContext ModifyBulletContext(ShootBulletContext pcx) const { return pcx; }

    virtual ThrowGrenadeContext ModifyGrenadeContext(ThrowGrenadeContext gcx) const { return gcx; }

    virtual void OnShoot() {} // after each shot that costs a round
};

} // namespace Vantor
