#pragma once

#include "platform/scene/Scenes.h"

namespace Vantor {

// A loaded and activated part of the running level.
struct LevelPartSpecification {
    int PartIndex = 0;
    Vantor::Platform::Scene Scene;
};

} // namespace Vantor
