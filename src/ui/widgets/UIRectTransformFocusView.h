#pragma once

#include "core/Core.h"
#include "platform/base/Tables.h"
#include "platform/ui/Canvas.h"

namespace Vantor {

// Dims the screen and lifts a tutorial's subject above the dimming, so that only it stays bright and touchable.
class UIRectTransformFocusView final : public Component {
public:
    void Init() { _focusBackgroundPanel->SetActive(false); }

    void Focus(Rectangle& root);
    void Stop(Rectangle& root);
    void StopAll();

    static void Describe(Describer<UIRectTransformFocusView>& type) { type.Fields<&UIRectTransformFocusView::_focusBackgroundPanel>(); }

private:
    struct FocusContext { // the components added to lift a rectangle
        Ref<Platform::Canvas> Canvas;
        Ref<PointerRaycaster> Raycaster;
    };

    static void Lower(const FocusContext& context);

    Ref<Canvas> _focusBackgroundPanel;
    OrderedMap<Ref<Rectangle>, FocusContext> _focusContexts;
};

} // namespace Vantor
