#pragma once

namespace Vantor {

// The special effect that a weapon has at some rarities.
enum class WeaponModificationType {
    None,
    Ricochet,
    GrenadeShot,
    PiercingShot,
    DeathExplosion,
    ArcShooting,
    Ignition,
    Toxic,
    HeavyPiercingShot,
    ToxicPuddle,
    FlamePuddle,
    ClusterGrenade,
    Knockback
};

enum class WeaponModificationPower { Zero, Low, Medium, High };

} // namespace Vantor
