#pragma once

#include "combat/weapons/WeaponConfig.h"
#include "core/Core.h"
#include "core/persistence/InventoryState.h"
#include "hud/feedback/ResourceCounters.h"

#include <memory>
#include <string>
#include <vector>

namespace Vantor {

// What a cell of the inventory, a shop or a profile shows. Models are built anew from the saved game whenever a screen is filled.
struct InventoryItemModel {
    virtual ~InventoryItemModel() = default;

    std::string StateId;
    int Respect = 0; // combat power; 0 is not shown
    Vantor::Rarity Rarity = Vantor::Rarity::Common;
    Color BackgroundColor, BackgroundGlow, StrokeColor;
    std::shared_ptr<const Sprite> Icon; // null: an empty cell
    bool Notified = false; // new to the player
    bool Equipped = false;
    bool Upgradable = false; // the player can pay for it now
    bool UpgradeButtonEnabled = false;
};

struct WeaponItemModel : InventoryItemModel {
    std::string WeaponId;
    const WeaponView* WeaponViewPrefab = nullptr;
    Vantor::WeaponAnimationType WeaponAnimationType{};
    int Level = 0, MaxLevel = 0, Tier = 0, UpgradesAtTier = 0;
    bool HasExclamationMark = false;
};

struct ClothItemModel : InventoryItemModel {
    std::string VisualId, Title;
    BodyPartType ClothType = BodyPartType::Body;
};

struct InventoryModel {
    std::vector<WeaponItemModel> EquippedWeapons; // by slot; an empty slot has no icon
    std::vector<WeaponItemModel> InventoryWeapons;
    OrderedMap<BodyPartType, ClothItemModel> EquippedClothes;
    std::vector<ClothItemModel> InventoryClothes;
    std::vector<ResourceItemModel> Resources;
    int TotalCombatPower = 0;
    bool ShowDeleteWarning = false, HasHome = false;
    std::string PlayerName;
    std::shared_ptr<const Sprite> ToolIcon;
    std::string ToolLevel;
};

// An addon socket of the weapon info panel.
struct AddonWidgetModel {
    bool IsExist = false, IsLocked = false, IsEmpty = false;
    Color BackgroundColor;
    std::shared_ptr<const Sprite> Icon;
};

// Sorts the strongest first, and among equals the rarest.
struct InventoryItemComparer {
    bool operator()(const InventoryItemModel& x, const InventoryItemModel& y) const {
        return std::pair(x.Respect, x.Rarity) > std::pair(y.Respect, y.Rarity);
    }
};

} // namespace Vantor
