#pragma once

#include "platform/math/Math.h"

#include <cstdint>
#include <filesystem>
#include <span>
#include <utility>
#include <vector>

namespace Vantor::Platform {

class Collider;
class NavArea;

struct NavSettings {
    float Cell = 0.25f, CellHeight = 0.05f; // m: how finely the ground is looked at
    float Tile = 12; // m: what is made anew when an obstacle comes or goes
    float Radius = 0.3f, Height = 1.8f, Climb = 0.35f; // of whoever walks there
    float Slope = 50; // degrees; steeper ground does not carry
};

struct NavTriangle {
    Vector3 A, B, C;
    uint8_t Area = 0;
};

// A box, or a cylinder upright in it, that nobody can walk through.
struct NavSolid {
    Pose Center;
    Vector3 HalfSize;
    bool IsRound = false;

    Box Bounds(float margin) const; // grown sideways
    bool Blocks(Vector3 ground, float height, float margin) const; // somebody who stands there, so tall and with so much room around him
};

struct NavSource {
    std::vector<NavTriangle> Ground;
    std::vector<NavSolid> Solids;
    NavSettings Settings;
};

inline constexpr uint8_t NotWalkableArea = 1;

// The first and the last cell of a row that lie under a stretch around a center. Beside the row: the last comes before the first.
std::pair<int, int> CellsUnder(float center, float half, float cell, int count);

// The ground of a level without its obstacles, as it is kept in a file: cells with a height and an area, in square tiles. Where one
// ground lies above another, a tile has several layers.
struct BakedMesh {
    struct Tile {
        int32_t X = 0, Z = 0, Layer = 0;
        float Low = 0; // the height of 0
        std::vector<uint8_t> Heights, Areas, Links; // a cell each, row after row; areas count from 1
    };

    NavSettings Settings;
    uint64_t SourceHash = 0; // of what it was made of
    Vector3 Origin; // the corner of tile 0, 0
    std::vector<Tile> Tiles;

    int CellsAcross() const; // a tile
    void Save(const std::filesystem::path& file) const;
    static BakedMesh Load(const std::filesystem::path& file);
};

// The same source gives the same mesh, to the last bit.
BakedMesh BakeMesh(const NavSource& source);

BakedMesh LoadOrBake(const std::filesystem::path& file, const NavSource& source); // what lies in the file, if it was made of the same

// What colliders make of the ground. Sheets and upper sides on the ground's layers are walked on, as the area that a NavArea there or above
// names; nobody walks inside solids of either. What can move is passed over, and what an obstacle stands for.
NavSource GatherGround(std::span<Collider* const> colliders, std::span<NavArea* const> areas, uint32_t groundLayers, uint32_t wallLayers);

} // namespace Vantor::Platform
