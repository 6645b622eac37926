#pragma once

#include "platform/physics/Library.h"
#include "platform/physics/Solids.h"

#include <memory>
#include <vector>

namespace Vantor::Platform {

class Mesh;

// A static triangle mesh with its search tree.
class TriangleSheet {
public:
    TriangleSheet(const Mesh& mesh, Vector3 scale);
    std::unique_ptr<btCollisionShape> MakeShape() const; // each collider needs its own shape; all share the tree

    const std::vector<Vector3>& Points() const { return _points; }

    template <class F> void EachTriangle(Vector3 least, Vector3 most, F&& visit) const { // visit(const TriangleSolid&)
        Visitor<F> visitor(visit);
        _shape->processAllTriangles(&visitor, To(least), To(most));
    }

    template <class F> void EachAlongRay(Vector3 from, Vector3 to, F&& visit) const {
        Visitor<F> visitor(visit);
        _shape->performRaycast(&visitor, To(from), To(to));
    }

private:
    template <class F> struct Visitor final : btTriangleCallback {
        explicit Visitor(F& visit) : Visit(visit) {}

        void processTriangle(btVector3* corners, int, int) override {
            Visit(TriangleSolid{{From(corners[0]), From(corners[1]), From(corners[2])}});
        }

        F& Visit;
    };

    std::vector<Vector3> _points;
    std::vector<int> _corners;
    std::unique_ptr<btTriangleIndexVertexArray> _triangles;
    std::unique_ptr<btBvhTriangleMeshShape> _shape;
};

// Cached for each mesh and scale, as long as a collider uses it.
std::shared_ptr<const TriangleSheet> SheetOf(const std::shared_ptr<const Mesh>& mesh, Vector3 scale);
std::shared_ptr<const Hull> HullOf(const std::shared_ptr<const Mesh>& mesh, Vector3 scale);

} // namespace Vantor::Platform
