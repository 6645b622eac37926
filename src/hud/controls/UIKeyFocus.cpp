#include "hud/controls/UIKeyFocus.h"

#include "hud/input/RawInput.h"
#include "platform/device/Input.h"
#include "platform/device/Window.h"
#include "ui/widgets/TouchPlace.h"

#include <cmath>
#include <limits>

namespace Vantor {

static Vector2 PressedArrow() {
    auto pressed = [](Key key) { return float(Input::KeyWentDown(key)); };
    return {pressed(Key::Right) - pressed(Key::Left), pressed(Key::Up) - pressed(Key::Down)};
}

void UIKeyFocus::OnFrame() {
    bool isFingerDown = Input::WentDown() && !_touch;
    if (isFingerDown || (_focused && !FindTouchPlace(_focused->GetObject()))) _focused = nullptr;
    Vector2 arrow = PressedArrow();
    if (arrow != Vector2() && !TextField::AnyFocused() && !Services::Get<RawInput>().CanSteer()) MoveFocus(arrow);
    Touch();
    ShowFrame();
}

// Before the focus leaves a list, the list scrolls to its end; the next press finds what has come into sight.
void UIKeyFocus::MoveFocus(Vector2 way) {
    constexpr float Step = 0.25f, Moved = 0.001f; // of the list's hidden part
    auto listOf = [](Control* control) { return control ? control->GetObject().FindUp<ScrollView>(Inactive::Skip) : nullptr; };
    Control* next = FindNext(way);
    if (ScrollView* list = listOf(_focused.Get()); list && (next == _focused.Get() || listOf(next) != list)) {
        Vector2 before = list->Normalized();
        list->SetNormalized(before + way * Step);
        if ((list->Normalized() - before).Length() > Moved) return;
    }
    _focused = next;
}

// The nearest control in that direction; sideways distance counts double. Without a focus, the search starts at the top of the screen.
Control* UIKeyFocus::FindNext(Vector2 way) const {
    std::optional<Vector2> now = _focused ? FindTouchPlace(_focused->GetObject()) : std::nullopt;
    float weight = now ? 2 : 1;
    if (!now) way = {0, -1};
    Vector2 from = now.value_or(Vector2(0.5f, 1) * Window::Current().PixelSize()), aside(way.y, way.x);
    Control* best = _focused.Get();
    float least = std::numeric_limits<float>::infinity();
    for (Control* control : FindTouchable()) {
        Vector2 step = *FindTouchPlace(control->GetObject()) - from;
        float ahead = Dot(step, way), distance = ahead + weight * std::abs(Dot(step, aside));
        if (ahead < 1 || distance >= least) continue;
        best = control;
        least = distance;
    }
    return best;
}

void UIKeyFocus::Touch() {
    if (_focused && !_touch && Input::KeyWentDown(Key::Space)) {
        _touch = FindTouchPlace(_focused->GetObject()); // none if its list has just scrolled it away
        if (_touch) Input::Put({Input::LeftButton, *_touch, TouchPhase::Began});
    } else if (_touch && !Input::IsKeyHeld(Key::Space)) {
        Input::Put({Input::LeftButton, *_touch, TouchPhase::Ended});
        _touch.reset();
    }
}

void UIKeyFocus::ShowFrame() {
    constexpr float Gap = 20; // canvas units
    _frame->SetEnabled(bool(_focused));
    if (!_focused) return;
    auto corners = Rectangle::Of(*_focused).WorldCorners();
    _frame->GetObject().SetPosition((corners[0] + corners[2]) / 2);
    Rectangle::Of(*_frame).SetSize(Rectangle::Of(*_focused).Size() + Vector2(Gap));
}

} // namespace Vantor
