#pragma once

#include "platform/scene/Object.h"

#include <cstdint>
#include <vector>

namespace Vantor::Platform {

enum PointerKind : uint8_t {
    PointerDown = 1,
    PointerUp = 2, // sent to the receiver of PointerDown, wherever the finger is by then
    PointerClick = 4, // down and up on the same thing, and no drag in between
    PointerExit = 8, // the finger left while it was pressed
    DragBegin = 16,
    DragMove = 32,
    DragEnd = 64
};

// Positions are in pixels from the lower left.
struct PointerEvent {
    int Pointer = 0; // the touch's id
    bool Secondary = false; // the mouse's right button
    Vector2 Position, Delta, PressedAt;
    Ref<Object> Pressed, Dragged;
};

// A component that receives pointer events on its object, and on children that do not handle that kind themselves.
class PointerListener {
public:
    virtual ~PointerListener() = default;
    virtual uint8_t Handles() const = 0; // a mask of PointerKind values
    virtual void OnPointer(PointerKind kind, PointerEvent& event) = 0;
};

void HitsAt(Vector2 pixels, std::vector<Object*>& into); // topmost first
Object* Send(PointerKind kind, Object& from, PointerEvent& event); // to it, or to the nearest parent that handles the kind

void DealOutTouches(); // once a frame, before the frame hooks

} // namespace Vantor::Platform
