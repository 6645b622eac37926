#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

#include <span>
#include <vector>

namespace Vantor {

// Rounds the corners of a path. Each pass cuts every segment at the same fraction from both ends.
struct ChaikinPathSmoothing {
    static void Run(std::span<const Vector3> points, int iterationCount, float chaikinSegmentT, std::vector<Vector3>& buffer);
    static void ChaikinSmoothingIteration(std::span<const Vector3> points, float chaikinSegmentT, std::vector<Vector3>& buffer);
};

} // namespace Vantor
