#pragma once

#include "platform/math/Math.h"
#include "platform/scene/Object.h"
#include "platform/ui/Controls.h"

#include <functional>
#include <optional>
#include <string_view>
#include <vector>

namespace Vantor {

// Queries for what a finger could touch. Positions are in pixels.

bool IsOnTop(const Platform::Object& widget, Platform::Vector2 place); // whether nothing covers it at that position
std::optional<Platform::Vector2> FindTouchPlace(const Platform::Object& widget); // its middle; empty if hidden or covered

// The controls on the screen that would react; only the wanted ones, if there is such a wish.
std::vector<Platform::Control*> FindTouchable(const std::function<bool(const Platform::Control&)>& isWanted = {});

} // namespace Vantor
