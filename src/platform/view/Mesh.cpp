/*
 * Copies a mesh and derives its bounds and normals from its vertices; neither recalculation raises
 * the version that MarkChanged counts up.
 */
#include "platform/view/Mesh.h"

#include "platform/math/Bounds.h"

namespace Vantor::Platform {

std::shared_ptr<Mesh> Mesh::Copy() const { return std::make_shared<Mesh>(*this); }

void Mesh::MarkChanged() { ++_version; }

void Mesh::RecalculateBounds() { Bounds = BoxAround(Vertices); }

void Mesh::RecalculateNormals() {
    Normals.assign(Vertices.size(), {});
    for (const std::vector<int>& part : Parts) {
        // Up to two indexes left over at the end of a part are ignored.
        for (size_t i = 0; i + 2 < part.size(); i += 3) {
            Vector3 a = Vertices[part[i]], b = Vertices[part[i + 1]], c = Vertices[part[i + 2]];
            Vector3 normal = Cross(b - a, c - a); // its length weighs large triangles more
            for (size_t corner = i; corner < i + 3; ++corner) Normals[part[corner]] += normal;
        }
    }
    for (Vector3& normal : Normals) normal = Normalize(normal);
}

} // namespace Vantor::Platform
