#pragma once

#include "platform/data/Node.h"

#include <span>
#include <string_view>

namespace Vantor::Platform {

class Type;

// In an object's record, keys that start with a lower-case letter belong to the object; the others name its components.
bool IsComponentKey(const Node& key);
const Type* FindComponentKind(std::string_view key); // among the kinds added for Component
std::span<const Node> PartsIn(const Node& key); // several components of one kind are written as a list of records

} // namespace Vantor::Platform
