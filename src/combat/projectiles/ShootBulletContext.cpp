/*
 * Derives a new shot from an existing one by changing a copy, so the shot it starts from can be
 * fired or varied again.
 */
#include "combat/projectiles/ShootBulletContext.h"

#include "units/model/UnitService.h"

namespace Vantor {

ShootBulletContext ShootBulletContext::HomingOn(IUnitView& target) const {
    auto& units = Services::Get<UnitService>();
    ShootBulletContext homing = *this;
    homing.Type = TargetType::Homing;
    homing.Target = target;
    // Aims from the source's hit position, not from `ShootPosition`, so `Source` must be set.
    // Length 1 keeps `Speed` in plain m/s.
    homing.Direction = Normalize(units.GetHitPosition(target) - units.GetHitPosition(*Source));
    return homing;
}

ShootBulletContext ShootBulletContext::Modify(ShootBulletContext pcx, float lifetime, Vantor::ProjectileType projectileType,
    HitAction onHit, const RedirectHandlerList& redirectHandlers) {
    pcx.Lifetime = lifetime;
    pcx.ProjectileType = projectileType;
    // Without a new action, which is the default, the old one stays as it is.
    AddAction(pcx.OnHit, std::move(onHit));
    pcx.RedirectHandlers.insert(pcx.RedirectHandlers.begin(), redirectHandlers.begin(), redirectHandlers.end());
    return pcx;
}

} // namespace Vantor
