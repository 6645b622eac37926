#pragma once

#include "core/Core.h"
#include "core/persistence/ResourceType.h"
#include "platform/base/Tables.h"

#include <memory>

namespace Vantor::Platform {
struct Sprite;
}

namespace Vantor {

class UIRewardItem;

// The icons of each resource. A missing key throws.
struct ResourceAssets {
    struct TypeBinding {
        std::shared_ptr<const Sprite> WhiteOutlineSprite;
        std::shared_ptr<const Sprite> BlackOutlineSprite;
        std::shared_ptr<const Sprite> OverheadSprite;
        std::shared_ptr<const Sprite> SmallBlackOutlineSprite;
    };

    OrderedMap<ResourceType, TypeBinding> TypeBindings;
    std::shared_ptr<const Sprite> KeySprite;
    const UIRewardItem* UIRewardItemPrefab = nullptr;
};

} // namespace Vantor
