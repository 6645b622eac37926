#pragma once

#include "core/Core.h"
#include "platform/content/Content.h"

namespace Vantor {

// What must hold in the parts of every level, told with file and line:
// - they are numbered without gaps, each has its SceneRootsProvider, and the main one the level's beginning, sun, water and clock;
// - no two things of a kind share an id;
// - every district has its config, every point of it a pack, and what stands there belongs to a part that is on there;
// - nothing solid stands in another solid thing or on a street, and no two grounds lie in one plane.
void CheckLevels(std::span<const BuiltScene> scenes, Problems& problems);

} // namespace Vantor
