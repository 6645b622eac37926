#pragma once

#include "core/Core.h"
#include "core/persistence/ResourceType.h"
#include "platform/math/Math.h"

#include <vector>

namespace Vantor {

// A pose and a scale relative to another object.
struct TransformVectors {
    Vector3 Position, Rotation; // m; degrees
    Vector3 Scale{1};
};

// Where carried items sit, relative to the character's cargo point.
struct HaulerConfig {
    struct HaulingItemPlacement {
        Vantor::ResourceType ResourceType = Vantor::ResourceType::Dollar;
        std::vector<TransformVectors> Placement; // by height in the stack
    };

    std::vector<HaulingItemPlacement> HaulingItems;

    const HaulingItemPlacement* GetHaulingItemConfig(ResourceType type) const {
        return FindBy(HaulingItems, type, &HaulingItemPlacement::ResourceType);
    }
};

} // namespace Vantor
