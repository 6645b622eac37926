#pragma once

#include "platform/ui/Rectangle.h"

#include <optional>
#include <span>

namespace Vantor {

using namespace Platform;

// Where the screen shows a point of the world, in pixels; nothing for one behind the camera.
std::optional<Vector2> SeenAt(Vector3 worldPoint);

// Says whether a widget of the HUD lies over one of these places on the screen.
bool CoversAny(const Rectangle& widget, std::span<const Vector2> pixels);

} // namespace Vantor
