#pragma once

#include "combat/weapons/WeaponAddonConfigCollection.h"
#include "combat/weapons/WeaponConfigCollection.h"
#include "core/services/Services.h"

#include <memory>
#include <span>
#include <vector>

namespace Vantor {

class IWeaponSpecialModification;

// What an upgrade costs, or what salvaging gives.
struct WeaponResources {
    int Blueprints = 0, Money = 0;
};

// Works out every number of a weapon from the catalogues, and the health of enemies, which grows along the same curve as damage.
// It keeps no state, so it answers from the moment it is registered.
class WeaponStatsCalculator final : public Owner, public IService {
public:
    static constexpr std::string_view StandardWeaponId = "weapon_pistol";
    static constexpr float DamageToNdmg = 0.05f; // the share of the base damage that each step adds
    static constexpr float Kdmg = 1.015f; // growth per step
    static constexpr int StepsPerLevel = 1, StepsPerUpgrade = 1, StepsPerRarity = 5, StepsPerTier = 5;

    WeaponStatsCalculator();
    WeaponStatsCalculator(const WeaponConfigCollection& weaponConfigs, const WeaponAddonConfigCollection& addonConfigs);

    // Damage and health
    static int CalculateSteps(int level, int upgradeLevel, Rarity rarity);
    static int Calculate(int damageInitial, int steps);
    static int CalculateDamage(int damageInitial, int level, int upgradeLevel, Rarity rarity);
    static float SimpleRecursive(int steps, float baseValue, float mult, float add);
    int CalculateDamage(const WeaponSpecification& weapon) const;

    int GetStandardDamage() const { return _standardDamage; } // not used in this city

    int GetStandardDamageFor(int level, int upgradeLevel, Rarity rarity) const;
    float CalculateEnemyHealth(float healthReference, int level, int additionalLevels, Rarity weaponRarity) const;

    // Stats
    NumberWrapper Get(StatType statType, const WeaponSpecification& weapon) const; // with rarity variation and addons
    NumberWrapper GetWithMod(StatType statType, const WeaponSpecification& weapon) const; // without addons
    NumberWrapper GetConfigStat(StatType statType, const WeaponSpecification& weapon) const; // the base value
    int GetDps(const WeaponSpecification& weapon) const;

    float GetFireRate(const WeaponSpecification& weapon) const { return CalculateFireRate(weapon.WeaponID, false); }

    float CalculateFireRate(std::string_view id, bool withReloading) const; // seconds per shot, or per magazine; of the base stats
    GrenadeFlightConfig GetGrenadeConfig(const WeaponSpecification& weapon) const;

    ProjectileFlightType GetFlightType(const WeaponSpecification& weapon) const { return BaseOf(weapon).FlightType; }

    int GetAccuracyStat(const WeaponSpecification& weapon) const { return BaseOf(weapon).AccuracyStat; } // not used in this city

    bool HasSniperLine(const WeaponSpecification& weapon) const { return BaseOf(weapon).HasSniperLine; }

    bool IsIgnoringWalls(const WeaponSpecification& weapon) const { return BaseOf(weapon).IsIgnoringWalls; }

    bool GetForceFullAttack(const WeaponSpecification& weapon) const { return BaseOf(weapon).ForceFullAttack; }

    const std::vector<StatModification>& GetStatModifications(const WeaponSpecification& weapon) const;
    std::vector<StatModification> GetStatModificationsFromAddons(const WeaponSpecification& weapon) const;
    std::vector<StatMultiplication> GetStatMultiplicationsFromAddons(const WeaponSpecification& weapon) const;

    // Special modifications
    std::shared_ptr<IWeaponSpecialModification> GetWeaponModification(const WeaponSpecification& weapon) const; // a new one, or null
    WeaponModificationType GetWeaponModificationType(const WeaponSpecification& weapon) const;

    // Combat power
    static int GetCombatPower(const WeaponSpecification& weapon) { return GetStandardCombatPower(weapon.Rarity, CalculateLevel(weapon)); }

    static int GetStandardCombatPower(Rarity rarity, int level) { return level + RaritySteps(rarity) + 1; }

    int GetAddonCombatPower(const AddonId& id) const; // not used in this city
    static int GetTotalCombatPower(std::span<const int> weaponsPower); // the best counts fully, the others by their average

    // Levels, tiers and upgrades
    static int CalculateLevel(const WeaponSpecification& weapon) { return weapon.Level + weapon.Upgrade; }

    static int GetTier(const WeaponSpecification& weapon) { return weapon.Upgrade / StepsPerTier; }

    static int GetTierStraight(const WeaponSpecification& weapon) { return GetTier(weapon); } // not used in this city

    static int GetUpgradesAtTier(const WeaponSpecification& weapon) { return weapon.Upgrade % StepsPerTier; }

    static int GetMaxUpgrade(const WeaponSpecification& weapon) { return StepsPerTier * (std::to_underlying(weapon.Rarity) + 1); }

    // In the unit of CalculateLevel: a weapon found at a higher level has as many upgrades.
    static int GetMaxLevel(const WeaponSpecification& weapon) { return weapon.Level + GetMaxUpgrade(weapon); }

    static bool UpgradeExist(const WeaponSpecification& weapon) { return weapon.Upgrade < GetMaxUpgrade(weapon); }

    static bool IsRankUpNext(const WeaponSpecification&) { return false; } // tiers follow from upgrades; no weapon needs a rank-up

    static WeaponResources CalculatePriceForUpgrade(const WeaponSpecification& weapon);
    static WeaponResources CalculateWeaponSalvageResources(const WeaponSpecification& weapon);

private:
    static int RaritySteps(Rarity rarity) { return StepsPerRarity * std::to_underlying(rarity); }

    static int UpgradeBlueprints(int level, int upgrade, Rarity rarity);

    const PlayerAttackerStaticConfig& BaseOf(const WeaponSpecification& weapon) const {
        return _weaponConfigs.GetAttackerConfig(weapon.WeaponID);
    }

    const WeaponConfigCollection& _weaponConfigs;
    const WeaponAddonConfigCollection& _addonConfigs;
    int _standardDamage;
};

} // namespace Vantor
