#pragma once

#include "platform/view/drawing/Stage.h"

#include <span>

namespace Vantor::Platform {

// Of most shapes only one or two are to be seen, and a call for each would cost more than its triangles. So the first of every such shape
// are drawn in one call, the second of every shape in the next.
class Medley {
public:
    static constexpr int Shapes = 160; // in one call: what their instances bring along fills a uniform block

    static bool Takes(const Batch& batch); // also makes room for its shape
    static void Draw(std::span<Batch* const> batches); // with the shader in use, made for this
};

} // namespace Vantor::Platform
