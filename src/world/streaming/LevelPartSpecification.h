#pragma once

#include "platform/scene/Scenes.h"
#include "world/streaming/SceneRootsActivator.h"

namespace Vantor {

// An open part of a level. Its objects are on once the activator has completed.
struct LevelPartSpecification {
    int PartIndex = 0;
    Vantor::Platform::Scene Scene;
    SceneRootsActivator Activator;
};

} // namespace Vantor
