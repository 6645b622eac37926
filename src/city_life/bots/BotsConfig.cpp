#include "city_life/bots/BotsConfig.h"

#include "combat/weapons/WeaponConfigCollection.h"
#include "units/skin/ClothAssets.h"

namespace Vantor {

void Check(const BotsConfig& config, Problems& problems) {
    if (config.TierBindings.empty()) problems.Add("TierBindings", "Bots need a tier");
    for (const BotsConfig::TierBinding& tier : config.TierBindings) {
        if (tier.WeaponRarityWeights.empty() || tier.WeaponGangTypeWeights.empty() || tier.WeaponLevelWeights.empty())
            problems.Add("TierBindings", "A tier of bots needs weights of rarities, gangs and levels");
        for (const std::string& id : tier.ClothIdPool)
            if (!Content::Only<ClothAssets>().Clothes.Contains(id)) problems.Add("TierBindings", id + " is no cloth");
        for (const std::string& id : tier.WeaponVisualIdOverridePool)
            if (!Content::Only<WeaponConfigCollection>().GetConfig(id)) problems.Add("TierBindings", id + " is no weapon");
    }
}

void Check(const BotAssets& assets, Problems& problems) {
    if (assets.NicknamePrefixes.empty() || assets.AsianCharacterSetTexts.empty() || Contains(assets.AsianCharacterSetTexts, ""))
        problems.Add("NicknamePrefixes", "Nicknames need a prefix, and character sets that are not empty");
}

} // namespace Vantor
