#pragma once

#include "core/Core.h"
#include "core/utility/Reward.h"
#include "platform/math/Math.h"

#include <string>
#include <vector>

namespace Vantor {

class BackpackObject;
class CollectableItem;

struct OpenLootChestConfig {
    std::string BattleAreaId;
    int Level = 0; // the level of the rewards
    std::string ChestId; // empty: no chest
    bool IsTutorial = false; // reveals the inventory button afterwards
};

struct DropAndLootBackpackConfig {
    const CollectableItem* DroppedItem = nullptr;
    const BackpackObject* BackpackItem = nullptr;
    bool DropFromEnemy = false;
    float SuckDistance = 0; // metres
    Vector3 ItemDropTargetPosition;
};

struct DestroyBackpackConfig {};

struct LootCollectableConfig {
    Vector3 SpawnPosition;
    Vantor::Reward Reward;
    float SuckDistance = 0; // metres
};

struct WaitForLootCollectableConfig {
    std::string OneTimeConfigId;
};

struct SprayGraffitiConfig {
    std::vector<std::string> TargetIds; // one is picked at random
};

} // namespace Vantor
