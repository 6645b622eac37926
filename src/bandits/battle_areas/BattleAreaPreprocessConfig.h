#pragma once

#include "core/Core.h"
#include "core/persistence/GangType.h"
#include "platform/math/Math.h"

#include <optional>
#include <string>
#include <vector>

namespace Vantor {

struct NpcModifierConfigPool;

// What is known of the battle areas while their parts sleep. Layouts, groups and points stand in the order of the scene.

struct BanditSpawnPointPreprocessConfig {
    Vector3 Position;
};

struct BanditSpawnGroupPreprocessConfig {
    std::string IdMaybe;
    Vector3 Center;
    std::vector<BanditSpawnPointPreprocessConfig> PointPreprocessConfigs;
};

struct BattleAreaActivityLayoutPreprocessConfig {
    int NpcModifierCount = 0;
    const NpcModifierConfigPool* NpcModifierConfigPoolMaybe = nullptr;
    std::vector<BanditSpawnGroupPreprocessConfig> BanditSpawnGroupPreprocessConfigs;
};

struct BattleAreaActivityPreprocessConfig {
    std::string Id;
    Vantor::GangType GangType = Vantor::GangType::None;
    std::optional<Vector3> NavigationPointerPosition;
    std::vector<BattleAreaActivityLayoutPreprocessConfig> Layouts; // by layout index
};

} // namespace Vantor
