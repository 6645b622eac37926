/*
 * Makes solids from meshes: a triangle sheet with a search tree for the exact surface, or a convex
 * hull around all vertices. Both are built at the first request for a mesh, version and scale, and
 * shared through a Shelf until the last user drops them. The shelves are static and have no lock,
 * so SheetOf and HullOf must not run on two threads at once.
 */
#include "platform/physics/MeshSolids.h"

#include "platform/view/Mesh.h"

#include <LinearMath/btConvexHullComputer.h>

#include <map>
#include <tuple>

namespace Vantor::Platform {

namespace {

Hull MakeHull(const Mesh& mesh, Vector3 scale) {
    std::vector<Vector3> points;
    for (Vector3 point : mesh.Vertices) points.push_back(point * scale);
    btConvexHullComputer computer;
    // The library reads three floats at each stride, so x, y and z must come first in Vector3. The
    // two zeros keep the hull from being shrunk.
    computer.compute(&points.data()->x, sizeof(Vector3), static_cast<int>(points.size()), 0, 0);

    Hull hull;
    // The mean of the hull's corners lies inside it, which tells outward from inward below.
    Vector3 middle;
    for (int i = 0; i < computer.vertices.size(); ++i) {
        hull.Points.push_back(From(computer.vertices[i]));
        middle += hull.Points.back() / static_cast<float>(computer.vertices.size());
    }
    for (int i = 0; i < computer.faces.size(); ++i) {
        const auto* first = &computer.edges[computer.faces[i]];
        Vector3 a = hull.Points[first->getSourceVertex()];
        // Cuts the face into a fan around its first corner: a, b, c, d gives a b c and a c d, and
        // the edge back to a ends the loop.
        for (const auto* edge = first->getNextEdgeOfFace(); edge->getTargetVertex() != first->getSourceVertex();
            edge = edge->getNextEdgeOfFace()) {
            Triangle face{a, hull.Points[edge->getSourceVertex()], hull.Points[edge->getTargetVertex()]};
            Vector3 normal = Normalize(Cross(face.B - face.A, face.C - face.A));
            // Skipped before both lists grow, so that Faces and Normals keep matching indices.
            if (normal == Vector3()) continue; // a degenerate triangle
            hull.Faces.push_back(face);
            // Only the normal is turned outward; the order of the corners stays, so the side must
            // be taken from Normals.
            hull.Normals.push_back(Dot(normal, face.A - middle) < 0 ? -normal : normal);
        }
    }
    return hull;
}

// A cache by mesh and scale. Each entry keeps its mesh alive, so that no other mesh can take its address.
template <class Made> struct Shelf {
    using Key = std::tuple<const Mesh*, uint32_t, float, float, float>;

    struct Entry {
        std::shared_ptr<const Mesh> From;
        Made Thing;
    };

    std::map<Key, std::weak_ptr<Entry>> Entries;

    template <class F> std::shared_ptr<const Made> Get(const std::shared_ptr<const Mesh>& mesh, Vector3 scale, F&& make) {
        // Entries are held weakly, so dropped ones leave empty places that are cleared here.
        std::erase_if(Entries, [](const auto& entry) { return entry.second.expired(); });
        // The version is part of the key, so a changed mesh gets a new entry while users of the
        // old one keep theirs.
        std::weak_ptr<Entry>& place = Entries[{mesh.get(), mesh->Version(), scale.x, scale.y, scale.z}];
        std::shared_ptr<Entry> found = place.lock();
        if (!found) place = found = std::shared_ptr<Entry>(new Entry{mesh, make(*mesh, scale)});
        // Points at the thing but owns the whole entry, so a user also keeps the mesh alive.
        return {found, &found->Thing};
    }
};

} // namespace

TriangleSheet::TriangleSheet(const Mesh& mesh, Vector3 scale) {
    for (Vector3 point : mesh.Vertices) _points.push_back(point * scale);
    for (const std::vector<int>& part : mesh.Parts) _corners.insert(_corners.end(), part.begin(), part.end());
    // The library keeps pointers into _corners and _points instead of copies, so neither may
    // change from here on.
    _triangles = std::make_unique<btTriangleIndexVertexArray>(static_cast<int>(_corners.size() / 3), _corners.data(), 3 * sizeof(int),
        static_cast<int>(_points.size()), &_points.data()->x, sizeof(Vector3));
    _shape = std::make_unique<btBvhTriangleMeshShape>(_triangles.get(), true);
}

std::unique_ptr<btCollisionShape> TriangleSheet::MakeShape() const {
    // Builds no tree of its own but borrows the sheet's, along with its triangles, so the sheet
    // must outlive the shape.
    auto shape = std::make_unique<btBvhTriangleMeshShape>(_triangles.get(), true, false);
    shape->setOptimizedBvh(_shape->getOptimizedBvh());
    return shape;
}

std::shared_ptr<const TriangleSheet> SheetOf(const std::shared_ptr<const Mesh>& mesh, Vector3 scale) {
    static Shelf<std::unique_ptr<TriangleSheet>> shelf;
    auto kept = shelf.Get(mesh, scale, [](const Mesh& from, Vector3 size) { return std::make_unique<TriangleSheet>(from, size); });
    return {kept, kept->get()};
}

std::shared_ptr<const Hull> HullOf(const std::shared_ptr<const Mesh>& mesh, Vector3 scale) {
    static Shelf<Hull> shelf;
    return shelf.Get(mesh, scale, MakeHull);
}

} // namespace Vantor::Platform
