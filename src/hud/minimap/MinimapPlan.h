#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"

namespace Vantor {

// Reads the level's streets, greens, water, houses and walls off its scenes, and lays them out as one flat mesh that only the minimap's
// camera sees. The map then costs one draw call, and shows sleeping parts too.
Object& CreateMinimapPlan();

} // namespace Vantor
