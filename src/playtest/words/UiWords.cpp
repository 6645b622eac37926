#include "playtest/words/Words.h"

#include "core/Core.h"
#include "platform/base/Text.h"
#include "platform/device/Input.h"
#include "platform/time/Clock.h"
#include "playtest/runner/ScriptRunner.h"
#include "ui/widgets/ButtonKey.h"
#include "ui/widgets/TouchPlace.h"

namespace Vantor {

// By its name, or by some of those above it, too: "shop_view/closeButton".
static bool IsNamed(const Object& object, std::string_view path) {
    size_t slash = path.rfind('/');
    if (object.Name() != path.substr(slash + 1)) return false;
    if (slash == path.npos) return true;
    for (const Object* above = object.Parent(); above; above = above->Parent())
        if (IsNamed(*above, path.substr(0, slash))) return true;
    return false;
}

static const Object* FindNamed(std::string_view path) {
    for (const Control* control : FindTouchable())
        if (IsNamed(control->GetObject(), path)) return &control->GetObject();
    return nullptr;
}

// As a finger would, as soon as it can.
static Routine Tap(std::string name) {
    constexpr float Patience = 3; // s
    constexpr float LongestMove = 0.5f; // s: a window that is still opening is waited for, a button that keeps moving is not
    Vector2 place(-1);
    for (double end = Clock::RealTime() + Patience, moveEnd = end;; co_await NextFrame()) {
        const Object* found = FindNamed(name);
        if (!found && Clock::RealTime() > end) throw InvalidData(Format("nothing that could be tapped is named {0}", name));
        if (!found) continue;
        moveEnd = std::min(moveEnd, Clock::RealTime() + LongestMove);
        Vector2 before = std::exchange(place, *FindTouchPlace(*found));
        if (Distance(before, place) < 0.1f || Clock::RealTime() > moveEnd) break;
    }
    Input::Put({Input::LeftButton, place, TouchPhase::Began});
    co_await Frames(3);
    Input::Put({Input::LeftButton, place, TouchPhase::Ended});
    co_await Frames(2);
}

// "Enter", "Escape", "Down": as a keyboard would tell it.
static Routine PressKey(std::string name) {
    int code = 0;
    while (NameOf(Key(code)) != name)
        if (++code == EnumEnd<Key>) throw InvalidData(Format("there is no key {0}", name));
    Input::Put(Key(code), true);
    if (Key(code) == Key::Enter) Input::PutText("\n");
    co_await Frames(3);
    Input::Put(Key(code), false);
    co_await Frames(3);
}

void AddUiWords() {
    ScriptRunner::AddCommand("tap", Tap);
    ScriptRunner::AddCommand("key", PressKey);
    ScriptRunner::AddCommand("type", [](std::string text) -> Routine { // into the field that has the keys, in place of what is there
        Input::PutText(std::string(20, '\b') + text);
        co_await Frames(2);
    });
}

} // namespace Vantor
