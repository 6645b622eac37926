#pragma once

#include "platform/math/Math.h"
#include "platform/scene/Object.h"
#include "platform/ui/Controls.h"

#include <optional>
#include <string_view>
#include <vector>

namespace Vantor {

// What a finger would meet. Places are pixels.

bool IsOnTop(const Platform::Object& widget, Platform::Vector2 place); // nothing else lies above it there
std::optional<Platform::Vector2> FindTouchPlace(const Platform::Object& widget); // its middle; none: it isn't there, or is covered

std::vector<Platform::Control*> FindTouchable(); // every control on the screen that would react

} // namespace Vantor
