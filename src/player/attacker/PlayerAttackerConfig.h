#pragma once

#include "combat/modifications/WeaponSpecialModification.h"
#include "combat/weapons/WeaponConfigCollection.h"

#include <memory>
#include <vector>

namespace Vantor {

class WeaponStatsCalculator;

// The final numbers of the weapon in the player's hand. The attacker owns it and lends it to its parts.
struct PlayerAttackerConfig {
    PlayerAttackerConfig(
        const WeaponSpecification& weapon, const WeaponStatsCalculator& stats, const WeaponConfigCollection& weaponConfigs);

    ProjectileFlightType FlightType;
    WeaponAnimationType AnimationType;
    float AttackDistance; // m
    int ShotsAmount, ProjectilesPerShot, Damage;
    float CriticalChance, CriticalDamageCoefficient;
    float AimingTime, AttackCooldown, TimeBetweenShots; // s
    float PushPower, ImpulsePower;
    bool ForceFullAttack;
    const WeaponView* WeaponPrefab;
    WeaponSound Sound;
    GrenadeFlightConfig GrenadeConfig;
    BulletFlightConfig BulletConfig;
    float ProjectileSpawnHeight; // m
    const SniperLineView* SniperLinePrefab; // may be null
    std::vector<std::shared_ptr<IWeaponSpecialModification>> Mods;

    bool IsHandThrown() const { return FlightType == ProjectileFlightType::Grenade && AnimationType == WeaponAnimationType::OneHanded; }
};

} // namespace Vantor
