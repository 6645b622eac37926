#pragma once

#include "platform/view/Mesh.h"

#include <memory>

namespace Vantor::Platform {

// The simplest form of a built-in shape or a mesh of the content: for shadows, and on weak phones for all but the nearest things. It is
// made on first use. Null if it would hardly be simpler.
std::shared_ptr<Mesh> CoarseForm(const Mesh& mesh);

std::shared_ptr<Mesh> CutSheet(int x, int z); // the top of a box, subdivided for the world bend: paint on the ground

} // namespace Vantor::Platform
