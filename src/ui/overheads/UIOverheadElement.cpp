/*
 * Runs the show and hide animations of an overhead widget and tracks its state in two flags.
 * _shouldBeShown changes when an animation starts, _isShown when it completes.
 */
#include "ui/overheads/UIOverheadElement.h"

namespace Vantor {

void UIOverheadElement::Init() {
    // Taken before any animation changes the scale, as both tweens are built from it.
    _localScaleBackup = _baseRectTransform->GetObject().LocalScale();
    _animation->HideImmediately();
}

void UIOverheadElement::Show() {
    if (_shouldBeShown) return;
    _shouldBeShown = true;
    // A hide still in progress would otherwise deactivate the widget when it completes.
    _tween.Kill();
    _baseRectTransform->SetActive(true);
    _tween =
        _animation->CreateShowTween(*_baseRectTransform, _localScaleBackup).BoundTo(*this).OnComplete(*this, [this] { _isShown = true; });
}

void UIOverheadElement::Hide() {
    if (!_shouldBeShown) return;
    _shouldBeShown = false;
    _tween.Kill();
    _tween = _animation->CreateHideTween(*_baseRectTransform, _localScaleBackup).BoundTo(*this).OnComplete(*this, [this] {
        _baseRectTransform->SetActive(false);
        _isShown = false;
    });
}

void UIOverheadElement::HideImmediately() {
    if (!_isShown) return;
    _shouldBeShown = _isShown = false;
    _tween.Kill();
    _baseRectTransform->SetActive(false);
}

} // namespace Vantor
