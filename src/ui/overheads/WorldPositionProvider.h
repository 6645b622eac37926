#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"

namespace Vantor {

// Where in the world a widget hangs: at a point, or over a thing and with it.
class WorldPositionProvider {
public:
    static constexpr Vector3 Nowhere{100000}; // never on the screen

    WorldPositionProvider() = default; // nowhere yet

    WorldPositionProvider(Vector3 point) : _offset(point) {}

    WorldPositionProvider(const Object& pivot, Vector3 offset = {}) : _pivot(const_cast<Object&>(pivot)), _offset(offset) {}

    Vector3 WorldPosition() const { // a thing that is gone is nowhere
        if (_pivot) return _pivot->Position() + _offset;
        return _pivot.Identity() ? Nowhere : _offset;
    }

private:
    Ref<Object> _pivot;
    Vector3 _offset = Nowhere;
};

} // namespace Vantor
