#pragma once

#include "platform/math/Math.h"

#include <array>
#include <memory>
#include <string>
#include <vector>

namespace Vantor::Platform {

class Mesh {
public:
    std::string Name;
    std::vector<Vector3> Vertices, Normals;
    std::vector<Color> Colors;
    std::array<std::vector<Vector2>, 2> Uv;
    std::vector<std::vector<int>> Parts;
    Box Bounds;
    std::shared_ptr<Mesh> Copy() const;
    void MarkChanged();
    void RecalculateBounds();
    void RecalculateNormals();
    void RecalculateTangents();
};

} // namespace Vantor::Platform
