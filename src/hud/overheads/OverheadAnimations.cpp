/*
 * Shows and hides overheads by playing clips. The transition class holds one such animation for
 * each look and passes calls on to the current one. It remembers whether it is shown, so a change
 * of look can hide the old one and show the new one at once, or merely switch the choice while
 * hidden.
 */
#include "hud/overheads/OverheadAnimations.h"

#include "platform/ui/Layout.h"

namespace Vantor {

Tween UIOverheadScaleFadeElementsAnimation::CreateShowTween(Rectangle&, Vector3) {
    _hiding.Kill(); // or it would switch the object off again
    SetActive(true);
    // The object has to be active and its layout up to date before the clip starts to move its
    // parts.
    RebuildLayout(Rectangle::Of(*this));
    return _tweenSequenceController->Play("Show");
}

Tween UIOverheadScaleFadeElementsAnimation::CreateHideTween(Rectangle&, Vector3) {
    // The tween is kept so that a Show during the clip can kill it. The object goes inactive only
    // when the clip has ended.
    return _hiding = _tweenSequenceController->Play("Hide").OnComplete(*this, [this] { SetActive(false); });
}

void UIOverheadScaleFadeElementsAnimation::HideImmediately() {
    SetActive(false);
    _tweenSequenceController->PlayImmediately("Hide");
}

void UIOverheadTransitionAnimation::HideImmediately() {
    for (const AnimationPair& pair : _animationsPairs) pair.OverheadAnimation->HideImmediately();
}

UIOverheadAnimation* UIOverheadTransitionAnimation::GetByType(TypeOverhead type) const {
    const AnimationPair* pair = FindBy(_animationsPairs, type, &AnimationPair::Key);
    return pair ? pair->OverheadAnimation.Get() : nullptr;
}

void UIOverheadTransitionAnimation::ActiveByType(TypeOverhead type) {
    UIOverheadAnimation* next = GetByType(type);
    if (next == _currentAnimation.Get()) return;
    // Copied first, because HideInternal clears the flag and the new look would then not be shown.
    bool isShown = _isShown;
    if (_currentAnimation && isShown) HideInternal();
    _currentAnimation = next;
    if (isShown) ShowInternal();
}

Tween UIOverheadTransitionAnimation::ShowInternal() {
    _isShown = true;
    return Current().CreateShowTween(Rectangle::Of(*this), Vector3(1));
}

Tween UIOverheadTransitionAnimation::HideInternal() {
    _isShown = false;
    return Current().CreateHideTween(Rectangle::Of(*this), Vector3(1));
}

// Defaults to the regular look.
UIOverheadAnimation& UIOverheadTransitionAnimation::Current() {
    // Needs a pair for Regular as long as no other look has been chosen.
    if (!_currentAnimation) _currentAnimation = GetByType(TypeOverhead::Regular);
    return *_currentAnimation;
}

} // namespace Vantor
