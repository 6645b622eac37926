#pragma once

#include "core/Core.h"
#include "platform/base/Tables.h"

#include <memory>
#include <string>

namespace Vantor::Platform {
struct Sprite;
}

namespace Vantor {

// The title and map icon of each business. A missing key throws.
struct BusinessAssets {
    struct IdBinding {
        std::shared_ptr<const Sprite> MapIconDetailSprite;
        std::string Title;
    };

    OrderedMap<std::string, IdBinding> IdBindings;
};

} // namespace Vantor
