#pragma once

#include "core/Core.h"
#include "platform/data/Content.h"
#include "platform/math/Math.h"

#include <optional>
#include <span>
#include <string>
#include <vector>

namespace Vantor {

// Known of a level without opening its parts: baked from their scenes at every build, never typed. A later feature whose things must be
// known while their part sleeps adds its list here.
struct LevelPreprocessConfig {
    struct PartBinding {
        int PartIndex = 0;
        Rect XzRect; // on the ground plane
    };

    struct DistrictSpecification {
        std::string Id;
        std::vector<Rect> XzRects;
    };

    struct PlayerRespawnPointSpecification {
        std::string Id;
        bool IsDefault = false;
        Vector3 Position;
        Vector3 RotationEulerAngles;
    };

    std::string Id; // "City_01": what the names of its part scenes begin with
    int LevelIndex = 0;
    std::vector<PartBinding> PartBindings; // ascending
    std::vector<DistrictSpecification> DistrictSpecifications;
    std::vector<PlayerRespawnPointSpecification> PlayerRespawnPointSpecifications;
};

// What is wanted while the player stands inside a box on the ground plane. Packs may overlap.
struct LevelsPack {
    Vector3 PositionMin, PositionMax;
    std::vector<int> LevelIndexes; // of parts

    bool Contains(Vector2 xz) const { return PositionMin.x < xz.x && xz.x < PositionMax.x && PositionMin.z < xz.y && xz.y < PositionMax.z; }
};

// The world as streaming sees it.
struct WorldPreprocessConfig {
    std::vector<Vantor::LevelsPack> LevelsPacks;
    std::vector<int> ConstantLevelIndexes; // parts that are always on

    const LevelPreprocessConfig& GetLevelPreprocessConfig(int levelIndex) const;
    std::optional<Rect> TryGetLevelPartXzRect(int levelIndex, int partIndex) const;
};

void Check(const WorldPreprocessConfig& config, Problems& problems);

} // namespace Vantor
