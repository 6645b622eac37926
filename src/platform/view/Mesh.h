#pragma once

#include "platform/math/Math.h"

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace Vantor::Platform {

// Triangles that renderers draw and colliders stand on. Front faces run clockwise, seen from the front.
class Mesh {
public:
    std::string Name;
    std::vector<Vector3> Vertices, Normals;
    std::vector<Color> Colors;
    std::array<std::vector<Vector2>, 2> Uv;
    std::vector<std::vector<int>> Parts; // three corners a triangle; one part a material
    // Metres that are added after the mesh was stretched to its renderer's size: a bevel or a parapet stays as wide on any box.
    std::vector<Vector3> Offsets;
    std::shared_ptr<Mesh> Far; // a plainer one for everything beyond 24 m and for shadows
    Box Bounds;

    std::shared_ptr<Mesh> Copy() const;
    void MarkChanged(); // after writing: it is drawn anew
    void RecalculateBounds();
    void RecalculateNormals(); // smooth where triangles share a corner

    uint32_t Version() const { return _version; }

private:
    uint32_t _version = 1;
};

} // namespace Vantor::Platform
