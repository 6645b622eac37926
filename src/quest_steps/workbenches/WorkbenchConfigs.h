#pragma once

#include "core/Core.h"
#include "core/persistence/ResourceType.h"
#include "platform/math/Math.h"

#include <string>
#include <vector>

namespace Vantor {

struct BringResourceToWorkbenchConfig {
    std::string WorkbenchId; // the construction
    std::string ProducingWorkbenchId;
    ResourceType BringResourceType = ResourceType::Dollar;
    float EndDelay = 2; // seconds
};

struct ProduceResourceInWorkbenchConfig {
    std::string WorkbenchId; // the producer
    std::string ConstructingWorkbenchId; // the construction that receives the hauled parts
    Vantor::ResourceType ResourceType = Vantor::ResourceType::Dollar;
    int ResourceAmount = 0; // the amount that the wallet must reach
    bool ConverterMode = false;
    int ForToolLevel = 0; // the bat's level, as the player sees it, that the product pays for; 0: none
    bool HasRewardPile = false;
    std::vector<Vector3> PilePositions;
};

struct UpgradeToolConfig {
    std::string WorkbenchId;
    int RequiredLevel = 0; // as the player sees it, from 1
    bool HasRewardPile = false;
    std::vector<Vector3> PilePositions;
};

} // namespace Vantor
