#pragma once

#include "core/Core.h"
#include "platform/time/Tween.h"
#include "platform/ui/Rectangle.h"

namespace Vantor {

// How a widget over the world comes and goes. The scale is the one that it has at rest.
class UIOverheadAnimation : public Component {
public:
    virtual Tween CreateShowTween(Rectangle& baseRectTransform, Vector3 localScaleBackup) = 0;
    virtual Tween CreateHideTween(Rectangle& baseRectTransform, Vector3 localScaleBackup) = 0;
    virtual void HideImmediately() = 0;
};

// A widget that hangs over a point of the world. UIOverheadSystem makes, shows and places it.
class UIOverheadElement : public Component {
public:
    virtual void Init();
    virtual void Show();
    virtual void Hide();
    void HideImmediately();

    Rectangle& BaseRectTransform() const { return *_baseRectTransform; } // what is shown and placed

    int Layer() const { return _layer; } // the canvas it is drawn on; one without a layer: that of the HUD

    bool ShouldBeShown() const { return _shouldBeShown; } // from the moment on when it begins to come

    bool IsShown() const { return _isShown; } // until it has gone

    bool IsVisible() const { return _shouldBeShown || _isShown; }

    static void Describe(Describer<UIOverheadElement>& type) {
        type.Fields<&UIOverheadElement::_baseRectTransform, &UIOverheadElement::_layer>().Optional<&UIOverheadElement::_animation>();
    }

protected:
    bool _shouldBeShown = true, _isShown = true; // a widget that overrides Init, Show and Hide keeps them itself

private:
    Ref<Rectangle> _baseRectTransform;
    Ref<UIOverheadAnimation> _animation;
    int _layer = 1;

    Vector3 _localScaleBackup;
    Tween _tween;
};

} // namespace Vantor
