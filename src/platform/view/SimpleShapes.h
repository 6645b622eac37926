#pragma once

#include "platform/view/Mesh.h"

#include <memory>
#include <vector>

namespace Vantor::Platform {

struct MeshConfig;
struct MeshPiece;

std::vector<MeshPiece> AllPiecesOf(const MeshConfig& config); // first those of the mesh that it is made from

// The simplest form of a built-in shape or a mesh of the content: for shadows, and on weak phones for all but the nearest things. It is
// made on first use. Null if it would hardly be simpler.
std::shared_ptr<Mesh> CoarseForm(const Mesh& mesh);

std::shared_ptr<Mesh> CutSheet(int x, int z); // the top of a box, subdivided for the world bend: paint on the ground

} // namespace Vantor::Platform
