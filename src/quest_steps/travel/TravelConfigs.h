#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"
#include "quests/steps/SegmentDescription.h"

#include <string>

namespace Vantor {

struct GoToPointConfig {
    Vector3 Position;
    SegmentDescriptionConfig DescriptionConfig;
};

struct GoToPointByCarConfig {
    std::string Id; // of the quest car's spawn point
    Vector3 Position, RotationEuler;
    std::string Title;
    bool ExitOnComplete = true;
};

struct CarTutorialConfig {
    std::string Id; // of the quest car's spawn point
};

struct SpawnPlayerCarAtInitialPointConfig {};

struct TeleportPlayerToSpawnPointConfig {
    std::string PointId;
};

} // namespace Vantor
