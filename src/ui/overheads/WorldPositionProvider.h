#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"

namespace Vantor {

// The world position of an overhead widget: a fixed point, or an object plus an offset.
class WorldPositionProvider {
public:
    static constexpr Vector3 Nowhere{100000}; // never on the screen

    WorldPositionProvider() = default; // gives Nowhere

    WorldPositionProvider(Vector3 point) : _offset(point) {}

    WorldPositionProvider(const Object& pivot, Vector3 offset = {}) : _pivot(const_cast<Object&>(pivot)), _offset(offset) {}

    Vector3 WorldPosition() const { // Nowhere once the object is destroyed
        if (_pivot) return _pivot->Position() + _offset;
        return _pivot.Identity() ? Nowhere : _offset;
    }

private:
    Ref<Object> _pivot;
    Vector3 _offset = Nowhere;
};

} // namespace Vantor
