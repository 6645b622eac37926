#pragma once

#include "platform/math/Math.h"

#include <cstdint>
#include <span>

namespace Vantor::Platform {

enum class TouchPhase : uint8_t { Began, Moved, Still, Ended };

struct Touch {
    int Id = 0;
    Vector2 Position;
    TouchPhase Phase = TouchPhase::Began;
}; // pixels from the lower left
enum class Key : uint16_t {
    A = 'a',
    B,
    C,
    D,
    E,
    F,
    G,
    H,
    I,
    J,
    K,
    L,
    M,
    N,
    O,
    P,
    Q,
    R,
    S,
    T,
    U,
    V,
    W,
    X,
    Y,
    Z,
    Digit1 = '1',
    F1 = 256,
    Keypad1 = 272,
    LeftControl = 288,
    Escape,
    Enter,
    Space,
    Up,
    Down,
    Left,
    Right
};

struct Input { // stands still within a frame
    static std::span<const Touch> Touches();
    static inline bool MultiTouch = true;
    static Vector2 Pointer();
    static bool IsHeld();
    static bool WentDown();
    static bool WentUp();
    static bool SecondaryWentDown(); // first finger or left button
    static bool KeyWentDown(Key key);
    static bool IsKeyHeld(Key key);
    static void Put(Touch touch);
    static void Put(Key key, bool held); // tests and replays: part of the next snapshot
};

} // namespace Vantor::Platform
