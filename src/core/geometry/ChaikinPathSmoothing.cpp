/*
 * Rounds a path by repeated corner cutting. Run copies the path into the caller's buffer and feeds
 * each pass with the result of the one before, while paths of fewer than three points are only
 * copied.
 */
#include "core/geometry/ChaikinPathSmoothing.h"

namespace Vantor {

void ChaikinPathSmoothing::Run(std::span<const Vector3> points, int iterationCount, float chaikinSegmentT, std::vector<Vector3>& buffer) {
    buffer.assign(points.begin(), points.end());
    if (points.size() < 3) return;
    static std::vector<Vector3> smoother;
    for (int i = 0; i < iterationCount; ++i) {
        ChaikinSmoothingIteration(buffer, chaikinSegmentT, smoother);
        // The pass reads one vector and fills the other, so they must be distinct; after the swap
        // the newest path is back in the caller's buffer.
        buffer.swap(smoother);
    }
}

void ChaikinPathSmoothing::ChaikinSmoothingIteration(std::span<const Vector3> points, float chaikinSegmentT, std::vector<Vector3>& buffer) {
    constexpr float ShortSquared = 1e-4f; // segments of a centimetre stay as they are
    float cut = Clamp01(chaikinSegmentT), otherCut = Clamp01(1 - chaikinSegmentT);
    buffer.clear();
    if (points.empty()) return;
    buffer.push_back(points[0]);
    for (size_t i = 1; i < points.size(); ++i) {
        Vector3 from = points[i - 1], way = points[i] - from;
        if (Dot(way, way) > ShortSquared) {
            // With a fraction of 0.25, a segment from 0 to 4 is replaced by points at 1 and 3.
            buffer.push_back(from + way * cut);
            buffer.push_back(from + way * otherCut);
        } else {
            buffer.push_back(points[i]);
        }
    }
    // Cuts stop short of the last point, so it is added back unless the path already ends there.
    if (!Near(points.back(), buffer.back())) buffer.push_back(points.back());
}

} // namespace Vantor
