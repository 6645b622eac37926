#pragma once

#include "core/Core.h"
#include "core/persistence/GangType.h"
#include "platform/base/Tables.h"
#include "platform/math/Math.h"

#include <memory>
#include <optional>

namespace Vantor::Platform {
struct Sprite;
}

namespace Vantor {

class MinimapIcon;

// The icon and color of each gang. A missing key throws.
struct GangAssets {
    struct GangBinding {
        std::optional<std::shared_ptr<const Sprite>> IconSprite;
        Color LabelColor; // not used in this city
        std::optional<const MinimapIcon*> AreaMinimapIconPrefab; // marks an area that the gang holds
    };

    OrderedMap<GangType, GangBinding> GangBindings;
};

} // namespace Vantor
