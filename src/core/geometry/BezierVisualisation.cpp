/*
 * Shows a path as a line, either sampled evenly along a spline with both ends included, or
 * straight between two positions.
 */
#include "core/geometry/BezierVisualisation.h"

namespace Vantor {

void BezierVisualisation::Build(const BezierSpline& spline) {
    _line->Points.clear();
    // A resolution of 5 samples the spline at 0, 0.25, 0.5, 0.75 and 1.
    for (int i = 0; i < _resolution; ++i)
        _line->Points.push_back(spline.GetPoint(static_cast<float>(i) / static_cast<float>(_resolution - 1)));
    _line->SetEnabled(true);
}

void BezierVisualisation::Build(Vector3 start, Vector3 end) {
    _line->Points = {start, end};
    _line->SetEnabled(true);
}

} // namespace Vantor
