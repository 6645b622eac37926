#pragma once

#include "platform/animation/Animator.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Controls.h"
#include "ui/root/UIElement.h"

#include <vector>

// Forces one tap: UIBlockerTutorial covers the whole UI except one lifted control, and UITapTutorial points a thumb at it.
namespace Vantor {

class UIBlockerTutorial final : public UIElement {
public:
    void Show() { SetActive(true); }

    void Hide(bool isDispose); // isDispose: also drops the lifted controls
    void AddInteractive(Object& target); // lifts it above the blocker
    void RemoveInteractive(Ref<Object> target);
    void Dispose();

    void OnCreated() override;

    static void Describe(Describer<UIBlockerTutorial>&) {}

private:
    struct Interactive {
        Ref<Object> Target;
        Ref<Canvas> Sheet;
        Ref<PointerRaycaster> Raycaster;

        void Drop() const;
    };

    std::vector<Interactive> _interactivies;
};

// The thumb follows its target and shows only while the target does. It is never the target's child, so it survives the target.
class UITapTutorial final : public UIElement {
public:
    void Show(Object& target, bool immediately);
    void SetTarget(Object& target);
    void Hide(bool immediately);

    Object* Target() const { return _target.Get(); }

    void OnCreated() override;
    void OnLateFrame() override;

    static void Describe(Describer<UITapTutorial>& type) {
        type.Fields<&UITapTutorial::_group, &UITapTutorial::_thumbTransform, &UITapTutorial::_thumbAnimator>();
    }

private:
    Ref<AlphaGroup> _group;
    Ref<Object> _thumbTransform;
    Ref<Animator> _thumbAnimator;
    Ref<Object> _target;
};

// Shows the thumb on the target and keeps the button above the blocker until it is pressed. A routine that is stopped takes both back.
Routine WaitTapTutorial(Ref<Button> button, Ref<Object> tapTarget);

} // namespace Vantor
