#pragma once

#include "platform/math/Math.h"

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace Vantor::Platform {

// A triangle mesh for renderers and colliders. Front faces wind clockwise.
class Mesh {
public:
    std::string Name;
    std::vector<Vector3> Vertices, Normals;
    std::vector<uint32_t> Colors; // Packed, since the graphics card takes a byte for each channel
    std::array<std::vector<Vector2>, 2> Uv;
    std::vector<std::vector<int>> Parts; // three indexes a triangle; one part for each material
    // Metres added to each vertex after the mesh is stretched to its renderer's size, so a bevel or parapet keeps its width on any box.
    std::vector<Vector3> Offsets;
    std::shared_ptr<Mesh> Far; // a simpler mesh, used beyond 24 m and for shadows
    Box Bounds;

    std::shared_ptr<Mesh> Copy() const;
    void MarkChanged(); // call it after editing, to upload the mesh again
    void RecalculateBounds();
    void RecalculateNormals(); // smooth where triangles share a corner

    uint32_t Version() const { return _version; }

private:
    uint32_t _version = 1;
};

} // namespace Vantor::Platform
