#pragma once

#include "combat/weapons/StatType.h"
#include "core/persistence/InventoryState.h"
#include "core/utility/NumberWrapper.h"
#include "platform/content/Content.h"
#include "platform/look/Material.h"

#include <memory>
#include <string>
#include <vector>

namespace Vantor {

// A part that is fitted to a gun and changes its stats.
struct WeaponAddonConfig {
    std::string Id, Title;
    std::shared_ptr<const Sprite> Icon;
    Vantor::Rarity Rarity = Vantor::Rarity::Common;
    float RandomWeight = 0;
    std::vector<StatModification> StatModifications; // added
    std::vector<Vantor::StatMultiplication> StatMultiplication; // applied before the additions

    float Weight() const { return RandomWeight; }
};

// The catalogue of addons: `Content::Only<WeaponAddonConfigCollection>()`. Lookups of an unknown id throw KeyNotFound unless said.
struct WeaponAddonConfigCollection {
    std::vector<WeaponAddonConfig> Configs;

    const WeaponAddonConfig* GetConfig(const AddonId& id) const; // null for an unknown id
    const WeaponAddonConfig& ConfigOf(const AddonId& id) const;

    const std::shared_ptr<const Sprite>& GetIcon(const AddonId& id) const { return ConfigOf(id).Icon; }

    Rarity GetRarity(const AddonId& id) const { return ConfigOf(id).Rarity; }

    const std::string& GetTitle(const AddonId& id) const { return ConfigOf(id).Title; } // not used in this city

    // The one change that an addon's card shows: its first multiplication, or else its first addition.
    bool IsImprovementMultiplicative(const AddonId& id) const { return !ConfigOf(id).StatMultiplication.empty(); }

    StatType GetFirstImprovementStat(const AddonId& id) const;
    NumberWrapper GetImprovementAmount(const AddonId& id) const;

    // Empty ids are empty sockets and are skipped.
    template <class F> void ForEachAddon(const SavedList<AddonId>& ids, F call) const {
        for (const AddonId& id : ids)
            if (!id.Id.empty()) call(ConfigOf(id));
    }

    std::vector<StatModification> GetStatAddition(const SavedList<AddonId>& ids) const;
    std::vector<StatMultiplication> GetStatMultiplication(const SavedList<AddonId>& ids) const;

    const std::string& GetRandomId() const;
};

std::string_view GetAddonStatLabel(StatType stat); // empty for a stat that an addon's card cannot show
void Check(const WeaponAddonConfig& config, Problems& problems);

} // namespace Vantor
