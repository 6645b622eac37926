#pragma once

#include "combat/projectiles/ProjectilePools.h"
#include "combat/projectiles/ProjectileServiceConfig.h"
#include "combat/projectiles/ThrowGrenadeContext.h"
#include "core/services/Services.h"

namespace Vantor {

// Throws grenades: each flies its arc, lies until its fuse has burnt, and explodes. A thrown grenade cannot be cancelled.
class GrenadeService final : public Owner, public IService {
public:
    GrenadeService();

    Projectile& ThrowPlayerGrenade(ThrowGrenadeContext ctx) { return ThrowGrenade(std::move(ctx), UnitRole::Enemy); }

    // Shows a danger circle while the fuse burns.
    Projectile& ThrowEnemyGrenade(ThrowGrenadeContext ctx) { return ThrowGrenade(std::move(ctx), UnitRole::Player); }

private:
    Projectile& ThrowGrenade(ThrowGrenadeContext ctx, UnitRole role);
    Routine ThrowRoutine(Ref<Projectile> grenade, ThrowGrenadeContext ctx, UnitRole role);
    Routine WarningFuseRoutine(Vector3 position, float radius, float seconds);

    const ProjectileServiceConfig& _config = Content::Only<ProjectileServiceConfig>();
    ProjectilePools _pools;
    ObjectPool<CircleSegmentDrawer> _circleZonePool, _fillingZonePool;
};

} // namespace Vantor
