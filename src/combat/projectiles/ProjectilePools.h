#pragma once

#include "combat/projectiles/Projectile.h"
#include "platform/base/Pool.h"
#include "platform/base/Tables.h"
#include "platform/view/ParticleEffect.h"

namespace Vantor {

// One pool for each bullet or grenade template, made on first use.
class ProjectilePools {
public:
    Projectile& Launch(const Projectile* prefab, const Pose& pose); // switched on, with a fresh trail; a null template is an error

    void Release(const Projectile& prefab, Projectile& projectile) { _pools.Get(prefab).Release(projectile); }

private:
    OrderedMap<Ref<const Projectile>, ObjectPool<Projectile>> _pools;
};

// Plays a pooled copy of an effect and takes it back after some seconds of game time.
void PlayPooledEffect(const ParticleEffect& prefab, const Pose& pose, float seconds = 3);

} // namespace Vantor
