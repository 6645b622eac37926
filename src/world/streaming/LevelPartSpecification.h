#pragma once

#include "platform/scene/Scenes.h"

namespace Vantor {

// A part of the running level whose scene is there and switched on.
struct LevelPartSpecification {
    int PartIndex = 0;
    Vantor::Platform::Scene Scene;
};

} // namespace Vantor
