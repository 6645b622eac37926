#pragma once

#include "platform/view/Shapes.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor::Platform {

struct MeshConfig {
    std::string Id;
    std::vector<MeshPiece> Pieces;
    std::optional<const MeshConfig*> From; // a mesh whose pieces it also has
};

std::vector<MeshPiece> AllPiecesOf(const MeshConfig& config); // first those of the mesh that it is made from
std::shared_ptr<Mesh> MeshNamed(std::string_view id); // the shared instance, also of a built-in shape; null if there is no such record

} // namespace Vantor::Platform
