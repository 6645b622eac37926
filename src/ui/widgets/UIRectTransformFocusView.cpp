/*
 * Each focused rectangle gets a canvas of its own, ordered one above the background panel, and a
 * raycaster; `_focusContexts` remembers both until Stop or StopAll removes them. The panel stays
 * active as long as one rectangle is still focused.
 */
#include "ui/widgets/UIRectTransformFocusView.h"

namespace Vantor {

void UIRectTransformFocusView::Focus(Rectangle& root) {
    // A repeated call would otherwise add a second canvas.
    if (_focusContexts.Contains(root)) return;
    _focusBackgroundPanel->SetActive(true);
    auto& canvas = root.GetObject().Add<Canvas>();
    canvas.SetOrder(_focusBackgroundPanel->Order() + 1);
    _focusContexts.Add(root, FocusContext{canvas, root.GetObject().Add<PointerRaycaster>()});
}

void UIRectTransformFocusView::Lower(const FocusContext& context) {
    if (context.Raycaster) context.Raycaster->RemoveNow();
    if (context.Canvas) context.Canvas->RemoveNow();
}

void UIRectTransformFocusView::Stop(Rectangle& root) {
    if (!_focusContexts.Contains(root)) return;
    Lower(_focusContexts.Take(root));
    _focusBackgroundPanel->SetActive(!_focusContexts.empty());
}

void UIRectTransformFocusView::StopAll() {
    for (const auto& entry : _focusContexts) Lower(entry.Value);
    _focusContexts.clear();
    _focusBackgroundPanel->SetActive(false);
}

} // namespace Vantor
