#pragma once

#include "combat/projectiles/ShootBulletContext.h"

namespace Vantor {

// Hurts every character of one role within a radius, with no falloff, and throws them outward and a little up.
struct Explosion {
    Ref<IUnitView> Source;
    Vector3 Position;
    float Radius = 0; // m
    float Damage = 0, Impulse = 0;
    UnitRole Role = UnitRole::Enemy;

    void DamageAround(const HitAction& onHit = {}) const;
};

} // namespace Vantor
