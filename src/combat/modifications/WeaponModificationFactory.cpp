/*
 * Turns a modification type into the object that carries out its effect. The weapon's stats are
 * looked up first, and the cases pass on just the numbers that their class asks for: Dps, fire
 * rate, power or nothing.
 */
#include "combat/modifications/WeaponModificationFactory.h"

#include "combat/modifications/BulletModifications.h"
#include "combat/modifications/GrenadeModifications.h"
#include "combat/weapons/WeaponStatsCalculator.h"
#include "platform/base/Text.h"

namespace Vantor {

std::shared_ptr<IWeaponSpecialModification> WeaponModificationFactory::CreateWeaponModification(
    WeaponModificationType modification, WeaponModificationPower power, const WeaponSpecification& spec) {
    using enum WeaponModificationType;
    auto& stats = Services::Get<WeaponStatsCalculator>();
    // Read before the switch, so the stats service is needed even for None. The object gets the
    // value of this moment; a weapon whose stats change needs a new object.
    int dps = stats.Get(StatType::Dps, spec).Int;
    switch (modification) {
    case None: return nullptr;
    case Ricochet: return std::make_shared<RicochetModification>(power);
    case GrenadeShot: return std::make_shared<GrenadeShotModification>(dps, stats.Get(StatType::FireRate, spec).Float, power);
    case PiercingShot: return std::make_shared<PiercingShotModification>();
    case DeathExplosion: return std::make_shared<DeathExplosionModification>(dps, power);
    case ArcShooting: return std::make_shared<ArcShootingModification>();
    // Ignition and Toxic share one class; the flag tells them apart.
    case Ignition: return std::make_shared<DotModification>(dps, true, power);
    case Toxic: return std::make_shared<DotModification>(dps, false, power);
    case HeavyPiercingShot: return std::make_shared<HeavyPiercingShotModification>(power);
    case ToxicPuddle: return std::make_shared<ToxicPuddleModification>(dps);
    case FlamePuddle: return std::make_shared<FlamePuddleModification>(dps, power);
    case ClusterGrenade: return std::make_shared<ClusterExplosions>();
    case Knockback: return std::make_shared<KnockbackModification>(power);
    }
    // Without a default case, the compiler can warn about an unhandled type. Numbers outside the
    // enum end here.
    throw OutOfRange(Format("modification: {0}", std::to_underlying(modification)));
}

} // namespace Vantor
