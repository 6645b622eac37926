/*
 * Checks the bots' settings and reports each fault as a problem instead of stopping at the first.
 * The weights are checked because a weighted choice needs at least one row above 0, and the ids
 * because they must name entries of the cloth and weapon catalogues.
 */
#include "city_life/bots/BotsConfig.h"

#include "combat/weapons/WeaponConfigCollection.h"
#include "units/skin/ClothAssets.h"

namespace Vantor {

void Check(const BotsConfig& config, Problems& problems) {
    // Weights of 0, 0 and 2 pass; 0 and 0 fail, and so does a list with no rows.
    auto hasWeight = [](const auto& rows) { return std::ranges::any_of(rows, [](const auto& row) { return row.Weight > 0; }); };
    if (!hasWeight(config.TierBindings)) problems.Add("TierBindings", "Bots need a tier with a weight above 0");
    for (const BotsConfig::TierBinding& tier : config.TierBindings) {
        if (!hasWeight(tier.WeaponRarityWeights) || !hasWeight(tier.WeaponGangTypeWeights) || !hasWeight(tier.WeaponLevelWeights))
            problems.Add("TierBindings", "A tier of bots needs weights of rarities, gangs and levels");
        for (const std::string& id : tier.ClothIdPool)
            if (!Content::Only<ClothAssets>().Clothes.Contains(id)) problems.Add("TierBindings", id + " is no cloth");
        // An empty pool passes, as it stands for the whole catalogue.
        for (const std::string& id : tier.WeaponVisualIdOverridePool)
            if (!Content::Only<WeaponConfigCollection>().GetConfig(id)) problems.Add("TierBindings", id + " is no weapon");
    }
}

void Check(const BotAssets& assets, Problems& problems) {
    // A single empty character set is a problem even beside filled ones.
    if (assets.NicknamePrefixes.empty() || assets.AsianCharacterSetTexts.empty() || Contains(assets.AsianCharacterSetTexts, ""))
        problems.Add("NicknamePrefixes", "Nicknames need a prefix, and character sets that are not empty");
}

} // namespace Vantor
