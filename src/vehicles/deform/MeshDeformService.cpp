/*
 * Prepares meshes for denting: faces are cut fine, each vertex gets a crushed target position, and
 * the vertices are sorted into small boxes. GetDeformable does this once per source mesh and keeps
 * the result under the mesh's address. Intact, TargetVertices, Shares and the chunk indexes rely
 * on one vertex order, which must not change afterwards. Dented copies are handed out by Take and
 * come back through GiveBack for reuse.
 */
#include "vehicles/deform/MeshDeformService.h"

#include "platform/content/Content.h"

#include <array>
#include <cmath>
#include <numeric>

namespace Vantor {

namespace {

// Halves the longest edge until all are short. Neighbours cut a shared edge at the same points, so no cracks open.
void AddCutTriangle(Mesh& cut, std::vector<int>& part, std::array<Vector3, 3> corners, uint32_t color, float maxEdge) {
    auto edge = [&](int i) { return Distance(corners[i], corners[(i + 1) % 3]); };
    int longest = std::ranges::max({0, 1, 2}, {}, edge);
    if (edge(longest) > maxEdge) {
        // Puts the longest edge between corners 0 and 1 without changing the winding, so both
        // halves still face the same way. With a limit of 0.5, an edge of 1.2 is cut to 0.6 and
        // then to 0.3.
        std::ranges::rotate(corners, corners.begin() + longest);
        Vector3 middle = (corners[0] + corners[1]) / 2;
        AddCutTriangle(cut, part, {corners[0], middle, corners[2]}, color, maxEdge);
        AddCutTriangle(cut, part, {middle, corners[1], corners[2]}, color, maxEdge);
        return;
    }
    for (Vector3 corner : corners) {
        part.push_back(static_cast<int>(cut.Vertices.size()));
        cut.Vertices.push_back(corner);
        cut.Colors.push_back(color);
    }
}

// Triangles share no vertices afterwards, so dents are shaded in facets.
std::shared_ptr<Mesh> CutFine(const Mesh& mesh, float maxEdge) {
    auto cut = std::make_shared<Mesh>();
    cut->Name = mesh.Name;
    for (const std::vector<int>& part : mesh.Parts) {
        std::vector<int>& cutPart = cut->Parts.emplace_back();
        for (size_t i = 0; i + 2 < part.size(); i += 3) {
            std::array corners{mesh.Vertices[part[i]], mesh.Vertices[part[i + 1]], mesh.Vertices[part[i + 2]]};
            AddCutTriangle(*cut, cutPart, corners, mesh.Colors.at(part[i]), maxEdge);
        }
    }
    cut->RecalculateNormals();
    cut->RecalculateBounds();
    return cut;
}

Vector3 BuckleAt(Vector3 point) {
    // Depends on the position alone, so the separate vertices that CutFine leaves at one place
    // move alike and the faces stay joined. Each component lies between -1 and 1.
    return {std::sin(point.z * 7 + point.y * 5), std::sin(point.x * 6 + point.z * 8), std::sin(point.x * 7 + point.y * 6)};
}

// Moves the vertices that lie in the box out of `remaining`, into a new chunk.
DeformChunk TakeChunk(const Mesh& mesh, std::vector<int>& remaining, const Box& box) {
    DeformChunk chunk{.ChunkBounds = box};
    // A vertex leaves the list as it is taken, so it ends up in one chunk even where boxes
    // overlap.
    std::erase_if(remaining, [&](int index) {
        Vector3 offset = mesh.Vertices[index] - box.Center;
        bool isInside =
            std::abs(offset.x) <= box.HalfSize.x && std::abs(offset.y) <= box.HalfSize.y && std::abs(offset.z) <= box.HalfSize.z;
        if (isInside) chunk.VertexIndexes.push_back(index);
        return isInside;
    });
    return chunk;
}

// Keeps the chunks that are small enough, then adds the pieces of the others. The depth limit ends it where many vertices share a place.
void AddSplit(const Mesh& mesh, std::vector<DeformChunk> chunks, size_t maxVertices, int depth, std::vector<DeformChunk>& into) {
    constexpr int maxDepth = 16;
    auto isKept = [&](const DeformChunk& chunk) { return chunk.VertexIndexes.size() <= maxVertices || depth == maxDepth; };
    for (const DeformChunk& chunk : chunks) {
        if (isKept(chunk) && !chunk.VertexIndexes.empty()) into.push_back(chunk);
    }
    for (DeformChunk& chunk : chunks) {
        if (isKept(chunk)) continue;
        auto [center, half] = chunk.ChunkBounds;
        Vector3 axis = half.x >= half.y && half.x >= half.z ? Vector3(1, 0, 0) : half.y >= half.z ? Vector3(0, 1, 0) : Vector3(0, 0, 1);
        // With a half size of 0.9 along the axis, each piece gets 0.5 around a centre 0.45 away,
        // so the two overlap by 0.1.
        Vector3 along = half * axis, halved = half - along + along / 1.8f; // the halves overlap a little
        DeformChunk upper = TakeChunk(mesh, chunk.VertexIndexes, {center + along / 2, halved});
        // The lower piece gets whatever the upper one left, without a test of its own, so no
        // vertex is lost.
        AddSplit(mesh, {std::move(upper), {std::move(chunk.VertexIndexes), {center - along / 2, halved}}}, maxVertices, depth + 1, into);
    }
}

} // namespace

std::vector<DeformChunk> ChunkSetUp(const Mesh& mesh, int maxVertsPerChunk) {
    // A half size of 2 gives 1.01, so an octant reaches from the centre to 2.02, just past the
    // bounds.
    Vector3 quarter = mesh.Bounds.HalfSize * 1.01f / 2;
    std::vector<int> remaining(mesh.Vertices.size());
    std::iota(remaining.begin(), remaining.end(), 0);
    std::vector<DeformChunk> octants, chunks;
    for (float x : {1, -1})
        for (float y : {1, -1})
            for (float z : {1, -1}) {
                Box octant{mesh.Bounds.Center + quarter * Vector3(x, y, z), quarter + Vector3(1e-5f)}; // rounding must lose no vertex
                octants.push_back(TakeChunk(mesh, remaining, octant));
            }
    AddSplit(mesh, std::move(octants), maxVertsPerChunk, 0, chunks);
    return chunks;
}

Dents DeformableMesh::Take() {
    if (Spares.empty()) return {Intact->Copy(), std::vector<float>(Intact->Vertices.size())};
    Dents dents = std::move(Spares.back());
    Spares.pop_back();
    return dents;
}

void DeformableMesh::GiveBack(Dents dents) {
    // Normals and bounds stay as they were, since MeshDeformer recalculates them before it shows
    // the mesh.
    dents.DentedMesh->Vertices = Intact->Vertices;
    std::ranges::fill(dents.Shares, 0.0f);
    Spares.push_back(std::move(dents));
}

DeformableMesh& MeshDeformService::GetDeformable(const Mesh& initialMesh, int maxVertsPerChunk) {
    if (DeformableMesh* known = _meshes.Find(&initialMesh)) return *known;
    const auto* config =
        FindBy(Content::Only<MeshDeformServiceConfig>().Meshes, &initialMesh, [](const auto& it) { return it.Initial.get(); });
    if (!config) throw OutOfRange("initialMesh: " + initialMesh.Name + " has no crushed twin");
    // Added only once the config is found; otherwise a failed call would leave an empty entry that
    // the next call takes for a finished one. MeshDeformer keeps a pointer to the entry, so it has
    // to stay in place.
    DeformableMesh& made = _meshes[&initialMesh];
    made.Intact = CutFine(initialMesh, config->MaxEdge);
    Vector3 center = made.Intact->Bounds.Center;
    for (Vector3 vertex : made.Intact->Vertices)
        made.TargetVertices.push_back(center + (vertex - center) * config->Squeeze + BuckleAt(vertex) * config->Wrinkle);
    // The chunk size of the first caller holds for all who ask for this mesh later.
    made.Chunks = ChunkSetUp(*made.Intact, maxVertsPerChunk);
    return made;
}

} // namespace Vantor
