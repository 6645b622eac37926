#pragma once

#include "platform/scene/Object.h"

#include <cstdint>
#include <vector>

namespace Vantor::Platform {

enum PointerKind : uint8_t {
    PointerDown = 1,
    PointerUp = 2,
    PointerClick = 4,
    PointerExit = 8,
    DragBegin = 16,
    DragMove = 32,
    DragEnd = 64
};

struct PointerEvent {
    int Pointer = 0;
    bool Secondary = false;
    Vector2 Position, Delta, PressedAt;
    Ref<Object> Pressed, Dragged;
}; // pixels

class PointerListener {
public:
    virtual ~PointerListener() = default;
    virtual uint8_t Handles() const = 0;
    virtual void OnPointer(PointerKind kind, PointerEvent& event) = 0;
};

void HitsAt(Vector2 pixels, std::vector<Object*>& into); // topmost first
Object* Send(PointerKind kind, Object& from, PointerEvent& event); // to it, or to the nearest parent that handles the kind

} // namespace Vantor::Platform
