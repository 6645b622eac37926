/*
 * Bakes triangles and solids into square tiles of cells with the Recast library. The Baker
 * flattens the triangles into corner and area arrays, lays a grid of tiles over their bounds and
 * runs the whole input through one chain for each tile: rasterize, filter, strike out, erode,
 * split into layers. Only triangles create ground; solids take cells away from it.
 */
#include "platform/navigation/Baking.h"

#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/math/Bounds.h"

#include <Recast.h>

#include <algorithm>
#include <cmath>
#include <memory>

namespace Vantor::Platform {

// Solids

Box NavSolid::Bounds(float margin) const {
    Vector3 half;
    // Each half axis is turned on its own and the sizes of its parts are added up. Half sizes of 2
    // and 1, turned 45 degrees about the vertical, reach 1.41 + 0.71 = 2.12 along x.
    for (Vector3 axis : {Vector3(HalfSize.x + margin, 0, 0), Vector3(0, HalfSize.y, 0), Vector3(0, 0, HalfSize.z + margin)}) {
        Vector3 turned = Center.Rotation * axis;
        half += {std::abs(turned.x), std::abs(turned.y), std::abs(turned.z)};
    }
    return {Center.Position, half};
}

// Tests a vertical line from the walker's shins to the head against the solid, widened by the margin.
bool NavSolid::Blocks(Vector3 ground, float height, float margin) const {
    constexpr float shins = 0.1f;
    Quaternion inverse = Inverse(Center.Rotation);
    // In the solid's own frame the line is foot + up * t, with t in metres above the ground, so a
    // turned solid needs no special case.
    Vector3 foot = inverse * (ground - Center.Position), up = inverse * WorldUp;
    float low = shins, high = height;
    auto cut = [&](float at, float slope, float half) {
        if (std::abs(slope) < 1e-6f) {
            // A line parallel to this pair of faces lies wholly between or wholly outside them. -1
            // empties the range, as low starts at 0.1 and only grows.
            if (std::abs(at) > half) high = -1;
            return;
        }
        float a = (-half - at) / slope, b = (half - at) / slope;
        // A box 2 m high that stands on the ground gives 0 and 2, so a walker of 1.8 m keeps 0.1
        // to 1.8 and is blocked. A kerb of 0.08 m leaves high below low and does not block.
        low = std::max(low, std::min(a, b));
        high = std::min(high, std::max(a, b));
    };
    cut(foot.x, up.x, HalfSize.x + margin);
    cut(foot.y, up.y, HalfSize.y);
    cut(foot.z, up.z, HalfSize.z + margin);
    if (low >= high) return false;
    Vector3 middle = foot + up * ((low + high) / 2);
    return !IsRound || Vector2(middle.x / (HalfSize.x + margin), middle.z / (HalfSize.z + margin)).Length() <= 1;
}

std::pair<int, int> CellsUnder(float center, float half, float cell, int count) {
    // Clamped before the conversion, which is undefined for floats beyond the range of int. With
    // 48 cells of 0.25, the interval 0.7 to 1.3 gives 2 and 5; one left of the row gives 0 and -1,
    // one right of it 48 and 47.
    auto at = [&](float place) { return static_cast<int>(std::clamp(std::floor(place / cell), -1.0f, static_cast<float>(count))); };
    return {std::max(at(center - half), 0), std::min(at(center + half), count - 1)};
}

namespace {

// Baking, tile by tile

constexpr uint8_t Forbidden = RC_WALKABLE_AREA; // the highest area id, so it wins over all others; removed in StrikeOut

struct Free {
    void operator()(rcHeightfield* field) const { rcFreeHeightField(field); }

    void operator()(rcCompactHeightfield* field) const { rcFreeCompactHeightfield(field); }

    void operator()(rcHeightfieldLayerSet* layers) const { rcFreeHeightfieldLayerSet(layers); }
};

class Baker {
public:
    explicit Baker(const NavSource& source) : _source(source), _settings(source.Settings) {
        float steepest = std::cos(_settings.Slope * ToRadians);
        for (const NavTriangle& triangle : source.Ground) {
            Vector3 normal = Normalize(Cross(triangle.B - triangle.A, triangle.C - triangle.A));
            _corners.insert(_corners.end(), {triangle.A, triangle.B, triangle.C});
            bool isForbidden = triangle.Area == NotWalkableArea;
            // Ids are shifted by one because RC_NULL_AREA is 0: area 2 becomes 3. Forbidden is
            // decided before the slope, or steep wall faces would become null and lose to walkable
            // ground merged with them.
            _areas.push_back(isForbidden ? Forbidden : std::abs(normal.y) < steepest ? RC_NULL_AREA : triangle.Area + 1);
        }
    }

    BakedMesh Bake() {
        BakedMesh mesh{_settings, {}, {}};
        if (_corners.empty()) return mesh;
        Vector3 least = _corners.front(), most = least;
        for (Vector3 corner : _corners) {
            least = Least(least, corner);
            most = Most(most, corner);
        }
        // The origin is offset by half a cell, so that round heights lie in the middle of a cell, safe from rounding.
        auto before = [](float value, float step) { return std::floor(value / step) * step; };
        // With tiles of 12 m, ground that begins at x = -5 puts the origin at -12. A lowest height
        // of 0 puts it at -0.075, so 0 lies 1.5 cells up.
        mesh.Origin = {before(least.x, _settings.Tile), before(least.y, _settings.CellHeight) - _settings.CellHeight * 1.5f,
            before(least.z, _settings.Tile)};
        _top = most.y + _settings.Height;
        for (int z = 0; mesh.Origin.z + static_cast<float>(z) * _settings.Tile < most.z; ++z) {
            for (int x = 0; mesh.Origin.x + static_cast<float>(x) * _settings.Tile < most.x; ++x) BakeTile(mesh, x, z);
        }
        return mesh;
    }

private:
    void BakeTile(BakedMesh& mesh, int x, int z) {
        auto count = [](float length, float cell) { return static_cast<int>(std::lround(length / cell)); };
        // The border shows the erosion the ground next door, or it would eat into every tile's
        // edge as if a wall stood there. Recast drops the border when it builds the layers. A
        // radius of 0.3 with cells of 0.25 rounds to 1, so the border is 4 and the field 48 + 8 =
        // 56 cells across.
        int radius = count(_settings.Radius, _settings.Cell), border = radius + 3, across = mesh.CellsAcross() + 2 * border;
        int height = count(_settings.Height, _settings.CellHeight), climb = count(_settings.Climb, _settings.CellHeight);
        float margin = static_cast<float>(border) * _settings.Cell;
        Vector3 least =
            mesh.Origin + Vector3(static_cast<float>(x), 0, static_cast<float>(z)) * _settings.Tile - Vector3(margin, 0, margin);
        float width = static_cast<float>(across) * _settings.Cell;
        Vector3 most(least.x + width, _top, least.z + width);

        std::unique_ptr<rcHeightfield, Free> field(rcAllocHeightfield());
        std::unique_ptr<rcCompactHeightfield, Free> open(rcAllocCompactHeightfield());
        std::unique_ptr<rcHeightfieldLayerSet, Free> layers(rcAllocHeightfieldLayerSet());
        bool isDone = rcCreateHeightfield(&_context, *field, across, across, &least.x, &most.x, _settings.Cell, _settings.CellHeight) &&
                      rcRasterizeTriangles(&_context, &_corners.front().x, _areas.data(), static_cast<int>(_areas.size()), *field, climb);
        if (!isDone) Fail(least);
        // Forbidden must still differ from null here, because this filter makes null spans
        // walkable when they lie within a climb of a walkable one below. The height filter comes
        // second, so that spans raised this way still need headroom.
        rcFilterLowHangingWalkableObstacles(&_context, climb, *field);
        rcFilterWalkableLowHeightSpans(&_context, height, *field);
        if (!rcBuildCompactHeightfield(&_context, height, climb, *field, *open)) Fail(least);
        // Comes before the erosion, so that the walker's radius is also kept from walls and
        // solids.
        StrikeOut(*open);
        isDone = rcErodeWalkableArea(&_context, radius, *open) && rcBuildHeightfieldLayers(&_context, *open, border, height, *layers);
        if (!isDone) Fail(least);

        for (int i = 0; i < layers->nlayers; ++i) {
            const rcHeightfieldLayer& layer = layers->layers[i];
            size_t cells = static_cast<size_t>(layer.width) * static_cast<size_t>(layer.height);
            // Layer keeps Recast's index, so skipped layers leave gaps in the numbers.
            if (std::all_of(layer.areas, layer.areas + cells, [](uint8_t area) { return area == RC_NULL_AREA; })) continue;
            BakedMesh::Tile& tile = mesh.Tiles.emplace_back();
            tile.X = x;
            tile.Z = z;
            tile.Layer = i;
            // A span's height is its upper edge, half a cell above round ground: with the origin
            // at -0.075, ground at 0 gets height 2, and -0.075 + 2 * 0.05 - 0.025 = 0.
            tile.Low = layer.bmin[1] - _settings.CellHeight / 2;
            tile.Heights.assign(layer.heights, layer.heights + cells);
            tile.Areas.assign(layer.areas, layer.areas + cells);
            tile.Links.assign(layer.cons, layer.cons + cells);
        }
    }

    [[noreturn]] static void Fail(Vector3 place) {
        throw InvalidData(Format("The ground around {0:0}, {1:0} has too many levels or is too large to bake", place.x, place.z));
    }

    // Removes the forbidden cells and those inside solids, which would otherwise be walkable rooms inside houses.
    void StrikeOut(rcCompactHeightfield& open) const {
        for (int i = 0; i < open.spanCount; ++i) {
            if (open.areas[i] == Forbidden) open.areas[i] = RC_NULL_AREA;
        }
        for (const NavSolid& solid : _source.Solids) {
            Box bounds = solid.Bounds(0);
            auto [fromX, toX] = CellsUnder(bounds.Center.x - open.bmin[0], bounds.HalfSize.x, open.cs, open.width);
            auto [fromZ, toZ] = CellsUnder(bounds.Center.z - open.bmin[2], bounds.HalfSize.z, open.cs, open.height);
            for (int z = fromZ; z <= toZ; ++z) {
                for (int x = fromX; x <= toX; ++x) StrikeOut(open, x, z, solid);
            }
        }
    }

    void StrikeOut(rcCompactHeightfield& open, int x, int z, const NavSolid& solid) const {
        const rcCompactCell& cell = open.cells[x + z * open.width];
        for (unsigned i = cell.index; i < cell.index + cell.count; ++i) {
            Vector3 ground(open.bmin[0] + (static_cast<float>(x) + 0.5f) * open.cs,
                open.bmin[1] + (static_cast<float>(open.spans[i].y) - 0.5f) * open.ch,
                open.bmin[2] + (static_cast<float>(z) + 0.5f) * open.cs);
            if (open.areas[i] != RC_NULL_AREA && solid.Blocks(ground, _settings.Height, 0)) open.areas[i] = RC_NULL_AREA;
        }
    }

    const NavSource& _source;
    const NavSettings& _settings;
    std::vector<Vector3> _corners;
    std::vector<uint8_t> _areas; // one for each triangle
    float _top = 0;
    rcContext _context{false};
};

} // namespace

// Rounded, since a quotient just under a whole number would lose a cell. Tile must be a whole
// multiple of Cell, or neighbouring tiles would not meet.
int BakedMesh::CellsAcross() const { return static_cast<int>(std::lround(Settings.Tile / Settings.Cell)); }

BakedMesh BakeMesh(const NavSource& source) { return Baker(source).Bake(); }

} // namespace Vantor::Platform
