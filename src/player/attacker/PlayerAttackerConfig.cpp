/*
 * Collects all numbers and assets of one weapon into a plain record when the attacker is set up.
 * Numbers come from the stats calculator, and views, sounds and animation from the weapon
 * collection. The values are copied once, so a stat that changes later needs a new config.
 */
#include "player/attacker/PlayerAttackerConfig.h"

#include "combat/weapons/WeaponStatsCalculator.h"

namespace Vantor {

PlayerAttackerConfig::PlayerAttackerConfig(
    const WeaponSpecification& weapon, const WeaponStatsCalculator& stats, const WeaponConfigCollection& weaponConfigs) {
    // Asks for one stat of this weapon; the caller picks the Float or Int part to match the field
    // it fills.
    auto stat = [&](StatType type) { return stats.Get(type, weapon); };
    FlightType = stats.GetFlightType(weapon);
    AnimationType = weaponConfigs.GetWeaponAnimationType(weapon);
    AttackDistance = stat(StatType::AttackDistance).Float;
    ShotsAmount = stat(StatType::ShotsAmount).Int;
    ProjectilesPerShot = stat(StatType::ProjectilesPerShot).Int;
    Damage = stat(StatType::Damage).Int;
    CriticalChance = stat(StatType::CriticalChance).Float;
    CriticalDamageCoefficient = stat(StatType::CriticalDamageCoefficient).Float;
    AimingTime = stat(StatType::AimingTime).Float;
    AttackCooldown = stat(StatType::AttackCooldown).Float;
    TimeBetweenShots = stat(StatType::TimeBetweenShots).Float;
    PushPower = stat(StatType::PushPower).Float;
    ImpulsePower = stat(StatType::ImpulsePower).Float;
    ForceFullAttack = stats.GetForceFullAttack(weapon);
    WeaponPrefab = weaponConfigs.GetWeaponViewPrefab(weapon);
    Sound = weaponConfigs.GetWeaponSound(weapon);
    GrenadeConfig = stats.GetGrenadeConfig(weapon);
    BulletConfig = {stat(StatType::FirstShotRecoil).Float, stat(StatType::MaxRecoil).Float, stat(StatType::MaxRecoilAtShotNumber).Int};
    ProjectileSpawnHeight = weaponConfigs.GetProjectileSpawnHeight(weapon);
    // Stays null for a weapon without a sniper line, so users must test it.
    SniperLinePrefab = stats.HasSniperLine(weapon) ? weaponConfigs.SniperLine : nullptr;
    // Adds one modification at most, and the list stays empty without one. Users loop over it and
    // need no special case.
    if (auto modification = stats.GetWeaponModification(weapon)) Mods.push_back(std::move(modification));
}

} // namespace Vantor
