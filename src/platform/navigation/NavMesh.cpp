/*
 * Keeps a polygon mesh for path searches in step with baked cells and the obstacles cut out of
 * them. Cut and Mend only record shapes and queue the tiles they touch; Renew rebuilds queued
 * tiles, so a change reaches the searches no sooner. Points enter through Near, which turns them
 * into a polygon and a point at the height of the cells, and go on to a path search or a ray. The
 * searches share _queries, and some steps read which polygons the last search reached, so no other
 * search may come between.
 */
#include "platform/navigation/NavMesh.h"

#include "platform/base/Log.h"
#include "platform/math/Bounds.h"
#include "platform/navigation/NavLinks.h"

#include <DetourCommon.h>
#include <DetourNavMeshBuilder.h>
#include <DetourTileCacheBuilder.h>

#include <algorithm>
#include <array>
#include <bit>
#include <cfloat>
#include <cmath>
#include <cstring>
#include <limits>
#include <numeric>

namespace Vantor::Platform {

namespace {

constexpr int MostPolygonsOfWay = 4096, SearchNodes = 16384;
constexpr float PolygonsOff = 1.5f; // m that polygons may lie above or below the true ground on hills
constexpr float StandsOn = 1; // m above the ground within which a point counts as standing on it

void Check(bool isDone, const char* what) {
    if (!isDone) throw InvalidData(std::string("The navigation mesh is too large or broken: ") + what);
}

// The polygon nearest to a point, among those that a search box touches.
class NearestPolygon : public dtPolyQuery {
public:
    NearestPolygon(const NavMesh& mesh, const dtNavMeshQuery& queries, Vector3 point, float sideways, float upAndDown)
        : _mesh(mesh), _queries(queries), _point(point), _sideways(sideways), _upAndDown(upAndDown) {}

    // The library may hand over the polygons in several batches, so the best place so far is kept
    // between calls. The limits are tested only after the polygon's height has been replaced by
    // that of the cells.
    void process(const dtMeshTile*, dtPoly**, dtPolyRef* polygons, int count) override {
        for (int i = 0; i < count; ++i) {
            if (OnlyReached && !_queries.isInClosedList(polygons[i])) continue;
            Vector3 closest = _point;
            bool isOver = false;
            if (dtStatusFailed(_queries.closestPointOnPoly(polygons[i], &_point.x, &closest.x, &isOver))) continue;
            // A place beside the point counts with its full distance, which is never less than the
            // flat part. If that part alone exceeds the best, it can't win.
            if (Found && !isOver && Flat(closest - _point).Length() > _counted) continue; // saves the height's look-up
            closest.y = _mesh.HeightAt(polygons[i], closest);
            if (Flat(closest - _point).Length() > _sideways || std::abs(closest.y - _point.y) > _upAndDown) continue;
            // On a slope the ground beside a point may be nearer than the ground directly below it, which is preferred.
            float distance = Distance(closest, _point), counted = isOver ? std::max(distance - StandsOn, 0.0f) : distance;
            // Ground 0.8 m below the point counts as 0 and beats ground 0.3 m beside it. Two
            // floors within that metre both count as 0, and then the one truly nearer wins.
            if (Found && (counted > _counted || (counted == _counted && distance >= Away))) continue;
            Found = NavPlace{polygons[i], closest};
            Away = distance;
            _counted = counted;
        }
    }

    bool OnlyReached = false; // only polygons that the last search reached
    std::optional<NavPlace> Found;
    float Away = 0;

private:
    const NavMesh& _mesh;
    const dtNavMeshQuery& _queries;
    Vector3 _point;
    float _sideways, _upAndDown, _counted = 0;
};

// Serves the library's requests while it builds one tile. The requests come in much the same order for every tile, so each reuses the block
// of its turn.
class TileScratch : public dtTileCacheAlloc {
public:
    explicit TileScratch(std::vector<std::vector<std::byte>>& blocks) : _blocks(blocks) {}

    // A block grows only in its own turn, before its address is handed out, and a longer list
    // moves the vectors but not their storage, so earlier addresses stay valid. A request for 1500
    // bytes makes a new block 2048 long.
    void* alloc(size_t size) override {
        constexpr size_t smallest = 1024;
        if (_used == _blocks.size()) _blocks.emplace_back(smallest);
        std::vector<std::byte>& block = _blocks[_used++];
        if (block.size() < size) block.resize(std::bit_ceil(size));
        return block.data();
    }

    // Blocks come back all together, when the next TileScratch starts again at the first.
    void free(void*) override {}

private:
    std::vector<std::vector<std::byte>>& _blocks;
    size_t _used = 0;
};

} // namespace

// Bit n lets area n through, matching the flags set in RenewTile: 5 admits areas 0 and 2. Flags
// have 16 bits, so this works for areas 0 to 15.
dtQueryFilter FilterOf(uint32_t areas) {
    dtQueryFilter filter;
    filter.setIncludeFlags(static_cast<unsigned short>(areas));
    return filter;
}

NavMesh::NavMesh(std::shared_ptr<const BakedMesh> baked) : _baked(std::move(baked)), _polygons(dtAllocNavMesh()) {
    size_t count = std::max(_baked->Tiles.size(), size_t{1});
    int tileBits = 0;
    while ((size_t{1} << tileBits) < count) ++tileBits;
    dtNavMeshParams settings{};
    std::memcpy(settings.orig, &_baked->Origin.x, sizeof(settings.orig));
    settings.tileWidth = settings.tileHeight = _baked->Settings.Tile;
    settings.maxTiles = 1 << tileBits;
    // 100 tiles take 7 bits, which leaves 15, or 32768 polygons for each tile. The library wants
    // at least 10 bits of a 32-bit reference for its salt, hence 22 for the two together.
    settings.maxPolys = 1 << (22 - tileBits); // uses the remaining bits of a polygon reference
    Check(dtStatusSucceed(_polygons->init(&settings)), "its size");
    Check(dtStatusSucceed(_queries.init(_polygons.get(), SearchNodes)), "its searches");
    _made.resize(_baked->Tiles.size());
    _stale.resize(_baked->Tiles.size());
    // All tiles start out stale, so there are no polygons to search until Renew has run.
    std::iota(_stale.begin(), _stale.end(), 0);
    float size = _baked->Settings.Tile;
    for (const BakedMesh::Tile& tile : _baked->Tiles) {
        Vector3 corner = CornerOf(tile);
        // Cell heights are bytes, so ground lies at most 255 steps above a tile's Low.
        _least = Least(_least, corner - Vector3(0, PolygonsOff, 0));
        _most = Most(_most, corner + Vector3(size, 255 * _baked->Settings.CellHeight + PolygonsOff, size));
    }
}

// Obstacles

void NavMesh::Cut(const NavObstacle& owner, const NavSolid& shape) {
    // An owner has one cut at most. Mending the old one also queues the tiles that it alone
    // touched, so their ground returns. The owner's address serves just as a key; an owner that
    // goes away without Mend leaves its hole behind.
    Mend(owner);
    _cuts.push_back({&owner, shape, shape.Bounds(_baked->Settings.Radius)});
    MarkStale(_cuts.back().Bounds);
}

void NavMesh::Mend(const NavObstacle& owner) {
    auto found = std::ranges::find(_cuts, &owner, &CutOut::Owner);
    if (found == _cuts.end()) return;
    MarkStale(found->Bounds);
    _cuts.erase(found);
}

void NavMesh::MarkStale(const Box& around) {
    for (size_t i = 0; i < _baked->Tiles.size(); ++i) {
        Vector3 apart = CornerOf(_baked->Tiles[i]) + Vector3(_baked->Settings.Tile / 2) - around.Center;
        float reach = _baked->Settings.Tile / 2;
        // Height is left out, so all layers at a place are rebuilt. With 16 m tiles, a cut that
        // reaches 1 m from its center marks tiles whose centers are up to 9 m away along both
        // axes.
        if (std::abs(apart.x) > reach + around.HalfSize.x || std::abs(apart.z) > reach + around.HalfSize.z) continue;
        // A tile that already waits keeps its turn, so an obstacle that moves all the time can't
        // push it back.
        if (std::ranges::find(_stale, i) == _stale.end()) _stale.push_back(i);
    }
}

void NavMesh::Renew(size_t mostTiles) {
    size_t count = std::min(mostTiles, _stale.size());
    for (size_t i = 0; i < count; ++i) RenewTile(_stale[i]);
    // This comes after the loop, so if RenewTile throws, the whole batch stays stale.
    _stale.erase(_stale.begin(), _stale.begin() + static_cast<ptrdiff_t>(count));
}

Vector3 NavMesh::CornerOf(const BakedMesh::Tile& tile) const {
    float size = _baked->Settings.Tile;
    return {_baked->Origin.x + static_cast<float>(tile.X) * size, tile.Low, _baked->Origin.z + static_cast<float>(tile.Z) * size};
}

// Changes the caller's copy; the baked areas stay whole, which is what lets a later rebuild
// restore mended ground. A cell is tested at its middle and at the height of its ground: with
// cells of 0.25 m, cell 3 is tested 0.875 m from the corner.
bool NavMesh::CutCells(const BakedMesh::Tile& tile, std::vector<uint8_t>& areas) const {
    const NavSettings& settings = _baked->Settings;
    Vector3 corner = CornerOf(tile);
    int across = _baked->CellsAcross();
    for (const CutOut& cut : _cuts) {
        Vector3 center = cut.Bounds.Center - corner, half = cut.Bounds.HalfSize;
        auto [fromX, toX] = CellsUnder(center.x, half.x, settings.Cell, across);
        auto [fromZ, toZ] = CellsUnder(center.z, half.z, settings.Cell, across);
        for (int z = fromZ; z <= toZ; ++z) {
            for (int x = fromX; x <= toX; ++x) {
                auto i = static_cast<size_t>(x + z * across);
                Vector3 ground =
                    corner + Vector3((static_cast<float>(x) + 0.5f) * settings.Cell,
                                 static_cast<float>(tile.Heights[i]) * settings.CellHeight, (static_cast<float>(z) + 0.5f) * settings.Cell);
                if (areas[i] && cut.Shape.Blocks(ground, settings.Height, settings.Radius)) areas[i] = DT_TILECACHE_NULL_AREA;
            }
        }
    }
    return std::ranges::any_of(areas, [](uint8_t area) { return area != DT_TILECACHE_NULL_AREA; });
}

// From cells to polygons: regions, their outlines, and convex pieces of those.
void NavMesh::RenewTile(size_t index) {
    // The old tile must go first, because the library refuses a second one at the same place and
    // layer. References to its polygons become invalid.
    if (_made[index]) _polygons->removeTile(_made[index], nullptr, nullptr);
    // Stays 0 if this method returns early or throws, so the next call doesn't try to remove a
    // tile that is gone.
    _made[index] = 0;
    const BakedMesh::Tile& tile = _baked->Tiles[index];
    const NavSettings& settings = _baked->Settings;
    _areas = tile.Areas;
    if (!CutCells(tile, _areas)) return;
    _heights = tile.Heights;
    _links = tile.Links;
    _regions.assign(_areas.size(), 0);

    // Must be declared before the parts, whose destructor uses it, also when a Check throws.
    TileScratch memory(_blocks);

    struct Parts {
        dtTileCacheAlloc& Memory;
        dtTileCacheContourSet* Outlines = dtAllocTileCacheContourSet(&Memory);
        dtTileCachePolyMesh* Mesh = dtAllocTileCachePolyMesh(&Memory);

        ~Parts() {
            dtFreeTileCacheContourSet(&Memory, Outlines);
            dtFreeTileCachePolyMesh(&Memory, Mesh);
        }
    } parts{memory};

    dtTileCacheLayerHeader header{};
    // The library keeps these in a byte, so a tile may have at most 255 cells across.
    header.width = header.height = static_cast<unsigned char>(_baked->CellsAcross());
    dtTileCacheLayer cells{&header, 0, _heights.data(), _areas.data(), _links.data(), _regions.data()};
    // Rounded to the nearest step: a climb of 0.4 m with steps of 0.15 m gives 3, not 2.
    int climb = static_cast<int>(std::lround(settings.Climb / settings.CellHeight));
    constexpr float mostOff = 0.8f; // cells: straightens diagonal edges, but keeps even a post's outline
    Check(dtStatusSucceed(dtBuildTileCacheRegions(&memory, cells, climb)), "regions");
    Check(dtStatusSucceed(dtBuildTileCacheContours(&memory, cells, climb, mostOff, *parts.Outlines)), "outlines");
    Check(dtStatusSucceed(dtBuildTileCachePolyMesh(&memory, *parts.Outlines, *parts.Mesh)), "polygons");
    const dtTileCachePolyMesh& mesh = *parts.Mesh;
    // The cells left may be too few for a polygon. The library makes no tile without polygons, so
    // going on would end in an exception.
    if (!mesh.npolys) return;
    for (int i = 0; i < mesh.npolys; ++i) {
        // Cells hold the area plus one, because 0 means no ground: a 3 becomes area 2, and its
        // flag 4.
        --mesh.areas[i]; // back to the game's numbers
        mesh.flags[i] = static_cast<unsigned short>(1u << mesh.areas[i]);
    }

    dtNavMeshCreateParams make{};
    make.verts = mesh.verts;
    make.vertCount = mesh.nverts;
    make.polys = mesh.polys;
    make.polyFlags = mesh.flags;
    make.polyAreas = mesh.areas;
    make.polyCount = mesh.npolys;
    make.nvp = DT_VERTS_PER_POLYGON;
    // HeightAt finds a polygon's baked tile by this number.
    make.userId = static_cast<unsigned>(index);
    make.tileX = tile.X;
    make.tileY = tile.Z;
    make.tileLayer = tile.Layer;
    Vector3 least = CornerOf(tile), most = least + Vector3(settings.Tile, 255 * settings.CellHeight, settings.Tile);
    std::memcpy(make.bmin, &least.x, sizeof(make.bmin));
    std::memcpy(make.bmax, &most.x, sizeof(make.bmax));
    make.walkableHeight = settings.Height;
    make.walkableRadius = 1; // searches look for short cuts within 50 times this radius
    // For a height of 2 m this is 0.9 m. NavLinks joins borders up to twice that apart, 1.8 m,
    // which stays below the walker's height.
    make.walkableClimb = settings.Height / 2 - 0.1f; // generous, because polygon heights are inexact
    make.cs = settings.Cell;
    make.ch = settings.CellHeight;
    unsigned char* data = nullptr;
    int size = 0;
    Check(dtCreateNavMeshData(&make, &data, &size), "a tile");
    // Has to happen before addTile, which sets the tile's pointers into the data. After that the
    // mesh owns the data and frees it with the tile; if adding fails, it is still ours to free.
    data = MakeRoomForLinks(data, size);
    if (dtStatusFailed(_polygons->addTile(data, size, DT_TILE_FREE_DATA, 0, &_made[index]))) {
        dtFree(data);
        Check(false, "its tiles");
    }
    // Counts the links that addTile has just made, so it can't come earlier.
    LinkAllNeighbours(*_polygons, _made[index]);
}

// Interpolates between the four nearest cells, skipping those that are not ground.
float NavMesh::HeightAt(dtPolyRef polygon, Vector3 point) const {
    const dtMeshTile* made = nullptr;
    const dtPoly* ignored = nullptr;
    if (dtStatusFailed(_polygons->getTileAndPolyByRef(polygon, &made, &ignored))) return point.y;
    const BakedMesh::Tile& tile = _baked->Tiles[made->header->userId];
    Vector3 corner = CornerOf(tile);
    int across = _baked->CellsAcross();
    // In cells, from the middle of the first one: a point 1 m from the corner with cells of 0.25 m
    // gives 3.5, so cells 3 and 4 weigh about half each.
    float x = (point.x - corner.x) / _baked->Settings.Cell - 0.5f, z = (point.z - corner.z) / _baked->Settings.Cell - 0.5f;
    float sum = 0, weights = 0;
    for (int i = 0; i < 4; ++i) {
        float cellX = std::floor(x) + static_cast<float>(i & 1), cellZ = std::floor(z) + static_cast<float>(i >> 1);
        float weight = (1 - std::abs(x - cellX)) * (1 - std::abs(z - cellZ)) + 1e-5f; // never 0: a corner may have only one valid cell
        // Neighbouring tiles are not read; past the border, the outermost cell counts again.
        auto inTile = [&](float cell) { return std::clamp(static_cast<int>(cell), 0, across - 1); };
        auto cell = static_cast<size_t>(inTile(cellX) + inTile(cellZ) * across);
        // These are the baked areas, so ground beneath an obstacle still has a height. Dividing by
        // the weights of the cells used makes up for skipped ones.
        if (!tile.Areas[cell]) continue;
        sum += weight * static_cast<float>(tile.Heights[cell]);
        weights += weight;
    }
    return weights > 0 ? corner.y + sum / weights * _baked->Settings.CellHeight : point.y;
}

// Nearest points

std::optional<NavPlace> NavMesh::Near(Vector3 point, float sideways, float upAndDown, const dtQueryFilter& filter, bool onlyReached) {
    NearestPolygon nearest(*this, _queries, point, sideways, upAndDown);
    nearest.OnlyReached = onlyReached;
    // The library visits every tile position in the box, even empty ones, so the box is clipped to the mesh.
    Vector3 half(sideways, upAndDown + PolygonsOff, sideways), least = Most(point - half, _least), most = Least(point + half, _most);
    if (least.x > most.x || least.y > most.y || least.z > most.z) return {};
    Vector3 middle = (least + most) / 2, size = (most - least) / 2;
    _queries.queryPolygons(&middle.x, &size.x, &filter, &nearest);
    return nearest.Found;
}

// Wide searches are expensive and most points have ground close by, so the box starts small and grows.
std::optional<NavPlace> NavMesh::Nearest(Vector3 point, float reach, const dtQueryFilter& filter, bool onlyReached) {
    // Written this way round, the test turns away NaN as well.
    if (!(reach >= 0) || _baked->Tiles.empty()) return {};
    // No ground is farther than the farthest corner of the bounds, so even an infinite reach
    // becomes finite and the loop ends.
    reach = std::min(reach, Most(point - _least, _most - point).Length());
    // A reach of 30 m tries 1, 4, 16 and 30. A place in a corner of the first box may be 1.3 m
    // away while one 1.1 m straight ahead lies outside it, so a find farther than the box's size
    // leads to a larger box.
    for (float box = 1;; box *= 4) {
        float size = std::min(box, reach);
        std::optional<NavPlace> nearest = Near(point, size, size, filter, onlyReached);
        if (nearest && Distance(nearest->Point, point) <= size) return nearest;
        if (size >= reach) return {};
    }
}

// Paths

// A search for a goal that can't be reached visits the whole mesh, and looking for short cuts takes most of its time. So when a goal is not
// found soon, a search without short cuts finds out where the path may end.
PathStatus NavMesh::Search(const NavPlace& from, NavPlace& to, const dtQueryFilter& filter, std::vector<dtPolyRef>& way) {
    constexpr int soon = 100; // polygons
    if (SearchStraight(from, to, filter, way)) return PathStatus::Complete;
    if (SearchWidely(from, to, filter, way, DT_FINDPATH_ANY_ANGLE, soon)) return PathStatus::Complete;
    bool isReached = SearchWidely(from, to, filter, way, 0);
    if (!isReached) {
        // Looks among the polygons that the search just above has closed, so it must follow
        // directly.
        std::optional<NavPlace> reached = Nearest(to.Point, std::numeric_limits<float>::infinity(), filter, true);
        if (!reached) return PathStatus::Invalid;
        to = *reached;
    }
    // The goal, be it the real one or its replacement, is now known to be reachable, so short cuts
    // are worth their time. This way replaces the one found without them.
    if (!SearchWidely(from, to, filter, way, DT_FINDPATH_ANY_ANGLE)) return PathStatus::Invalid;
    return isReached ? PathStatus::Complete : PathStatus::Partial;
}

bool NavMesh::SearchStraight(const NavPlace& from, const NavPlace& to, const dtQueryFilter& filter, std::vector<dtPolyRef>& way) {
    way.resize(MostPolygonsOfWay);
    dtRaycastHit ray{};
    ray.path = way.data();
    ray.maxPath = MostPolygonsOfWay;
    _queries.raycast(from.Polygon, &from.Point.x, &to.Point.x, &filter, 0, &ray);
    way.resize(static_cast<size_t>(ray.pathCount));
    // FLT_MAX means that the ray met no wall. But it ignores height and may end below a bridge
    // instead of on it, so the last polygon must match too.
    return ray.t == FLT_MAX && !way.empty() && way.back() == to.Polygon;
}

bool NavMesh::SearchWidely(
    const NavPlace& from, const NavPlace& to, const dtQueryFilter& filter, std::vector<dtPolyRef>& way, unsigned options, int mostSteps) {
    way.resize(MostPolygonsOfWay);
    int count = 0;
    _queries.initSlicedFindPath(from.Polygon, to.Polygon, &from.Point.x, &to.Point.x, &filter, options);
    // A step expands one node. When the steps run out, the contents of way mean nothing until
    // another search fills it.
    if (dtStatusInProgress(_queries.updateSlicedFindPath(mostSteps, nullptr))) return false;
    _queries.finalizeSlicedFindPath(way.data(), &count, MostPolygonsOfWay);
    way.resize(static_cast<size_t>(count));
    // If the goal is out of reach, the library returns the way to the closest polygon it found, so
    // only the last polygon tells success.
    return !way.empty() && way.back() == to.Polygon;
}

// The ignored obstacle is still a hole in the mesh, so a point inside it may have no ground close
// by. If its bounds reach 1 m along each axis, half their diagonal is 1.41 m: a point less than
// 1.91 m from the center may search 2.83 m sideways.
float NavMesh::RoomToLeave(const NavObstacle* owner, Vector3 point) const {
    auto found = std::ranges::find(_cuts, owner, &CutOut::Owner);
    if (!owner || found == _cuts.end()) return 0;
    Vector3 apart = Flat(point - found->Bounds.Center), half = Flat(found->Bounds.HalfSize);
    return apart.Length() < half.Length() + 0.5f ? 2 * half.Length() : 0;
}

std::optional<NavPlace> NavMesh::EndOfPath(Vector3 point, const NavFilter& filter) {
    constexpr float sideways = 0.5f, upAndDown = 2; // an end on the border still counts, one behind a wall does not
    return Near(point, std::max(sideways, RoomToLeave(filter.Ignore, point)), upAndDown, FilterOf(filter.Areas));
}

PathStatus NavMesh::FindPath(Vector3 from, Vector3 to, const NavFilter& filter, std::vector<Vector3>& corners, size_t most) {
    corners.clear();
    std::optional<NavPlace> start = EndOfPath(from, filter), end = EndOfPath(to, filter);
    if (!start || !end || !most) return PathStatus::Invalid;
    // For a partial path this moves the end, and the corners below then lead to the place that can
    // be reached.
    PathStatus status = Search(*start, *end, FilterOf(filter.Areas), _way);
    if (status == PathStatus::Invalid) return status;

    _corners.resize(most);
    _entered.resize(most);
    int count = 0;
    // The library writes three floats for each corner, so Vector3 must consist of just those. The
    // use of front() relies on the test for 0 corners above.
    _queries.findStraightPath(&start->Point.x, &end->Point.x, _way.data(), static_cast<int>(_way.size()), &_corners.front().x, nullptr,
        _entered.data(), &count, static_cast<int>(most));
    corners.assign(_corners.begin(), _corners.begin() + count);
    // At the end of the path the library reports polygon 0, so the way's last one is used there.
    for (size_t i = 0; i < corners.size(); ++i) corners[i].y = HeightAt(_entered[i] ? _entered[i] : _way.back(), corners[i]);
    return status;
}

bool NavMesh::HasPath(Vector3 from, Vector3 to, const NavFilter& filter, float shorterThan) {
    std::optional<NavPlace> start = EndOfPath(from, filter), end = EndOfPath(to, filter);
    if (!start || !end) return false;
    // As far as such a path can lead away from its start. The library refuses an infinite radius.
    float farthest = std::min((shorterThan + Distance(start->Point, end->Point)) / 2, FLT_MAX);
    dtQueryFilter areas = FilterOf(filter.Areas);
    int ignored = 0;
    // No results are requested; what counts is which polygons it closes. An end that is not among
    // them is ruled out without a full path search.
    _queries.findPolysAroundCircle(start->Polygon, &start->Point.x, farthest, &areas, nullptr, nullptr, nullptr, &ignored, 0);
    if (!_queries.isInClosedList(end->Polygon)) return false;
    std::vector<Vector3> corners;
    return FindPath(from, to, filter, corners, MostPolygonsOfWay) == PathStatus::Complete && PathLength(corners) < shorterThan;
}

// An empty result means that the way is clear. Without ground at the start, the stop is the start
// itself.
std::optional<NavStop> NavMesh::WalkStraight(Vector3 from, Vector3 to, const dtQueryFilter& filter) {
    constexpr float sideways = 0.1f, upAndDown = 2;
    std::optional<NavPlace> start = Near(from, sideways, upAndDown, filter);
    if (!start) return NavStop{from};
    std::array<dtPolyRef, MostPolygonsOfWay> crossed;
    dtRaycastHit ray{};
    ray.path = crossed.data();
    ray.maxPath = MostPolygonsOfWay;
    // Keeps this value if the ray fails early, and AreasBehind then returns 0.
    ray.hitEdgeIndex = -1;
    _queries.raycast(start->Polygon, &start->Point.x, &to.x, &filter, 0, &ray);
    if (ray.t == FLT_MAX) return {};
    dtPolyRef last = ray.pathCount ? crossed[static_cast<size_t>(ray.pathCount) - 1] : start->Polygon;
    // The ray gives the share of the line covered: 0.25 of 8 m stops after 2 m.
    Vector3 stop = Lerp(start->Point, to, ray.t);
    stop.y = HeightAt(last, stop);
    return NavStop{stop, Flat(stop - from).Length(), AreasBehind(last, ray.hitEdgeIndex, stop)};
}

// On the border of a tile an edge may have several neighbours; this picks the one at the point.
uint32_t NavMesh::AreasBehind(dtPolyRef polygon, int edge, Vector3 point) const {
    const dtMeshTile* tile = nullptr;
    const dtPoly* from = nullptr;
    if (edge < 0 || dtStatusFailed(_polygons->getTileAndPolyByRef(polygon, &tile, &from))) return 0;
    const float* a = &tile->verts[from->verts[edge] * 3];
    const float* b = &tile->verts[from->verts[(edge + 1) % from->vertCount] * 3];
    float along = 0;
    dtDistancePtSegSqr2D(&point.x, a, b, along);
    for (unsigned i = from->firstLink; i != DT_NULL_LINK; i = tile->links[i].next) {
        const dtLink& link = tile->links[i];
        // Side 0xff marks a link inside the tile, which covers the whole edge. Others cover a part
        // in steps of 1/255: halfway is 127.5, which a link from 0 to 127 still takes in, as one
        // step is allowed for rounding.
        bool isInside =
            link.side == 0xff || (along * 255 >= static_cast<float>(link.bmin) - 1 && along * 255 <= static_cast<float>(link.bmax) + 1);
        const dtMeshTile* nextTile = nullptr;
        const dtPoly* next = nullptr;
        if (link.edge != edge || !isInside || dtStatusFailed(_polygons->getTileAndPolyByRef(link.ref, &nextTile, &next))) continue;
        return 1u << next->getArea();
    }
    return 0;
}

std::optional<NavStop> NavMesh::ClosestBoundary(Vector3 point, const dtQueryFilter& filter) {
    constexpr float sideways = 0.5f, upAndDown = 2, farthest = 1000;
    std::optional<NavPlace> start = Near(point, sideways, upAndDown, filter);
    if (!start) return {};
    NavStop border;
    Vector3 normal;
    _queries.findDistanceToWall(start->Polygon, &start->Point.x, farthest, &filter, &border.Distance, &border.Point.x, &normal.x);
    // When no border is in range, the library returns the range itself as the distance.
    if (border.Distance >= farthest) return {};
    if (auto place = Near(border.Point, 0.1f, upAndDown, filter)) border.Point.y = place->Point.y;
    // Measured again from the caller's point, because the search began at the nearest place on the
    // mesh.
    border.Distance = Flat(border.Point - point).Length();
    return border;
}

} // namespace Vantor::Platform
