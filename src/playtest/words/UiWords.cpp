#include "playtest/words/Words.h"

#include "core/Core.h"
#include "platform/base/Text.h"
#include "platform/device/Input.h"
#include "platform/time/Clock.h"
#include "playtest/player/Gestures.h"
#include "playtest/player/Screen.h"
#include "playtest/runner/ScriptRunner.h"
#include "playtest/words/PlayerWords.h"
#include "ui/widgets/ButtonKey.h"
#include "ui/widgets/TouchPlace.h"

namespace Vantor {

// Taps the named control as soon as it can be touched and has stopped moving.
Routine TapControl(std::string name) {
    constexpr float Patience = 3; // s
    constexpr float LongestMove = 0.5f; // s: a window that is still opening is waited for, a button that keeps moving is not
    Vector2 place(-1);
    for (double end = Clock::RealTime() + Patience, moveEnd = end;; co_await NextFrame()) {
        const Control* found = Screen::FindControl(name);
        if (!found && Clock::RealTime() > end) throw InvalidData(Format("nothing that could be tapped is named {0}", name));
        if (!found) continue;
        moveEnd = std::min(moveEnd, Clock::RealTime() + LongestMove);
        Vector2 before = std::exchange(place, *FindTouchPlace(found->GetObject()));
        if (Distance(before, place) < 0.1f || Clock::RealTime() > moveEnd) break;
    }
    Input::Put({Input::LeftButton, place, TouchPhase::Began});
    co_await Frames(3);
    Input::Put({Input::LeftButton, place, TouchPhase::Ended});
    co_await Frames(2);
}

// Presses and releases a key by its name: "Enter", "Escape", "Down".
static Routine PressKey(std::string name) {
    std::optional<Key> key = ValueOf<Key>(name);
    if (!key) throw InvalidData(Format("there is no key {0}", name));
    if (*key == Key::Enter) Input::PutText("\n");
    co_await HoldKey(*key);
}

void AddUiWords() {
    ScriptRunner::AddCommand("tap", TapControl);
    ScriptRunner::AddCommand("key", PressKey);
    ScriptRunner::AddCommand("type", [](std::string text) -> Routine { // replaces the text of the focused field
        Input::PutText(std::string(20, '\b') + text);
        co_await Frames(2);
    });
}

} // namespace Vantor
