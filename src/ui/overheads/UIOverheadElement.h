#pragma once

#include "core/Core.h"
#include "platform/tweens/Tween.h"
#include "platform/ui/Rectangle.h"

namespace Vantor {

// The show and hide animation of an overhead widget. `localScaleBackup` is the widget's scale at rest.
class UIOverheadAnimation : public Component {
public:
    virtual Tween CreateShowTween(Rectangle& baseRectTransform, Vector3 localScaleBackup) = 0;
    virtual Tween CreateHideTween(Rectangle& baseRectTransform, Vector3 localScaleBackup) = 0;
    virtual void HideImmediately() = 0;
};

// A widget that hangs over a point of the world. UIOverheadSystem creates, shows and places it.
class UIOverheadElement : public Component {
public:
    virtual void Init();
    virtual void Show();
    virtual void Hide();
    void HideImmediately();

    Rectangle& BaseRectTransform() const { return *_baseRectTransform; } // what is shown and placed

    int Layer() const { return _layer; } // selects its canvas; an unknown layer uses the HUD's

    bool ShouldBeShown() const { return _shouldBeShown; } // true from the start of the show animation

    bool IsShown() const { return _isShown; } // true until the hide animation ends

    bool IsVisible() const { return _shouldBeShown || _isShown; }

    static void Describe(Describer<UIOverheadElement>& type) {
        type.Fields<&UIOverheadElement::_baseRectTransform, &UIOverheadElement::_layer>().Optional<&UIOverheadElement::_animation>();
    }

protected:
    bool _shouldBeShown = true, _isShown = true; // a widget that overrides Init, Show and Hide must set these itself

private:
    Ref<Rectangle> _baseRectTransform;
    Ref<UIOverheadAnimation> _animation;
    int _layer = 1;

    Vector3 _localScaleBackup;
    Tween _tween;
};

} // namespace Vantor
