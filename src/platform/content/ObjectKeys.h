#pragma once

#include "platform/data/Node.h"

#include <memory>
#include <string_view>
#include <vector>

namespace Vantor::Platform {

class Object;
class Reading;
class Type;

// An object key that another platform module defines: `box`, and on a canvas `at`, `offset`, `size`, `fill`.
struct ObjectKey {
    std::string_view Name;
    std::vector<const Type*> Components; // added to the object at the key's position, unless it has them
    void (*Read)(Object& object, const Node& value, Reading& reading); // writes the value into those components, also on a template copy
    bool (*Takes)(const Node& value) = nullptr; // if several modules share the name: whether this key takes the value
};

void AddObjectKey(ObjectKey key); // call it once, from the module's set-up

// Registers the loader for members of type std::shared_ptr<T> or <const T>: sprites, meshes, sounds, materials. The loader returns null for
// an unknown name, which is reported as a content mistake.
void AddResource(const Type& kind, std::shared_ptr<void> (*find)(std::string_view name));

} // namespace Vantor::Platform
