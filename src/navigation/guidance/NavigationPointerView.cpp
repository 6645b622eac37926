/*
 * Plays a marker's entry effect and then its loop, and on hiding swaps the loop for the exit
 * effect. Without an entry or exit effect, that routine does not wait. OnPrepared has to come
 * first, as it saves the scales that SetAreaRadius needs.
 */
#include "navigation/guidance/NavigationPointerView.h"

namespace Vantor {

void NavigationPointerView::OnPrepared() {
    if (_inFx) _inFx->SetActive(false);
    if (_outFx) _outFx->SetActive(false);
    for (const Ref<Object>& root : _areaScaleRoots) _areasScaleBackup.push_back(root->LocalScale());
    _loopFx->SetActive(false);
}

Routine NavigationPointerView::ShowRoutine() {
    _isHidden = false;
    if (_inFx) {
        _inFx->SetActive(true);
        _inFx->Play();
        co_await Seconds(_inDuration);
        _inFx->SetActive(false);
    }
    _loopFx->SetActive(!_isHidden); // it may have been hidden during its entry
}

Routine NavigationPointerView::HideRoutine() {
    _isHidden = true;
    _loopFx->SetActive(false);
    if (!_outFx) co_return;
    _outFx->SetActive(true);
    _outFx->Play();
    co_await Seconds(_outDuration);
}

void NavigationPointerView::SetAreaRadius(float radius) {
    // Starts from the saved scale, so repeated calls do not multiply up: a radius of 3 gives 6
    // times the original.
    for (size_t i = 0; i < _areaScaleRoots.size(); ++i) _areaScaleRoots[i]->SetLocalScale(_areasScaleBackup[i] * (2 * radius));
}

void NavigationPointerView::SetPointerYOffset(float yOffset) { _pointerItem->SetPosition(_pointerItem->Position() + WorldUp * yOffset); }

} // namespace Vantor
