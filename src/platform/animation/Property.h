#pragma once

#include "platform/base/Ref.h"
#include "platform/math/Math.h"

#include <string>
#include <string_view>

namespace Vantor::Platform {

class Component;
class Object;
struct TypeField;

// Animates one number. `Property` is an object's `at.y`, `turn.y`, `scale` or `active`, or a component's field: `AlphaGroup.Alpha`,
// `MeshRenderer.Size.x`.
struct PropertyTrack {
    std::string Path = "."; // relative to the object that plays it
    std::string Property;
    Curve Value;
};

// Writes the number that a PropertyTrack names.
class Property {
public:
    Property(Object& from, std::string_view path, std::string_view name); // throws KeyNotFound if there is none

    void Write(float value); // does nothing once the target is destroyed

    float Default() const { return _default; } // the value before the animation

private:
    enum class Own { Not, At, Turn, Scale, Active };

    float Read() const;

    Ref<Object> _object;
    Ref<Component> _part;
    const TypeField* _field = nullptr;
    Own _own = Own::Not;
    int _axis = -1; // -1: all axes
    float _default = 0;
};

} // namespace Vantor::Platform
