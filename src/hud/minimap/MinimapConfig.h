#pragma once

#include "core/Core.h"
#include "platform/base/Tables.h"
#include "platform/look/Material.h"

#include <memory>
#include <string>

namespace Vantor {

class MinimapIcon;

// The minimap's place icons and colors.
struct MinimapConfig {
    const MinimapIcon* HomeMinimapIcon = nullptr;
    const MinimapIcon* ShopMinimapIcon = nullptr;

    // The plan of the level that the icons lie on
    std::shared_ptr<Material> PlanMaterial;
    OrderedMap<std::string, Color> GroundColors; // by the ground's material; other ground shows the background
    Color RoadColor, HouseColor;
};

} // namespace Vantor
