#pragma once

#include "platform/math/Math.h"
#include "platform/scene/Object.h"

#include <optional>
#include <string_view>

namespace Vantor {

// Where a finger can touch a thing of the interface: the pixels of its middle. None: it isn't there, or something else lies above it.
std::optional<Platform::Vector2> FindTouchPlace(const Platform::Object& widget);

// The same for a control by its name, or by some of the names above it, too: "shop_view/closeButton".
std::optional<Platform::Vector2> FindTouchPlace(std::string_view path);

} // namespace Vantor
