#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"
#include "platform/view/Shapes.h"

#include <string>
#include <vector>

namespace Vantor {

struct LevelPlanPiece {
    std::string Kind; // "road", "house", or the name of the ground's material
    MeshPiece Footprint; // a flat quad in the minimap's color
};

// Reads the level's streets, greens, water, houses and walls from its scenes, inactive parts included. Later pieces cover earlier ones.
std::vector<LevelPlanPiece> ReadLevelPlan();

// Lays the plan out as one flat mesh that only the minimap's camera sees. The minimap then costs one draw call.
Object& CreateMinimapPlan();

} // namespace Vantor
