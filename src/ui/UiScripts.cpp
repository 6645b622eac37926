#include "ui/UiScripts.h"

#include "core/Core.h"
#include "devtools/scripts/ScriptRunner.h"
#include "platform/base/Text.h"
#include "platform/device/Input.h"
#include "platform/time/Clock.h"
#include "ui/widgets/TouchPlace.h"

namespace Vantor {

// As a finger would, as soon as it can: "tap settings_view/closeButton".
static Routine Tap(std::string name) {
    constexpr float Patience = 3; // s
    std::optional<Vector2> place;
    for (double end = Clock::RealTime() + Patience; !(place = FindTouchPlace(name)); co_await NextFrame())
        if (Clock::RealTime() > end) throw InvalidData(Format("nothing that could be tapped is named {0}", name));
    Input::Put({Input::LeftButton, *place, TouchPhase::Began});
    co_await Frames(3);
    Input::Put({Input::LeftButton, *place, TouchPhase::Ended});
    co_await Frames(2);
}

void AddUiScripts() {
    ScriptRunner::AddCommand("tap", Tap);
    ScriptRunner::AddCommand("type", [](std::string text) -> Routine { // into the field that has the keys, in place of what is there
        Input::PutText(std::string(20, '\b') + text);
        co_await Frames(2);
    });
}

} // namespace Vantor
