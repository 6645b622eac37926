/*
 * Generates ring and disc meshes, either flat or laid onto the ground by casting rays down.
 * FillRing rewrites a mesh the caller owns, and MakeRing builds a new one from separate quads;
 * both take a function that decides the heights, which is where the flat and the projected
 * variants differ. Vertices stay relative to the ring's center, so world positions are used only
 * for the casts.
 */
#include "core/geometry/MeshUtility.h"

#include "core/utility/LayerMasks.h"

#include <cmath>

namespace Vantor {

namespace {

// A ring as a strip of triangles. `height` gives each step's height from a point of its inner edge.
template <class F> void FillRing(float innerRadius, float outerRadius, int sides, Mesh& mesh, F height) {
    // Old contents go first, so one mesh can be refilled again and again. `sides` must be at least
    // 1, since it divides below.
    mesh.Vertices.clear();
    mesh.Uv[0].clear();
    mesh.Parts.resize(1);
    mesh.Parts[0].clear();
    // One step more than there are sides: the last pair lies on the first but has a texture
    // coordinate of 1 instead of 0, so the texture closes without running backwards.
    for (int i = 0; i <= sides; ++i) {
        float share = float(i) / float(sides);
        float sine = std::sin(share * 360 * ToRadians), cosine = std::cos(share * 360 * ToRadians);
        // Both edges take this one height, so the ring never tilts across its width.
        float y = height(Vector3(innerRadius * sine, 0, innerRadius * cosine));
        mesh.Vertices.emplace_back(innerRadius * sine, y, innerRadius * cosine);
        mesh.Vertices.emplace_back(outerRadius * sine, y, outerRadius * cosine);
        mesh.Uv[0].emplace_back(share, 0.0f);
        mesh.Uv[0].emplace_back(share, 1.0f);
    }
    for (int k = 0; k < 2 * sides; ++k) {
        // Even vertices are inner, odd ones outer. Swapping the last two corners on every other
        // triangle keeps them all facing the same way: k = 0 gives 0, 1, 2 and k = 1 gives 1, 3,
        // 2.
        int second = k % 2 == 0 ? k + 1 : k + 2;
        mesh.Parts[0].insert(mesh.Parts[0].end(), {k, second, 2 * k + 3 - second});
    }
    mesh.RecalculateBounds();
    mesh.RecalculateNormals();
    mesh.MarkChanged();
}

// Measures from the x axis towards z; the callers negate their angles to run the other way round.
Vector3 OnCircle(float radius, float degrees) {
    return {radius * std::cos(degrees * ToRadians), 0, radius * std::sin(degrees * ToRadians)};
}

// A ring of quads. `place` maps each corner to its final position.
template <class F> std::shared_ptr<Mesh> MakeRing(float innerRadius, float outerRadius, int firstSide, int sides, F place) {
    auto mesh = std::make_shared<Mesh>();
    mesh->Parts.resize(1);
    for (int i = firstSide; i < sides; ++i) {
        // The circle is divided into `sides` - 1 steps. With 5 sides, side 1 spans 0 to -90
        // degrees and side 4 spans -270 to -360.
        float from = -float(i - 1) / float(sides - 1) * 360, to = -float(i) / float(sides - 1) * 360;
        MeshUtility::AddQuad(mesh->Vertices, mesh->Parts[0], place(OnCircle(innerRadius, from)), place(OnCircle(outerRadius, from)),
            place(OnCircle(outerRadius, to)), place(OnCircle(innerRadius, to)));
    }
    mesh->RecalculateBounds();
    return mesh;
}

} // namespace

void MeshUtility::FillSimpleRingMesh(float innerRadius, float outerRadius, int sides, Mesh& mesh) {
    FillRing(innerRadius, outerRadius, sides, mesh, [](Vector3) { return 0; });
}

void MeshUtility::FillProjectedMeshRing(float innerRadius, float outerRadius, int sides, float rayCastDistance, float yOffset,
    LayerMask layerMask, Vector3 position, Mesh& mesh) {
    FillRing(innerRadius, outerRadius, sides, mesh,
        [&](Vector3 point) { return GetYPosition(point, position, rayCastDistance, layerMask) + yOffset; });
}

std::shared_ptr<Mesh> MeshUtility::GetProjectedRing(
    float innerRadius, float outerRadius, int sides, float rayCastDistance, float yOffset, LayerMask layerMask, Vector3 position) {
    auto mesh = std::make_shared<Mesh>();
    FillProjectedMeshRing(innerRadius, outerRadius, sides, rayCastDistance, yOffset, layerMask, position, *mesh);
    return mesh;
}

float MeshUtility::GetYPosition(Vector3 point, Vector3 rayCastPosition, float rayCastDistance, LayerMask layerMask) {
    std::optional<Hit> hit = Physics::CastRay({point + rayCastPosition, -WorldUp}, rayCastDistance, layerMask);
    // Made relative to the center, as the mesh is: ground at 9.5 under a center at 10 gives -0.5.
    // The ray starts at the point's own height, so ground above that is not found.
    return hit ? hit->Point.y - rayCastPosition.y : point.y;
}

Vector3 MeshUtility::GetProjectedVector(Vector3 position) {
    // Starting a metre higher still finds ground that lies slightly above the position; the ray
    // then reaches 9 m below it.
    std::optional<Hit> hit = Physics::CastRay({position + WorldUp, -WorldUp}, 10, LayerMasks::Obstacles);
    return hit ? hit->Point : position - WorldUp * 100;
}

void MeshUtility::AddQuad(std::vector<Vector3>& vertices, Indices& indices, Vector3 a, Vector3 b, Vector3 c, Vector3 d) {
    // Taken before the insertion, so the indices point at this quad's own four vertices. With 4
    // vertices present, the triangles are 4, 5, 6 and 4, 6, 7.
    int first = int(vertices.size());
    vertices.insert(vertices.end(), {a, b, c, d});
    indices.insert(indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
}

void MeshUtility::AddQuadXZ(std::vector<Vector3>& vertices, Indices& indices, Vector2 a, Vector2 b, Vector2 c, Vector2 d) {
    AddQuad(vertices, indices, {a.x, 0, a.y}, {b.x, 0, b.y}, {c.x, 0, c.y}, {d.x, 0, d.y});
}

std::shared_ptr<Mesh> MeshUtility::GetRingMesh(float innerRadius, float outerRadius, int sides) {
    return MakeRing(innerRadius, outerRadius, 1, sides, [](Vector3 corner) { return corner; });
}

std::shared_ptr<Mesh> MeshUtility::GetSmartRingMesh(Vector3 center, float innerRadius, float outerRadius, int sides) {
    // The center is added for the cast and taken off again to keep the mesh local.
    return MakeRing(innerRadius, outerRadius, 0, sides, [&](Vector3 corner) { return GetProjectedVector(center + corner) - center; });
}

std::shared_ptr<Mesh> MeshUtility::GetCircleMesh(float radius, int corners) {
    auto mesh = std::make_shared<Mesh>();
    mesh->Parts.resize(1);
    for (int i = 0; i < corners; ++i) mesh->Vertices.push_back(OnCircle(radius, -360 * float(i) / float(corners)));
    // A fan around corner 0: four corners give 0, 1, 2 and 0, 2, 3, and fewer than three give no
    // triangle.
    for (int i = 2; i < corners; ++i) mesh->Parts[0].insert(mesh->Parts[0].end(), {0, i - 1, i});
    mesh->Normals.assign(mesh->Vertices.size(), WorldUp);
    mesh->RecalculateBounds();
    return mesh;
}

} // namespace Vantor
