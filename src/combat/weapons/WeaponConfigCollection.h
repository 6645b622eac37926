#pragma once

#include "combat/weapons/SniperLineView.h"
#include "combat/weapons/WeaponConfig.h"
#include "core/persistence/ResourceType.h"

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Vantor {

// The catalogue of all guns: `Content::Only<WeaponConfigCollection>()`. Lookups of an unknown id or rarity throw KeyNotFound unless said.
struct WeaponConfigCollection {
    struct ConfigWithChance {
        const WeaponConfig* Config = nullptr;
        float Weight = 0; // in reward draws; 0: never drawn
    };

    std::vector<ConfigWithChance> ConfigsWithChance;
    std::vector<ResourceType> UpgradeTypes; // the resource that upgrades cost, by tier
    const SniperLineView* SniperLine = nullptr;
    std::vector<WeaponSlotState> DefaultWeapons; // the slots of a new game

    const WeaponConfig* GetConfig(std::string_view id) const; // null for an unknown id
    bool IsKnown(const WeaponSpecification& weapon) const; // false for a saved weapon whose id or rarity no longer exists
    std::vector<std::string> GetIds() const;
    std::vector<ConfigWithChance> GetWeapons(Rarity rarity) const; // those that rewards may give

    bool HasRarity(std::string_view id, Rarity rarity) const { return ConfigOf(id).HasRarity(rarity); }

    const PlayerAttackerStaticConfig& GetAttackerConfig(std::string_view id) const { return ConfigOf(id).AttackerConfig; }

    WeaponDropType GetWeaponDropType(std::string_view id) const { return ConfigOf(id).WeaponDropType; }

    const std::vector<StatModification>& GetStatModifications(std::string_view id, Rarity rarity) const {
        return ConfigOf(id).GetStatModifications(rarity);
    }

    std::pair<WeaponModificationType, WeaponModificationPower> GetModification(
        std::string_view id, Rarity rarity) const; // no such rarity: None
    ResourceType GetUpgradeResourceType(int tier) const;

    const WeaponRarityVariation& VariationOf(const WeaponSpecification& weapon) const {
        return ConfigOf(weapon.WeaponID).VariationOf(weapon.Rarity);
    }

    const std::string& GetName(const WeaponSpecification& weapon) const { return VariationOf(weapon).Name; }

    const std::shared_ptr<const Sprite>& GetIcon(const WeaponSpecification& weapon) const { return VariationOf(weapon).Icon; }

    WeaponAnimationType GetWeaponAnimationType(const WeaponSpecification& weapon) const { return VariationOf(weapon).AnimationType; }

    Vector2 GetCollectableOverheadShift(const WeaponSpecification& weapon) const { return VariationOf(weapon).CollectableOverheadShift; }

    float GetCollectableOverheadScale(const WeaponSpecification& weapon) const { return VariationOf(weapon).CollectableOverheadIconScale; }

    const WeaponView* GetWeaponViewPrefab(const WeaponSpecification& weapon) const { return VariationOf(weapon).Prefab; }

    WeaponSound GetWeaponSound(const WeaponSpecification& weapon) const { return VariationOf(weapon).Sound; }

    float GetProjectileSpawnHeight(const WeaponSpecification& weapon) const { return VariationOf(weapon).ProjectileSpawnHeight; }

    const Object* GetCollectablePrefab(const WeaponSpecification& weapon) const { return VariationOf(weapon).CollectablePrefab; }

private:
    const WeaponConfig& ConfigOf(std::string_view id) const;
};

void Check(const WeaponConfigCollection& collection, Problems& problems);
void CheckGun(const WeaponSpecification& gun, std::string_view field, Problems& problems); // for content that gives it

} // namespace Vantor
