#pragma once

#include "platform/view/drawing/Stage.h"

#include <span>

namespace Vantor::Platform {

// Merges draw calls. Most meshes have only a few instances in view, and a call for each mesh would cost more than its triangles. So one
// call draws many such meshes, with all their instances.
class Medley {
public:
    static bool Takes(const Batch& batch); // also uploads its mesh to the shared buffer

    // Draws those batches for which merging saves calls, moves them to the end of the span, and returns their number. The shader in use
    // must be a TOGETHER variant.
    static size_t Draw(std::span<Batch*> batches);
};

} // namespace Vantor::Platform
