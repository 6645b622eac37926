#pragma once

#include "inventory/InventoryModels.h"

#include <string>
#include <vector>

namespace Vantor {

// Turns saved weapons and clothes into the models of cells. InventoryService owns the one that all screens use.
class InventoryItemFactory {
public:
    explicit InventoryItemFactory(const std::vector<std::string>& notificationIds) : _notificationIds(notificationIds) {}

    WeaponItemModel CreateWeaponModel(
        const std::string& stateId, const WeaponSpecification& weapon, bool canShowUpgrade, bool hasExclamationMark) const;
    ClothItemModel CreateClothModel(const ClothState& state) const;

private:
    void FillCell(InventoryItemModel& model, const std::string& stateId, Rarity rarity) const;

    const std::vector<std::string>& _notificationIds;
};

} // namespace Vantor
