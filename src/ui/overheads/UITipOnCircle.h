#pragma once

#include "core/Core.h"
#include "platform/ui/Rectangle.h"
#include "ui/overheads/UIOverheadElement.h"

namespace Vantor {

// A little pointer that runs around a widget and shows where something is.
struct UITipOnCircle {
    Ref<Rectangle> Center, Tip;
    float Radius = 60; // canvas units
    float Squishness = 1; // the circle's height divided by its width

    void PointAt(Vector3 worldPoint) const;
};

// An overhead widget with a UITipOnCircle.
class UITipOverhead : public UIOverheadElement {
public:
    void SetPivot(const Object& pivot) { _pivot = const_cast<Object&>(pivot); } // what the tip points at

    void OnLateFrame() override;

    static void Describe(Describer<UITipOverhead>& type) { type.Base<UIOverheadElement>().Fields<&UITipOverhead::_dynamicTip>(); }

private:
    UITipOnCircle _dynamicTip;
    Ref<Object> _pivot;
};

} // namespace Vantor
