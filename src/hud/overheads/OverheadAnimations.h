#pragma once

#include "ui/overheads/UIOverheadElement.h"
#include "ui/tweening/TweenSequenceController.h"

#include <vector>

namespace Vantor {

// Shows and hides an overhead, or one look of it, by the clips "Show" and "Hide". Not used in this city.
class UIOverheadScaleFadeElementsAnimation final : public UIOverheadAnimation {
public:
    Tween CreateShowTween(Rectangle& baseRectTransform, Vector3 localScaleBackup) override;
    Tween CreateHideTween(Rectangle& baseRectTransform, Vector3 localScaleBackup) override;
    void HideImmediately() override;

    static void Describe(Describer<UIOverheadScaleFadeElementsAnimation>& type) {
        type.Fields<&UIOverheadScaleFadeElementsAnimation::_tweenSequenceController>();
    }

private:
    Ref<TweenSequenceController> _tweenSequenceController;
    Tween _hiding;
};

enum class TypeOverhead { Regular, Timer };

// For an overhead with several looks, of which one is current. Not used in this city.
class UIOverheadTransitionAnimation final : public UIOverheadAnimation {
public:
    struct AnimationPair {
        TypeOverhead Key = TypeOverhead::Regular;
        Ref<UIOverheadScaleFadeElementsAnimation> OverheadAnimation;
    };

    Tween CreateShowTween(Rectangle&, Vector3) override { return ShowInternal(); }

    Tween CreateHideTween(Rectangle&, Vector3) override { return HideInternal(); }

    void HideImmediately() override;

    UIOverheadAnimation* GetByType(TypeOverhead type) const;
    void ActiveByType(TypeOverhead type); // while the overhead is shown, the old look goes and the new one comes
    Tween ShowInternal();
    Tween HideInternal();

    static void Describe(Describer<UIOverheadTransitionAnimation>& type) {
        type.Fields<&UIOverheadTransitionAnimation::_animationsPairs>();
    }

private:
    UIOverheadAnimation& Current();

    std::vector<AnimationPair> _animationsPairs;
    Ref<UIOverheadAnimation> _currentAnimation;
    bool _isShown = false;
};

} // namespace Vantor
