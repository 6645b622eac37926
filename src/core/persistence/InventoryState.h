#pragma once

#include "core/Core.h"
#include "core/persistence/BodyPartType.h"
#include "core/persistence/Rarity.h"
#include "platform/base/Tables.h"

namespace Vantor {

struct AddonId {
    SavedText Id;
    bool operator==(const AddonId&) const = default;
};

struct WeaponSpecification {
    SavedText WeaponID;
    int Level = 0;
    int Upgrade = 0; // steps within the level
    int Tier = 0;
    Vantor::Rarity Rarity = Vantor::Rarity::Common;
    SavedList<AddonId> AddonsIds = nullptr; // in the order in which they were fitted

    bool IsSameAs(const WeaponSpecification& other) const; // ignores the tier
};

struct WeaponSlotState {
    SavedText StateId; // unique to this weapon
    WeaponSpecification Specification;
    bool Exists = false; // false: an empty slot

    static WeaponSlotState CreateEmpty() { return {}; }
};

struct ClothState {
    SavedText StateId; // unique to this piece
    SavedText VisualId;
};

struct AddonState {
    SavedText AddonId;
    int Amount = 0;
};

struct InventoryState {
    int SelectedWeaponSlotIndex = 0;
    SavedList<WeaponSlotState> EquippedWeapons; // in slot order
    SavedList<WeaponSlotState> InventoryWeapons;
    SavedList<ClothState> InventoryClothes;
    SavedList<AddonState> AddonStates;
    OrderedMap<BodyPartType, ClothState> EquippedClothes;
    bool ShowDeleteWarning = true;

    int CountBagItems() const { return int(InventoryWeapons.size() + InventoryClothes.size()); }
};

} // namespace Vantor
