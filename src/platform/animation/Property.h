#pragma once

#include "platform/base/Ref.h"
#include "platform/math/Math.h"

#include <string>
#include <string_view>

namespace Vantor::Platform {

class Component;
class Object;
struct TypeField;

// Moves one number of a thing: `Property` is `at.y`, `turn.y`, `scale`, `active`, or a component's: `AlphaGroup.Alpha`,
// `MeshRenderer.Size.x`.
struct PropertyTrack {
    std::string Path = "."; // from the object that plays it
    std::string Property;
    Curve Value;
};

class Property {
public:
    Property(Object& from, std::string_view path, std::string_view name); // KeyNotFound: there is none

    void Write(float value); // nothing, once the thing is gone

    float Default() const { return _default; } // what was there in the beginning

private:
    enum class Own { Not, At, Turn, Scale, Active };

    float Read() const;

    Ref<Object> _object;
    Ref<Component> _part;
    const TypeField* _field = nullptr;
    Own _own = Own::Not;
    int _axis = -1; // all of them
    float _default = 0;
};

} // namespace Vantor::Platform
