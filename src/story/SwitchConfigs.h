#pragma once

#include "core/Core.h"

#include <optional>
#include <string>
#include <vector>

namespace Vantor {

enum class FeatureType { Inventory, Salvage, Upgrade };

struct UnlockFeatureConfig {
    FeatureType Feature = FeatureType::Inventory;
};

struct UnlockLocalQuestConfig {};

struct IncreaseRankConfig {
    int Respect = 0; // the rank to reach
};

struct SetQuestSceneObjectActivityConfig {
    std::string ActivateObjectId;
    bool Active = false;
    float Delay = 0; // seconds
    std::string CameraAnchorId; // empty: the camera stays with the player
};

struct ActivateHomeFxConfig {
    std::string HomeId;
    bool IsActive = false;
    float Delay = 0; // seconds
};

struct TrafficPoints { // that several steps switch
    std::string Id;
    std::vector<std::string> Ids;
};

struct ActivateTrafficSpawnPointConfig {
    std::vector<std::string> SpawnPointIds;
    std::optional<const TrafficPoints*> Points; // these instead
    bool IsActive = false;

    const std::vector<std::string>& PointIds() const { return Points ? (*Points)->Ids : SpawnPointIds; }
};

} // namespace Vantor
