#pragma once

#include "core/Core.h"
#include "core/persistence/GangType.h"
#include "platform/math/Math.h"

#include <optional>
#include <string>
#include <vector>

namespace Vantor {

struct NpcModifierConfigPool;

// The data of battle areas that is available while their parts are inactive. Layouts, groups and points are in scene order.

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
