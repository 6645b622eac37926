#pragma once

#include "core/Core.h"
#include "platform/look/Material.h"

#include <memory>
#include <optional>
#include <string_view>

namespace Vantor {

// Describes one icon of the world map. What is left empty is not shown.
struct MapIconSpecification {
    Vector2 MapCameraViewportPoint; // (0, 0) is the map's lower left corner, (1, 1) its upper right
    std::shared_ptr<const Sprite> PrimaryIconSprite{}, SecondaryIconSprite{};
    std::string_view Title{}; // a text of the content, which outlives the icon
    std::optional<float> RotationAngle{}; // degrees, counter-clockwise
    std::optional<int> CombatPower{};

    // Ignores the title and the combat power: a change of these alone does not replace a shown icon.
    bool operator==(const MapIconSpecification& other) const {
        return MapCameraViewportPoint == other.MapCameraViewportPoint && PrimaryIconSprite == other.PrimaryIconSprite &&
               SecondaryIconSprite == other.SecondaryIconSprite && RotationAngle == other.RotationAngle;
    }
};

} // namespace Vantor
