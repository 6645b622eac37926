#pragma once

#include "platform/math/Math.h"

#include <cstdint>
#include <span>
#include <utility>
#include <vector>

namespace Vantor::Platform {

class Collider;
class NavArea;

struct NavSettings {
    float Cell = 0.25f, CellHeight = 0.05f; // m: the resolution of the bake
    float Tile = 12; // m: the side of the square that is rebuilt when an obstacle changes
    float Radius = 0.3f, Height = 1.8f, Climb = 0.35f; // m, of the walker
    float Slope = 50; // degrees; steeper ground is not walkable
};

struct NavTriangle {
    Vector3 A, B, C;
    uint8_t Area = 0;
};

// A box, or an upright cylinder inside it, that blocks walking.
struct NavSolid {
    Pose Center;
    Vector3 HalfSize;
    bool IsRound = false;

    Box Bounds(float margin) const; // widened by the margin
    bool Blocks(Vector3 ground, float height, float margin) const; // whether it blocks a walker of that height and radius
};

struct NavSource {
    std::vector<NavTriangle> Ground;
    std::vector<NavSolid> Solids;
    NavSettings Settings;
};

inline constexpr uint8_t NotWalkableArea = 1;

// The first and last cell of a row that an interval covers. If it misses the row, the last is less than the first.
std::pair<int, int> CellsUnder(float center, float half, float cell, int count);

// The baked ground of a level, without obstacles: square tiles of cells, each cell with a height and an area. Where surfaces lie above each
// other, a tile has several layers.
struct BakedMesh {
    struct Tile {
        int32_t X = 0, Z = 0, Layer = 0;
        float Low = 0; // the world height that a cell height of 0 stands for
        std::vector<uint8_t> Heights, Areas, Links; // one entry a cell, row by row; areas count from 1

        bool operator==(const Tile&) const = default;
    };

    NavSettings Settings;
    Vector3 Origin; // the corner of tile 0, 0
    std::vector<Tile> Tiles;

    int CellsAcross() const; // of one tile
};

// The same source gives the same mesh, to the last bit.
BakedMesh BakeMesh(const NavSource& source);

// Collects the bake's input from colliders. Triangle meshes and upper faces on the ground layers are walkable, with the area of the nearest
// NavArea at or above them. Solids on either set of layers block. Colliders that can move or have a NavObstacle are skipped.
NavSource GatherGround(std::span<Collider* const> colliders, std::span<NavArea* const> areas, uint32_t groundLayers, uint32_t wallLayers);

} // namespace Vantor::Platform
