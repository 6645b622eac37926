/*
 * Declares the scale and fade animation, which works on the widget's scale and on the alpha of one
 * group.
 */
#pragma once

#include "platform/ui/Canvas.h"
#include "ui/overheads/UIOverheadElement.h"

namespace Vantor {

// The default animation of overhead widgets: scales and fades.
class UIOverheadScaleFadeAnimation final : public UIOverheadAnimation {
public:
    Tween CreateShowTween(Rectangle& baseRectTransform, Vector3 localScaleBackup) override;
    Tween CreateHideTween(Rectangle& baseRectTransform, Vector3 localScaleBackup) override;
    // Static and given its group, so that another animation can reuse this way of hiding without
    // owning an instance.
    static Tween CreateHideTween(Rectangle& baseRectTransform, Vector3 localScaleBackup, AlphaGroup& baseCanvas);

    void HideImmediately() override { _baseCanvas->SetAlpha(0); }

    static void Describe(Describer<UIOverheadScaleFadeAnimation>& type) { type.Fields<&UIOverheadScaleFadeAnimation::_baseCanvas>(); }

private:
    Ref<AlphaGroup> _baseCanvas;
};

} // namespace Vantor
