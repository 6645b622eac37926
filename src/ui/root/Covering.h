#pragma once

#include "platform/ui/Rectangle.h"

namespace Vantor {

using namespace Platform;

// Says whether a widget of the HUD lies over a point of the world.
bool Covers(const Rectangle& widget, Vector3 worldPoint);

} // namespace Vantor
