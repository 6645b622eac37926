#pragma once

#include "core/Core.h"
#include "platform/data/Content.h"

namespace Vantor {

// What must hold for the lanes, lights and walks of one level's parts. The main part comes first.
void CheckStreets(std::span<const BuiltScene* const> parts, Problems& problems);

} // namespace Vantor
