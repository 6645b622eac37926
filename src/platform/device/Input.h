#pragma once

#include "platform/math/Math.h"

#include <cstdint>
#include <span>
#include <string_view>

namespace Vantor::Platform {

enum class TouchPhase : uint8_t { Began, Moved, Still, Ended };

struct Touch {
    int Id = 0; // fingers count from 0; the mouse has ids of its own
    Vector2 Position; // pixels from the lower left
    TouchPhase Phase = TouchPhase::Began;
};

// clang-format off
enum class Key : uint16_t {
    A = 'a', B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Digit1 = '1', Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    F1 = 256, F2, F3, F4, F5, F6,
    Keypad1 = 272, Keypad2, Keypad3, Keypad4, Keypad5, Keypad6,
    LeftControl = 288, Escape, Enter, Space, Up, Down, Left, Right
};
// clang-format on

// A snapshot of touches, mouse and keys, taken at the start of each frame.
struct Input {
    static constexpr int LeftButton = -1, RightButton = -2; // the mouse, as ids of touches

    static std::span<const Touch> Touches(); // fingers only, oldest first
    static std::span<const Touch> Pointers(); // fingers and mouse buttons, for the UI
    static inline bool MultiTouch = true; // off: only the first finger exists

    // The first finger or the left button, whichever came first. After release it keeps its last position.
    static Vector2 Pointer();
    static bool WentDown();

    static bool KeyWentDown(Key key);
    static bool IsKeyHeld(Key key);
    static std::string_view Typed(); // this frame's text, with "\b" for Backspace and a newline for Enter

    // The window, tests and steering keys queue input here for the next snapshot. A touch put as `Still` counts as a move.
    static void Put(Touch touch);
    static void Put(Key key, bool held);
    static void PutText(std::string_view typed);

    static void TakeSnapshot(); // once a frame, with the clock
};

} // namespace Vantor::Platform
