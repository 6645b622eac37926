#pragma once

#include "core/Core.h"
#include "platform/base/Tables.h"
#include "platform/ui/Canvas.h"

namespace Vantor {

// Dims the screen and lifts what a tutorial speaks of above it: only that stays bright and can be touched.
class UIRectTransformFocusView final : public Component {
public:
    void Init() { _focusBackgroundPanel->SetActive(false); }

    void Focus(Rectangle& root);
    void Stop(Rectangle& root);
    void StopAll();

    static void Describe(Describer<UIRectTransformFocusView>& type) { type.Fields<&UIRectTransformFocusView::_focusBackgroundPanel>(); }

private:
    struct FocusContext { // what lifts it
        Ref<Platform::Canvas> Canvas;
        Ref<PointerRaycaster> Raycaster;
    };

    static void Lower(const FocusContext& context);

    Ref<Canvas> _focusBackgroundPanel;
    OrderedMap<Ref<Rectangle>, FocusContext> _focusContexts;
};

} // namespace Vantor
