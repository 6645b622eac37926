#pragma once

#include "combat/hazards/HazardConfigs.h"
#include "combat/projectiles/Projectile.h"
#include "combat/projectiles/ThrowGrenadeContext.h"
#include "core/geometry/CircleSegmentDrawer.h"
#include "platform/base/Tables.h"
#include "platform/content/Content.h"

namespace Vantor {

// The templates of bullets, grenades and their effects: `Content::Only<ProjectileServiceConfig>()`.
struct ProjectileServiceConfig {
    OrderedMap<ProjectileType, const Projectile*> ProjectileByTypes;
    const Projectile* EnemyBullet = nullptr; // how a Normal bullet looks when a bandit fires it
    OrderedMap<GrenadeType, const Projectile*> GrenadeByTypes;
    OrderedMap<DamageOverTimeEffectType, const ParticleEffect*> DamageOverTimeEffects; // loop on the victim
    const ParticleEffect* ContaminateStart = nullptr; // plays once where a burn spreads
    const ParticleEffect* WallHitEffectPrefab = nullptr;
    const CircleSegmentDrawer* MaxZonePrefab = nullptr; // the danger circle of an enemy's grenade
    const CircleSegmentDrawer* FillingZonePrefab = nullptr; // fills it while the fuse burns

    // Null for a type without a template.
    const Projectile* GetProjectileByType(ProjectileType type) const { return ProjectileByTypes.ValueOr(type); }

    const Projectile* GetGrenadeByType(GrenadeType type) const { return GrenadeByTypes.ValueOr(type); }

    const ParticleEffect* GetEffectByType(DamageOverTimeEffectType type) const { return DamageOverTimeEffects.ValueOr(type); }
};

void Check(const ProjectileServiceConfig& config, Problems& problems);

} // namespace Vantor
