#pragma once

#include "platform/data/Node.h"

#include <span>
#include <string_view>

namespace Vantor::Platform {

class Type;

// How an object is written: keys with a small first letter are its own, the others name its components.
bool IsComponentKey(const Node& key);
const Type* FindComponentKind(std::string_view key); // among the kinds added for Component
std::span<const Node> PartsIn(const Node& key); // two components of a kind are a list of records

} // namespace Vantor::Platform
