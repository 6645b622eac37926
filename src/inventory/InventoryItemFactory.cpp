/*
 * Builds cell models out of saved items, content and the current state of the inventory service.
 * FillCell sets what weapons and clothes share; each Create method then adds its own fields. The
 * models are snapshots: after a change of the save, resources or notifications they must be built
 * again. Equipped is not set here and stays false until the caller changes it.
 */
#include "inventory/InventoryItemFactory.h"

#include "combat/weapons/WeaponAssets.h"
#include "combat/weapons/WeaponConfigCollection.h"
#include "combat/weapons/WeaponStatsCalculator.h"
#include "inventory/InventoryService.h"
#include "units/skin/ClothAssets.h"

namespace Vantor {

// Clothes use the rarity colors of weapons.
void InventoryItemFactory::FillCell(InventoryItemModel& model, const std::string& stateId, Rarity rarity) const {
    const auto& looks = Content::Only<WeaponAssets>();
    model.StateId = stateId;
    model.Rarity = rarity;
    model.BackgroundColor = looks.GetInventoryBackgroundColor(rarity);
    model.BackgroundGlow = looks.GetInventoryBackgroundGlowColor(rarity);
    model.StrokeColor = looks.GetInventoryStrokeColor(rarity);
    // The list belongs to the creator of the factory and is held by reference, so it must outlive
    // the factory. Ids added to it later count for the next model.
    model.Notified = Contains(_notificationIds, stateId);
}

WeaponItemModel InventoryItemFactory::CreateWeaponModel(
    const std::string& stateId, const WeaponSpecification& weapon, bool canShowUpgrade, bool hasExclamationMark) const {
    const auto& inventory = Services::Get<InventoryService>();
    const WeaponRarityVariation& variation = Content::Only<WeaponConfigCollection>().VariationOf(weapon);
    WeaponItemModel model;
    FillCell(model, stateId, weapon.Rarity);
    model.WeaponId = weapon.WeaponID;
    model.Icon = variation.Icon;
    model.WeaponViewPrefab = variation.Prefab;
    model.WeaponAnimationType = variation.AnimationType;
    model.Respect = WeaponStatsCalculator::GetCombatPower(weapon);
    model.Level = WeaponStatsCalculator::CalculateLevel(weapon);
    model.MaxLevel = WeaponStatsCalculator::GetMaxLevel(weapon);
    model.Tier = WeaponStatsCalculator::GetTier(weapon);
    // GetUpgradesAtTier is asked only while a further upgrade exists. A gun without one gets the
    // full StepsPerTier instead.
    model.UpgradesAtTier = WeaponStatsCalculator::UpgradeExist(weapon) ? WeaponStatsCalculator::GetUpgradesAtTier(weapon)
                                                                       : WeaponStatsCalculator::StepsPerTier;
    // The price is checked only where the caller lets the mark be shown.
    model.Upgradable = canShowUpgrade && inventory.CanPayUpgrade(weapon);
    // This goes through the service's presenter, so no weapon model can be built before OnStart
    // has made it.
    model.UpgradeButtonEnabled = inventory.HasWeaponUpgradeEnabled();
    model.HasExclamationMark = hasExclamationMark;
    return model;
}

ClothItemModel InventoryItemFactory::CreateClothModel(const ClothState& state) const {
    const ClothData& cloth = Content::Only<ClothAssets>().GetClothData(state.VisualId);
    ClothItemModel model;
    // The tier of a cloth serves as its rarity here.
    FillCell(model, state.StateId, cloth.Tier);
    model.Respect = cloth.Respect;
    model.Icon = cloth.Icon.value_or(nullptr);
    model.UpgradeButtonEnabled = Services::Get<InventoryService>().HasClothesUpgradeEnabled();
    model.VisualId = state.VisualId;
    model.Title = cloth.Title;
    model.ClothType = cloth.BodyPartsType;
    return model;
}

} // namespace Vantor
