/*
 * Finds the screen entry of a weapon modification and tells whether the config holds what a
 * modification needs at a given power. Covers matters because the getters by power return a
 * default record for a missing entry instead of failing.
 */
#include "combat/weapons/WeaponModificationsConfig.h"

#include "platform/base/Text.h"

namespace Vantor {

const ModificationConfig& WeaponModificationsConfig::GetConfigForModification(WeaponModificationType mod) const {
    const ModificationConfig* config = FindBy(ModificationConfigs, mod, &ModificationConfig::Type);
    if (!config) throw KeyNotFound(Format("The modification {0} has no description", mod));
    return *config;
}

bool WeaponModificationsConfig::Covers(WeaponModificationType mod, WeaponModificationPower power) const {
    using enum WeaponModificationType;
    // None needs no entry, not even a description.
    if (mod == None) return true;
    if (!Contains(ModificationConfigs, mod, &ModificationConfig::Type)) return false;
    auto has = [power]<class T>(const std::vector<T>& list) { return Contains(list, power, &T::Power); };
    switch (mod) {
    case Ricochet: return has(BounceModificationConfigs);
    case GrenadeShot: return has(GrenadeShotConfigs);
    case DeathExplosion: return has(DeathExplosionConfigs);
    case Ignition: return has(IgnitionModificationConfigs);
    // Toxic needs the same power in both lists.
    case Toxic: return has(PoisonModificationConfigs) && has(IgnitionModificationConfigs);
    case FlamePuddle: return has(FlamePuddleConfigs);
    case Knockback: return has(KnockbackModifierConfig.Presets);
    case HeavyPiercingShot: return has(HeavyBulletKnockbackModifierConfig.Presets);
    // The others have no list of their own checked here, so their description is enough.
    default: return true;
    }
}

} // namespace Vantor
