#pragma once

#include "platform/navigation/Baking.h"
#include "platform/navigation/Navigation.h"

#include <DetourNavMesh.h>
#include <DetourNavMeshQuery.h>

#include <cstddef>
#include <limits>
#include <memory>
#include <optional>
#include <vector>

namespace Vantor::Platform {

struct NavPlace {
    dtPolyRef Polygon = 0;
    Vector3 Point;
};

dtQueryFilter FilterOf(uint32_t areas);

// A baked mesh in play, with its obstacles cut out. The polygons for the searches are made of each tile's cells; heights are read there.
class NavMesh {
public:
    explicit NavMesh(std::shared_ptr<const BakedMesh> baked);

    void Cut(const NavObstacle& owner, const NavSolid& shape); // in place of its last one; shows after Renew
    void Mend(const NavObstacle& owner);
    void Renew(size_t mostTiles);

    std::optional<NavPlace> Nearest(Vector3 point, float reach, const dtQueryFilter& filter, bool onlyReached = false);
    std::optional<NavPlace> Near(Vector3 point, float sideways, float upAndDown, const dtQueryFilter& filter, bool onlyReached = false);
    PathStatus Search(
        const NavPlace& from, NavPlace& to, const dtQueryFilter& filter, std::vector<dtPolyRef>& way); // to: as near as it gets

    PathStatus FindPath(Vector3 from, Vector3 to, const NavFilter& filter, std::vector<Vector3>& corners, size_t most);
    std::optional<NavStop> WalkStraight(Vector3 from, Vector3 to, const dtQueryFilter& filter);
    std::optional<NavStop> ClosestBoundary(Vector3 point, const dtQueryFilter& filter);

    float HeightAt(dtPolyRef polygon, Vector3 point) const; // of the ground; the point's own where no cell is near

    dtNavMeshQuery& Queries() { return _queries; } // for the ways of agents

private:
    struct Free {
        void operator()(dtNavMesh* mesh) const { dtFreeNavMesh(mesh); }
    };

    struct CutOut {
        const NavObstacle* Owner;
        NavSolid Shape;
        Box Bounds; // with room for a walker
    };

    void MarkStale(const Box& around);
    void RenewTile(size_t index);
    bool CutCells(const BakedMesh::Tile& tile, std::vector<uint8_t>& areas) const; // false: nothing is left
    Vector3 CornerOf(const BakedMesh::Tile& tile) const;
    bool SearchStraight(const NavPlace& from, const NavPlace& to, const dtQueryFilter& filter, std::vector<dtPolyRef>& way);
    bool SearchWidely(const NavPlace& from, const NavPlace& to, const dtQueryFilter& filter, std::vector<dtPolyRef>& way);
    float RoomToLeave(const NavObstacle* owner, Vector3 point) const;
    uint32_t AreasBehind(dtPolyRef polygon, int edge, Vector3 point) const;

    std::shared_ptr<const BakedMesh> _baked;
    std::unique_ptr<dtNavMesh, Free> _polygons;
    dtNavMeshQuery _queries;
    Vector3 _least{std::numeric_limits<float>::infinity()}, _most = -_least; // corners around all tiles
    std::vector<dtTileRef> _made; // by baked tile; 0: all of it is cut out
    std::vector<size_t> _stale; // tiles to make anew
    std::vector<CutOut> _cuts;
    std::vector<dtPolyRef> _way, _entered; // of the last search: its polygons, and the one behind each corner

    // Scratch memory of RenewTile, kept from one tile to the next.
    std::vector<uint8_t> _areas, _heights, _links, _regions;
    std::vector<std::vector<std::byte>> _blocks;
};

} // namespace Vantor::Platform
