/*
 * Builds the tweens that pop an overhead widget in and shrink it away. Both set their starting
 * scale and alpha first, so they do not depend on where an interrupted animation stopped.
 */
#include "ui/overheads/UIOverheadScaleFadeAnimation.h"

#include "platform/tweens/Movement.h"
#include "platform/ui/Layout.h"

namespace Vantor {

Tween UIOverheadScaleFadeAnimation::CreateShowTween(Rectangle& baseRectTransform, Vector3 localScaleBackup) {
    // A resting scale of 2 starts at 0.6. OutBack overshoots the resting scale before settling on
    // it.
    baseRectTransform.GetObject().SetLocalScale(localScaleBackup * 0.3f);
    _baseCanvas->SetAlpha(0);
    RebuildLayout(baseRectTransform);
    return Sequence(*this)
        .Append(FadeTo(*_baseCanvas, 1, 0.2f))
        .Join(ScaleTo(baseRectTransform, localScaleBackup, 0.55f).With(Ease::OutBack));
}

Tween UIOverheadScaleFadeAnimation::CreateHideTween(Rectangle& baseRectTransform, Vector3 localScaleBackup) {
    return CreateHideTween(baseRectTransform, localScaleBackup, *_baseCanvas);
}

Tween UIOverheadScaleFadeAnimation::CreateHideTween(Rectangle& baseRectTransform, Vector3 localScaleBackup, AlphaGroup& baseCanvas) {
    baseRectTransform.GetObject().SetLocalScale(localScaleBackup);
    baseCanvas.SetAlpha(1);
    // The fade ends 0.05 s before the shrinking, so the widget is already invisible when it stops
    // at 0.4 of its scale.
    return Sequence(baseCanvas)
        .Append(FadeTo(baseCanvas, 0, 0.15f))
        .Join(ScaleTo(baseRectTransform, localScaleBackup * 0.4f, 0.2f).With(Ease::OutCirc));
}

} // namespace Vantor
