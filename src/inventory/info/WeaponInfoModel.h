#pragma once

#include "combat/weapons/StatType.h"
#include "core/Core.h"
#include "core/persistence/InventoryState.h"
#include "core/utility/NumberWrapper.h"
#include "inventory/InventoryModels.h"
#include "platform/base/Tables.h"

#include <string>
#include <vector>

namespace Vantor {

// The price of a weapon's next step, beside what the wallet holds.
struct WeaponUpgradeModel {
    int UpgradesAtTier = 0;
    bool UpgradeExist = false, RankUp = false;
    int Blueprints = 0, CurrentBlueprints = 0; // in the resource of the weapon's tier
    int Money = 0, CurrentMoney = 0;
    int RankUpResource = 1, CurrentRankUpResource = 0;
    std::shared_ptr<const Sprite> BlueprintSprite;

    bool BlueprintEnough() const { return CurrentBlueprints >= Blueprints; }

    bool MoneyEnough() const { return CurrentMoney >= Money; }

    bool RankUpEnough() const { return CurrentRankUpResource >= RankUpResource; }

    bool IsUpgradeAvailable() const { return MoneyEnough() && BlueprintEnough() && UpgradeExist; }
};

struct WeaponModificationsModel {
    std::shared_ptr<const Platform::Sprite> Sprite;
    std::string Description;
};

// One owned addon in the addon selection.
struct WeaponAddonModel {
    AddonId Id;
    std::shared_ptr<const Sprite> Icon;
    std::string ModificationText;
    Color BackgroundColor;
};

// Everything that the weapon info panel shows. It is built anew for every display.
struct WeaponInfoModel {
    const WeaponView* WeaponViewPrefab = nullptr;
    std::string WeaponName;
    int Level = 0, MaxLevel = 0; // counted from 0
    int Tier = 0; // follows from the upgrades; not the saved rank
    int Respect = 0; // combat power
    Color RarityColor, RarityGlowColor, RarityHeaderColor, RarityHeaderGlowColor, OutlineColor;
    bool ArrowsAvailable = false;
    WeaponUpgradeModel UpgradeModel;
    std::vector<WeaponModificationsModel> WeaponModifications;
    OrderedMap<StatType, NumberWrapper> Stats;
    std::vector<StatType> Modified; // by the rarity or by addons
    std::vector<AddonWidgetModel> AddonWidgetModels;

    NumberWrapper Get(StatType type) const { return Stats.ValueOr(type); }

    bool IsModified(StatType type) const { return Contains(Modified, type); }
};

} // namespace Vantor
