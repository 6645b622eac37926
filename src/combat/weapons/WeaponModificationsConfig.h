#pragma once

#include "combat/hazards/HazardConfigs.h"
#include "combat/projectiles/ThrowGrenadeContext.h"
#include "combat/weapons/KnockbackModifierConfig.h"
#include "combat/weapons/WeaponModificationType.h"
#include "platform/content/Content.h"
#include "platform/look/Material.h"
#include "world/sound/SoundConfig.h"

#include <memory>
#include <string>
#include <vector>

namespace Vantor {

// How the weapon info screen presents a modification.
struct ModificationConfig {
    WeaponModificationType Type = WeaponModificationType::None;
    std::string Description;
    std::shared_ptr<const Sprite> Icon;
};

struct FlamePuddleModificationConfig {
    WeaponModificationPower Power = WeaponModificationPower::Zero;
    LavaPuddleHazardConfig PuddleConfig, SplinterPuddleConfig; // their Damage is a share of the weapon's damage per second
    GrenadeFlightConfig SplinterFlightConfig;
    float SplinterFlightDistance = 0; // m
};

struct RicochetModificationConfig {
    WeaponModificationPower Power = WeaponModificationPower::Zero;
    int Bounces = 0;
    float DamageReduction = 0; // the share of the damage that is left after a bounce
    float BounceDistance = 0; // m
};

struct DotModificationConfig {
    WeaponModificationPower Power = WeaponModificationPower::Zero;
    Vantor::DamageOverTimeConfig DamageOverTimeConfig;
    float DpsCoefficient = 0; // a share of the weapon's damage per second
};

struct GrenadeShotConfig {
    WeaponModificationPower Power = WeaponModificationPower::Zero;
    float GrenadePerTime = 0; // seconds of shooting per grenade; the grenade deals that many seconds of damage
};

struct DeathExplosionConfig {
    WeaponModificationPower Power = WeaponModificationPower::Zero;
    float ExplosionDpsTime = 0; // it deals that many seconds of the weapon's damage
    float ExplosionImpulse = 0;
    float ExplosionRadius = 0; // m
};

// The numbers and effects of all weapon modifications: `Content::Only<WeaponModificationsConfig>()`.
// A power without an entry gives a record of zeros.
struct WeaponModificationsConfig {
    std::vector<ModificationConfig> ModificationConfigs;
    GrenadeFlightConfig GrenadeShotFlight;
    const ParticleEffect* DeathExplosionEffectPrefab = nullptr;
    const ParticleEffect* PoisonousExplosionPrefab = nullptr;
    ToxicPuddleHazardConfig PoisonPuddleConfig;
    GrenadeFlightConfig SplinterConfig; // of a cluster grenade
    float SplinterDistance = 0; // m
    const ParticleEffect* FieryEffectPrefab = nullptr;
    Vantor::KnockbackModifierConfig KnockbackModifierConfig, HeavyBulletKnockbackModifierConfig;
    std::vector<FlamePuddleModificationConfig> FlamePuddleConfigs;
    std::vector<RicochetModificationConfig> BounceModificationConfigs;
    std::vector<DotModificationConfig> IgnitionModificationConfigs, PoisonModificationConfigs;
    std::vector<GrenadeShotConfig> GrenadeShotConfigs;
    std::vector<DeathExplosionConfig> DeathExplosionConfigs;
    SoundData GrenadeShotSound, DeathExplosionSound, ToxicPuddleSound, FlamePuddleSound; // played where the effect happens

    const ModificationConfig& GetConfigForModification(WeaponModificationType mod) const; // throws KeyNotFound

    const std::string& GetDescription(WeaponModificationType mod) const { return GetConfigForModification(mod).Description; }

    const std::shared_ptr<const Sprite>& GetIcon(WeaponModificationType mod) const { return GetConfigForModification(mod).Icon; }

    FlamePuddleModificationConfig GetFlamePuddleConfig(WeaponModificationPower power) const { return OfPower(FlamePuddleConfigs, power); }

    RicochetModificationConfig GetBounceModificationConfig(WeaponModificationPower power) const {
        return OfPower(BounceModificationConfigs, power);
    }

    DotModificationConfig GetIgnitionModificationConfigs(WeaponModificationPower power) const {
        return OfPower(IgnitionModificationConfigs, power);
    }

    DotModificationConfig GetPoisonModificationConfigs(WeaponModificationPower power) const {
        return OfPower(PoisonModificationConfigs, power);
    }

    float GetIgnitionModificationDps(WeaponModificationPower power) const { return GetIgnitionModificationConfigs(power).DpsCoefficient; }

    // Not used in this city.
    float GetPoisonModificationDpsTime(WeaponModificationPower power) const { return GetPoisonModificationConfigs(power).DpsCoefficient; }

    GrenadeShotConfig GetGrenadeShotConfig(WeaponModificationPower power) const { return OfPower(GrenadeShotConfigs, power); }

    DeathExplosionConfig GetDeathExplosionConfig(WeaponModificationPower power) const { return OfPower(DeathExplosionConfigs, power); }

    bool Covers(WeaponModificationType mod, WeaponModificationPower power) const; // every entry that it needs exists

private:
    template <class T> static T OfPower(const std::vector<T>& list, WeaponModificationPower power) {
        const T* found = FindBy(list, power, &T::Power);
        return found ? *found : T{};
    }
};

} // namespace Vantor
