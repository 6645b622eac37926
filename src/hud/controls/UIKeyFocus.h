#pragma once

#include "platform/ui/Controls.h"
#include "ui/root/UIElement.h"

#include <optional>

namespace Vantor {

// Keyboard control of windows: the arrow keys move the focus between buttons and the space bar taps. A frame marks the focus.
class UIKeyFocus final : public UIElement {
public:
    void OnFrame() override;

    static void Describe(Describer<UIKeyFocus>& type) { type.Fields<&UIKeyFocus::_frame>(); }

private:
    void MoveFocus(Vector2 way);
    Control* FindNext(Vector2 way) const;
    void Touch();
    void ShowFrame();

    Ref<Image> _frame;
    Ref<Control> _focused;
    std::optional<Vector2> _touch; // pixels; while the key is held
};

} // namespace Vantor
