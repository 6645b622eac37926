#include "ui/widgets/ButtonKey.h"

#include "platform/ui/Controls.h"
#include "ui/widgets/TouchPlace.h"
#include "ui/widgets/UIButton.h"

namespace Vantor {

// Clicks on release, so that a window opened by the click does not react to the same key press.
void ButtonKey::OnFrame() {
    auto& button = GetObject().Get<UIButton>();
    bool isTyped = TextField::AnyFocused() && _key != Key::Escape;
    if (Input::KeyWentDown(_key) && !isTyped && FindTouchPlace(GetObject())) {
        _isHeld = true;
        button.Press();
    } else if (_isHeld && !Input::IsKeyHeld(_key)) {
        _isHeld = false;
        button.Release();
        if (FindTouchPlace(GetObject())) button.Click(); // as with a finger: not if something has covered it meanwhile
    }
}

} // namespace Vantor
