#pragma once

#include "core/geometry/BezierSpline.h"
#include "platform/view/Renderers.h"

namespace Vantor {

// Draws a spline, or a straight line, into the world. Not used in this city.
class BezierVisualisation final : public Component {
public:
    void Build(const BezierSpline& spline);
    void Build(Vector3 start, Vector3 end);

    void Disable() { _line->SetEnabled(false); }

    static void Describe(Describer<BezierVisualisation>& type) {
        type.Fields<&BezierVisualisation::_line, &BezierVisualisation::_resolution>();
    }

private:
    Ref<LineRenderer> _line;
    int _resolution = 50;
};

} // namespace Vantor
