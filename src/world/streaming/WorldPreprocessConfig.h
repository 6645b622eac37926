#pragma once

#include "core/Core.h"
#include "platform/content/Content.h"
#include "platform/math/Math.h"

#include <vector>

namespace Vantor {

// The parts that should be active while the player is inside a box on the ground plane. Packs may overlap.
struct LevelsPack {
    Vector3 PositionMin, PositionMax;
    std::vector<int> LevelIndexes; // part indexes

    bool Contains(Vector2 xz) const { return PositionMin.x < xz.x && xz.x < PositionMax.x && PositionMin.z < xz.y && xz.y < PositionMax.z; }
};

// The streaming layout of the world.
struct WorldPreprocessConfig {
    std::vector<Vantor::LevelsPack> LevelsPacks;
    std::vector<int> ConstantLevelIndexes; // parts that are always on

    bool Contains(Vector3 place) const { // in any pack
        return std::ranges::any_of(LevelsPacks, [xz = Vector2(place.x, place.z)](const LevelsPack& pack) { return pack.Contains(xz); });
    }
};

void Check(const WorldPreprocessConfig& config, Problems& problems);

} // namespace Vantor
