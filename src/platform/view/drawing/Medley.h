#pragma once

#include "platform/view/drawing/Stage.h"

#include <span>

namespace Vantor::Platform {

// Of most shapes only a few are in view, and a call for each shape would cost more than its triangles. So the first thing of every such
// shape is drawn in one call, the second of every shape in the next, and so on.
class Medley {
public:
    static bool Takes(const Batch& batch); // also makes room for its shape

    // Draws as many of the batches as saves calls, with the shader in use, which must be made for this. They are moved to the end of the
    // span; returns their number.
    static size_t Draw(std::span<Batch*> batches);
};

} // namespace Vantor::Platform
