/*
 * Adds the links across tile borders that the library leaves out, in two steps around the adding
 * of a tile. MakeRoomForLinks first enlarges the tile's data while it is still a plain buffer.
 * Once the tile is in the mesh, LinkAllNeighbours runs a Linker from it to the tiles on its four
 * sides, and one from each of those back. A Linker looks only at edges whose links have reached
 * the library's limit, and takes new links from the free list of its own tile.
 */
#include "platform/navigation/NavLinks.h"

#include <DetourAlloc.h>
#include <DetourCommon.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>
#include <optional>

namespace Vantor::Platform {

namespace {

constexpr unsigned LinkedByLibrary = 4; // polygons at most, beyond each edge and in each layer

struct Neighbour {
    unsigned char Side; // the library's number
    int X, Z; // tiles away

    unsigned char Opposite() const { return (Side + 4) % 8; }
};

constexpr std::array<Neighbour, 4> Neighbours{{{0, 1, 0}, {2, 0, 1}, {4, -1, 0}, {6, 0, -1}}};

struct Edge {
    const float *From, *To; // corners
    int Along; // the axis that the border follows: 0 or 2
};

// Sides 0 and 4 face along x, so their border follows z, which is axis 2; sides 2 and 6 are the
// other way round. The pointers lead into the tile's vertices and hold only as long as the tile's
// data.
Edge EdgeOf(const dtMeshTile& tile, const dtPoly& polygon, int index, unsigned char side) {
    int next = (index + 1) % polygon.vertCount;
    return {&tile.verts[polygon.verts[index] * 3], &tile.verts[polygon.verts[next] * 3], side % 4 == 0 ? 2 : 0};
}

bool LeadsTo(const dtPoly& polygon, int edge, unsigned char side) { return polygon.neis[edge] == (DT_EXT_LINK | side); }

struct Share {
    float From, To;
};

// The part of an edge beside which another one lies, no farther above or below than that.
std::optional<Share> SharedPart(const Edge& edge, const Edge& other, float reach) {
    constexpr float least = 0.02f; // m: less is rounding
    int along = edge.Along;
    float start = edge.From[along], length = edge.To[along] - start, otherLength = other.To[along] - other.From[along];
    if (std::abs(length) < least || std::abs(otherLength) < least) return {};
    // An edge from 0 to 10 beside one from 8 to 4 shares 4 to 8. The heights are then compared at
    // 6, which is 0.6 along the first but 0.5 along the second, as each has its own direction.
    float first = std::max(std::min(start, edge.To[along]), std::min(other.From[along], other.To[along]));
    float last = std::min(std::max(start, edge.To[along]), std::max(other.From[along], other.To[along]));
    if (last - first < least) return {};
    float middle = (first + last) / 2;
    float height = std::lerp(edge.From[1], edge.To[1], (middle - start) / length);
    float otherHeight = std::lerp(other.From[1], other.To[1], (middle - other.From[along]) / otherLength);
    if (std::abs(height - otherHeight) > reach) return {};
    auto [from, to] = std::minmax((first - start) / length, (last - start) / length);
    return Share{from, to};
}

struct Layers { // the tiles at one place, one above the other
    // Must stay before Count: members are initialized in this order, and clearing the array later
    // would wipe what getTilesAt wrote.
    std::array<const dtMeshTile*, 32> Tiles{};
    size_t Count;

    Layers(const dtNavMesh& mesh, const dtMeshTile& beside, const Neighbour& way)
        : Count(size_t(mesh.getTilesAt(beside.header->x + way.X, beside.header->y + way.Z, Tiles.data(), int(Tiles.size())))) {}

    auto begin() const { return Tiles.begin(); }

    auto end() const { return Tiles.begin() + ptrdiff_t(Count); }
};

class Linker {
public:
    Linker(const dtNavMesh& mesh, dtMeshTile& tile, const Neighbour& way) : _mesh(mesh), _tile(tile), _way(way) {}

    void LinkTheRest() {
        // An edge with fewer than four links has met the limit in no layer, so it lacks nothing.
        for (int i = 0; i < _tile.header->polyCount; ++i)
            for (int edge = 0; edge < _tile.polys[i].vertCount; ++edge)
                if (LeadsTo(_tile.polys[i], edge, _way.Side) && CountLinks(_tile.polys[i], edge) >= LinkedByLibrary)
                    LinkTheRest(_tile.polys[i], edge);
    }

private:
    unsigned CountLinks(const dtPoly& polygon, int edge, dtPolyRef to = 0) const { // 0: all
        unsigned count = 0;
        for (unsigned i = polygon.firstLink; i != DT_NULL_LINK; i = _tile.links[i].next)
            count += _tile.links[i].edge == edge && (!to || _tile.links[i].ref == to);
        return count;
    }

    void LinkTheRest(dtPoly& polygon, int index) {
        Edge edge = EdgeOf(_tile, polygon, index, _way.Side);
        for (const dtMeshTile* beyond : Layers(_mesh, _tile, _way))
            for (int i = 0; i < beyond->header->polyCount; ++i)
                for (int other = 0; other < beyond->polys[i].vertCount; ++other) {
                    if (!LeadsTo(beyond->polys[i], other, _way.Opposite())) continue;
                    // Opposite sides have the same axis, so this tile's side serves for the other
                    // edge too.
                    Edge there = EdgeOf(*beyond, beyond->polys[i], other, _way.Side);
                    std::optional<Share> shared = SharedPart(edge, there, 2 * beyond->header->walkableClimb);
                    dtPolyRef reference = _mesh.getPolyRefBase(beyond) | dtPolyRef(i);
                    // Some of these polygons are linked already, by the library or by an earlier
                    // run on this tile.
                    if (shared && !CountLinks(polygon, index, reference)) Add(polygon, index, reference, *shared);
                }
    }

    void Add(dtPoly& polygon, int edge, dtPolyRef to, Share part) {
        unsigned free = _tile.linksFreeList;
        // With no link free, the edge keeps those it has.
        if (free == DT_NULL_LINK) return;
        auto inBytes = [](float share) { return static_cast<unsigned char>(std::clamp(share, 0.f, 1.f) * 255); };
        // The link moves from the tile's free list to the front of the polygon's list, where the
        // library finds and frees it like its own.
        _tile.linksFreeList = _tile.links[free].next;
        _tile.links[free] = {to, polygon.firstLink, static_cast<unsigned char>(edge), _way.Side, inBytes(part.From), inBytes(part.To)};
        polygon.firstLink = free;
    }

    const dtNavMesh& _mesh;
    dtMeshTile& _tile;
    const Neighbour& _way;
};

} // namespace

unsigned char* MakeRoomForLinks(unsigned char* tile, int& size) {
    constexpr int more = 64;
    const auto& header = *reinterpret_cast<const dtMeshHeader*>(tile);
    int corners = dtAlign4(int(sizeof(float)) * 3 * header.vertCount), polygons = dtAlign4(int(sizeof(dtPoly)) * header.polyCount);
    int links = dtAlign4(int(sizeof(dtLink)) * header.maxLinkCount), added = more * int(sizeof(dtLink));
    int end = dtAlign4(int(sizeof(dtMeshHeader))) + corners + polygons + links;
    // What follows the links moves back by the space of 64 more. The gap needs no values, because
    // addTile chains maxLinkCount links into the free list; so the count must grow with the space.
    // The block comes from dtAlloc because the library releases it with dtFree.
    auto* roomy = static_cast<unsigned char*>(dtAlloc(size_t(size + added), DT_ALLOC_PERM));
    std::memcpy(roomy, tile, size_t(end));
    std::memcpy(roomy + end + added, tile + end, size_t(size - end));
    reinterpret_cast<dtMeshHeader*>(roomy)->maxLinkCount += more;
    dtFree(tile);
    size += added;
    return roomy;
}

void LinkAllNeighbours(dtNavMesh& mesh, dtTileRef added) {
    // The library hands out its tiles for reading only.
    auto& tile = const_cast<dtMeshTile&>(*mesh.getTileByRef(added));
    for (const Neighbour& way : Neighbours) {
        Linker(mesh, tile, way).LinkTheRest();
        // A link leads one way only, so the neighbours' edges need the same treatment towards this
        // tile.
        Neighbour back{way.Opposite(), -way.X, -way.Z};
        for (const dtMeshTile* beyond : Layers(mesh, tile, way)) Linker(mesh, const_cast<dtMeshTile&>(*beyond), back).LinkTheRest();
    }
}

} // namespace Vantor::Platform
