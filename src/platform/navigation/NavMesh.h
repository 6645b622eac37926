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

// A baked mesh in use, with its obstacles cut out. Searches use polygons built from each tile's cells; heights come from the cells.
class NavMesh {
public:
    explicit NavMesh(std::shared_ptr<const BakedMesh> baked);

    void Cut(const NavObstacle& owner, const NavSolid& shape); // replaces the owner's last cut; takes effect in Renew
    void Mend(const NavObstacle& owner);
    void Renew(size_t mostTiles);

    std::optional<NavPlace> Nearest(Vector3 point, float reach, const dtQueryFilter& filter, bool onlyReached = false);
    std::optional<NavPlace> Near(Vector3 point, float sideways, float upAndDown, const dtQueryFilter& filter, bool onlyReached = false);
    // Moves `to` to the nearest reachable place.
    PathStatus Search(const NavPlace& from, NavPlace& to, const dtQueryFilter& filter, std::vector<dtPolyRef>& way);

    PathStatus FindPath(Vector3 from, Vector3 to, const NavFilter& filter, std::vector<Vector3>& corners, size_t most);
    bool HasPath(Vector3 from, Vector3 to, const NavFilter& filter, float shorterThan);
    std::optional<NavStop> WalkStraight(Vector3 from, Vector3 to, const dtQueryFilter& filter);
    std::optional<NavStop> ClosestBoundary(Vector3 point, const dtQueryFilter& filter);

    float HeightAt(dtPolyRef polygon, Vector3 point) const; // the point's own height if no cell is near

    dtNavMeshQuery& Queries() { return _queries; } // for the agents' path corridors

private:
    struct Free {
        void operator()(dtNavMesh* mesh) const { dtFreeNavMesh(mesh); }
    };

    struct CutOut {
        const NavObstacle* Owner;
        NavSolid Shape;
        Box Bounds; // widened by a walker's radius
    };

    void MarkStale(const Box& around);
    void RenewTile(size_t index);
    bool CutCells(const BakedMesh::Tile& tile, std::vector<uint8_t>& areas) const; // false if no cell is left
    Vector3 CornerOf(const BakedMesh::Tile& tile) const;
    bool SearchStraight(const NavPlace& from, const NavPlace& to, const dtQueryFilter& filter, std::vector<dtPolyRef>& way);
    bool SearchWidely(const NavPlace& from, const NavPlace& to, const dtQueryFilter& filter, std::vector<dtPolyRef>& way, unsigned options,
        int mostSteps = std::numeric_limits<int>::max());
    std::optional<NavPlace> EndOfPath(Vector3 point, const NavFilter& filter);
    float RoomToLeave(const NavObstacle* owner, Vector3 point) const;
    uint32_t AreasBehind(dtPolyRef polygon, int edge, Vector3 point) const;

    std::shared_ptr<const BakedMesh> _baked;
    std::unique_ptr<dtNavMesh, Free> _polygons;
    dtNavMeshQuery _queries;
    Vector3 _least{std::numeric_limits<float>::infinity()}, _most = -_least; // the bounds of all tiles
    std::vector<dtTileRef> _made; // by baked tile; 0 if it is cut out entirely
    std::vector<size_t> _stale; // tiles to rebuild
    std::vector<CutOut> _cuts;
    std::vector<dtPolyRef> _way, _entered; // of the last search: its polygons, and the one entered at each corner
    std::vector<Vector3> _corners; // of the last search

    // Scratch memory of RenewTile, kept from one tile to the next.
    std::vector<uint8_t> _areas, _heights, _links, _regions;
    std::vector<std::vector<std::byte>> _blocks;
};

} // namespace Vantor::Platform
