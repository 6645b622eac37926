#pragma once

#include "core/Core.h"
#include "core/persistence/ResourceType.h"
#include "platform/math/Math.h"

#include <string>
#include <vector>

namespace Vantor {

struct FarmRespawnableItemsConfig {
    std::vector<std::string> FarmSpawnPointIds; // manual nodes; all of them must be broken
};

struct FarmSpecificItemsConfig {
    std::vector<std::string> FarmSpawnPointIds; // normal nodes; one of them must be broken
    std::string CentralFarm; // the guidance leads to this node
    Vector3 ShiftHelp; // moves the guidance target away from it
};

struct SetFarmCullingItemsConfig {
    std::vector<std::string> FarmSpawnPointIds;
    bool Enabled = false;
};

struct AllowHeavyFarmConfig {
    bool Farmable = true;
};

struct WaitForResourceGatherConfig {
    std::string Title;
    std::vector<ResourceAmount> Resources;
};

struct TakeResourceConfig {
    std::vector<ResourceAmount> TakeResourceAmounts;
};

} // namespace Vantor
