/*
 * Computes weapon damage, stats, combat power and blueprint amounts, and enemy health. Level,
 * upgrades and rarity are first turned into one count of steps, and damage grows by the same
 * formula at each step. A stat passes through three layers: GetConfigStat gives the base,
 * GetWithMod lets the rarity replace it, and Get applies the addons on top. Dps is itself built
 * from other stats read through Get. The catalogues are held by reference and must outlive the
 * calculator.
 */
#include "combat/weapons/WeaponStatsCalculator.h"

#include "combat/modifications/WeaponModificationFactory.h"
#include "core/utility/NumberExt.h"

#include <algorithm>
#include <numeric>

namespace Vantor {

WeaponStatsCalculator::WeaponStatsCalculator()
    : WeaponStatsCalculator(Content::Only<WeaponConfigCollection>(), Content::Only<WeaponAddonConfigCollection>()) {}

// Throws KeyNotFound if the catalogue lacks the standard weapon, because its damage is read once
// here and kept.
WeaponStatsCalculator::WeaponStatsCalculator(const WeaponConfigCollection& weaponConfigs, const WeaponAddonConfigCollection& addonConfigs)
    : _weaponConfigs(weaponConfigs),
      _addonConfigs(addonConfigs),
      _standardDamage(weaponConfigs.GetAttackerConfig(StandardWeaponId).ReferenceDamage) {}

// Damage and health

int WeaponStatsCalculator::CalculateSteps(int level, int upgradeLevel, Rarity rarity) {
    return level * StepsPerLevel + upgradeLevel * StepsPerUpgrade + RaritySteps(rarity);
}

float WeaponStatsCalculator::SimpleRecursive(int steps, float baseValue, float mult, float add) {
    // The addition comes before the multiplication, so the added part grows too. With 0 steps or
    // fewer the base value comes back unchanged.
    for (int i = 0; i < steps; ++i) baseValue = (baseValue + add) * mult;
    return baseValue;
}

int WeaponStatsCalculator::Calculate(int damageInitial, int steps) {
    auto damage = float(damageInitial);
    // The added amount is fixed from the initial damage, and is at least 1 so that weak guns grow
    // as well. For 100 damage and 2 steps it is 5: (100 + 5) * 1.015 = 106.575, then (106.575 + 5)
    // * 1.015 = 113.2, which gives 113.
    return RoundToInt(SimpleRecursive(steps, damage, Kdmg, std::max(damage * DamageToNdmg, 1.0f)));
}

int WeaponStatsCalculator::CalculateDamage(int damageInitial, int level, int upgradeLevel, Rarity rarity) {
    // A rarity outside the known range gives 1 damage instead of an error.
    if (rarity < Rarity::Common || rarity > Rarity::Legendary) return 1;
    return Calculate(damageInitial, CalculateSteps(level, upgradeLevel, rarity));
}

int WeaponStatsCalculator::CalculateDamage(const WeaponSpecification& weapon) const {
    return CalculateDamage(BaseOf(weapon).ReferenceDamage, weapon.Level, weapon.Upgrade, weapon.Rarity);
}

int WeaponStatsCalculator::GetStandardDamageFor(int level, int upgradeLevel, Rarity rarity) const {
    return CalculateDamage(_standardDamage, level + upgradeLevel, 0, rarity);
}

float WeaponStatsCalculator::CalculateEnemyHealth(float healthReference, int level, int additionalLevels, Rarity weaponRarity) const {
    // The first quotient is the number of hits that the standard weapon needs at its base damage,
    // and the product keeps that number at higher levels. With a reference of 200 and a standard
    // damage of 20 that is 10 hits, so at 30 damage the enemy has 300 health.
    return healthReference / float(_standardDamage) * float(GetStandardDamageFor(level, additionalLevels, weaponRarity));
}

// Stats

NumberWrapper WeaponStatsCalculator::Get(StatType statType, const WeaponSpecification& weapon) const {
    NumberWrapper stat = GetWithMod(statType, weapon), added;
    float factor = 1;
    _addonConfigs.ForEachAddon(weapon.AddonsIds, [&](const WeaponAddonConfig& addon) {
        // Multipliers compound across addons: two changes of 0.1 give 1.1 * 1.1 = 1.21.
        for (const StatMultiplication& change : addon.StatMultiplication)
            if (change.Type == statType) factor *= 1 + change.Amount;
        for (const StatModification& change : addon.StatModifications)
            if (change.Type == statType) added = {added.Float + change.AmountFloat, added.Int + change.AmountInt};
    });
    // A whole 10 with factor 1.5 becomes 11, not 15, while factor 0.5 still lowers it to 5.
    // Additions come afterwards, so they are neither scaled nor capped.
    int multiplied = std::min(RoundToInt(factor * float(stat.Int)), stat.Int + 1); // multipliers raise a whole number by 1 at most
    return {stat.Float * factor + added.Float, multiplied + added.Int};
}

NumberWrapper WeaponStatsCalculator::GetWithMod(StatType statType, const WeaponSpecification& weapon) const {
    const StatModification* replaced = FindBy(GetStatModifications(weapon), statType, &StatModification::Type);
    // A replacement skips GetConfigStat altogether, so a replaced Damage does not grow with level
    // or upgrades.
    return replaced ? NumberWrapper(replaced->AmountFloat, replaced->AmountInt) : GetConfigStat(statType, weapon);
}

NumberWrapper WeaponStatsCalculator::GetConfigStat(StatType statType, const WeaponSpecification& weapon) const {
    const PlayerAttackerStaticConfig& base = BaseOf(weapon);
    switch (statType) {
    case StatType::AttackDistance: return base.AttackDistance;
    case StatType::ShotsAmount: return base.ShotsAmount;
    case StatType::ProjectilesPerShot: return base.ProjectilesPerShot;
    case StatType::Damage: return CalculateDamage(weapon);
    case StatType::CriticalChance: return base.CriticalChance;
    case StatType::CriticalDamageCoefficient: return base.CriticalDamageCoefficient;
    case StatType::AimingTime: return base.AimingTime;
    case StatType::AttackCooldown: return base.AttackCooldown;
    case StatType::TimeBetweenShots: return base.TimeBetweenShots;
    case StatType::FirstShotRecoil: return base.BulletFlight.FirstShotRecoil;
    case StatType::MaxRecoil: return base.BulletFlight.MaxRecoil;
    case StatType::MaxRecoilAtShotNumber: return base.BulletFlight.MaxRecoilAtShotNumber;
    case StatType::PushPower: return base.PushPower;
    case StatType::ImpulsePower: return base.ImpulsePower;
    case StatType::MagazineSize: return base.MagazineCapacity;
    case StatType::ReloadTime: return base.ReloadTime;
    case StatType::ExplosionRadius: return base.GrenadeFlight.ExplosionRadius;
    case StatType::Accuracy: return base.AccuracyStat;
    // This value already contains the addons' effect on damage and projectiles. GetDps must not
    // ask for Dps itself, or the calls would never end.
    case StatType::Dps: return GetDps(weapon);
    case StatType::FireRate: return GetFireRate(weapon);
    }
    throw OutOfRange("statType");
}

int WeaponStatsCalculator::GetDps(const WeaponSpecification& weapon) const {
    int damage = Get(StatType::Damage, weapon).Int, projectiles = Get(StatType::ProjectilesPerShot, weapon).Int;
    if (projectiles >= 2) damage *= projectiles * Get(StatType::ShotsAmount, weapon).Int;
    // FireRate is a time in seconds, so a lower value means more damage per second: 30 damage at
    // 0.5 gives 60.
    return RoundToInt(float(damage) / Get(StatType::FireRate, weapon).Float);
}

float WeaponStatsCalculator::CalculateFireRate(std::string_view id, bool withReloading) const {
    const PlayerAttackerStaticConfig& base = _weaponConfigs.GetAttackerConfig(id);
    // Only the id comes in, so rarity and addons change FireRate only through entries that name
    // FireRate itself. A volley of 0.9 s with 3 shots gives 0.3 s per shot.
    return withReloading ? base.GetTime(true) : base.GetVolleyTime() / float(base.ShotsAmount);
}

GrenadeFlightConfig WeaponStatsCalculator::GetGrenadeConfig(const WeaponSpecification& weapon) const {
    // Works on a copy, so the catalogue keeps its base radius.
    GrenadeFlightConfig flight = BaseOf(weapon).GrenadeFlight;
    flight.ExplosionRadius = Get(StatType::ExplosionRadius, weapon).Float;
    return flight;
}

const std::vector<StatModification>& WeaponStatsCalculator::GetStatModifications(const WeaponSpecification& weapon) const {
    return _weaponConfigs.GetStatModifications(weapon.WeaponID, weapon.Rarity);
}

std::vector<StatModification> WeaponStatsCalculator::GetStatModificationsFromAddons(const WeaponSpecification& weapon) const {
    return _addonConfigs.GetStatAddition(weapon.AddonsIds);
}

std::vector<StatMultiplication> WeaponStatsCalculator::GetStatMultiplicationsFromAddons(const WeaponSpecification& weapon) const {
    return _addonConfigs.GetStatMultiplication(weapon.AddonsIds);
}

// Special modifications

std::shared_ptr<IWeaponSpecialModification> WeaponStatsCalculator::GetWeaponModification(const WeaponSpecification& weapon) const {
    auto [type, power] = _weaponConfigs.GetModification(weapon.WeaponID, weapon.Rarity);
    return WeaponModificationFactory::CreateWeaponModification(type, power, weapon);
}

WeaponModificationType WeaponStatsCalculator::GetWeaponModificationType(const WeaponSpecification& weapon) const {
    return _weaponConfigs.GetModification(weapon.WeaponID, weapon.Rarity).first;
}

// Power and prices

int WeaponStatsCalculator::GetAddonCombatPower(const AddonId& id) const { return 2 * std::to_underlying(_addonConfigs.GetRarity(id)) + 2; }

int WeaponStatsCalculator::GetTotalCombatPower(std::span<const int> weaponsPower) {
    if (weaponsPower.empty()) throw OutOfRange("weaponsPower");
    int best = std::ranges::max(weaponsPower), others = int(weaponsPower.size()) - 1;
    // A single gun returns early to avoid a division by zero. Powers of 10, 6 and 4 give 10 + (20
    // - 10) / 2 = 15; the integer division drops any fraction.
    return others == 0 ? best : best + (std::reduce(weaponsPower.begin(), weaponsPower.end()) - best) / others;
}

int WeaponStatsCalculator::UpgradeBlueprints(int level, int upgrade, Rarity rarity) {
    // The amount rises by one blueprint for every two steps of level, upgrade or rarity.
    return RoundToInt(float(RaritySteps(rarity) + upgrade + level + 2) * 0.5f);
}

WeaponResources WeaponStatsCalculator::CalculatePriceForUpgrade(const WeaponSpecification& weapon) {
    return {.Blueprints = UpgradeBlueprints(weapon.Level, weapon.Upgrade, weapon.Rarity)};
}

WeaponResources WeaponStatsCalculator::CalculateWeaponSalvageResources(const WeaponSpecification& weapon) {
    int spent = 0;
    for (int upgrade = 1; upgrade <= weapon.Upgrade; ++upgrade) spent += UpgradeBlueprints(weapon.Level, upgrade, weapon.Rarity);
    // Gives the combat power of the gun without its upgrades, plus two thirds of the sum above.
    // With 5 rarity steps, level 2 and 1 upgrade, the sum is 5, so the result is 8 + 3 = 11.
    return {.Blueprints = GetStandardCombatPower(weapon.Rarity, weapon.Level) + RoundToInt(float(2 * spent) / 3)};
}

} // namespace Vantor
