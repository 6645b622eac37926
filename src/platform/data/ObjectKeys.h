#pragma once

#include "platform/data/Node.h"

#include <memory>
#include <string_view>
#include <vector>

namespace Vantor::Platform {

class Object;
class Reading;
class Type;

// A key of an object that belongs to another part of the platform: `box`, and on a canvas `at`, `offset`, `size`, `fill`.
struct ObjectKey {
    std::string_view Name;
    std::vector<const Type*> Components; // an object with this key has them; they are added at the key's place, unless they are there
    void (*Read)(Object& object, const Node& value, Reading& reading); // writes the value into them; also over a copy of a template
    bool (*Takes)(const Node& value) = nullptr; // for a name that means something else to others too: is this value yours?
};

void AddObjectKey(ObjectKey key); // once, from the set-up of its part

// How a member of type std::shared_ptr<T>, also of const T, is found: a picture, mesh, sound, material, by the name of its file or record.
// None: there is no such thing, which is a mistake of the author's.
void AddResource(const Type& kind, std::shared_ptr<void> (*find)(std::string_view name));

} // namespace Vantor::Platform
