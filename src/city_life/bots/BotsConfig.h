#pragma once

#include "core/Core.h"
#include "core/persistence/GangType.h"
#include "core/persistence/Rarity.h"
#include "core/random/WeightedValue.h"
#include "platform/content/Content.h"

namespace Vantor {

class BotStatusBar;
class Character;

// How many rival players there are, and what they wear and carry.
struct BotsConfig {
    struct TierBinding {
        float Weight = 0;
        std::vector<std::string> ClothIdPool; // of any body part
        std::vector<std::string> WeaponVisualIdOverridePool; // empty: every weapon of the catalogue
        std::vector<WeightedValue<Rarity>> WeaponRarityWeights;
        std::vector<WeightedValue<GangType>> WeaponGangTypeWeights;
        std::vector<WeightedValue<int>> WeaponLevelWeights;
    };

    int BotLimit = 0; // how many are in the city at a time
    std::vector<TierBinding> TierBindings;
};

struct BotAssets {
    const Character* CharacterPrefab = nullptr; // without a skin
    const BotStatusBar* StatusBarPrefab = nullptr;
    const Object* SelectionMarkerPrefab = nullptr;
    std::vector<std::string> NicknamePrefixes;
    std::vector<std::string> AsianCharacterSetTexts; // the letters of one nickname come from one of them
};

void Check(const BotsConfig& config, Problems& problems);
void Check(const BotAssets& assets, Problems& problems);

} // namespace Vantor
