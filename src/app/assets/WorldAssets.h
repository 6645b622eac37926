/*
 * Plain records that link a resource type, a respect rank, a gang or a business id to the sprites,
 * titles and colours that show it. Ranks are found by their position in a vector, the others by
 * key in an ordered map. The sprites are shared and const, so several bindings can hold the same
 * image and none can change it.
 */
#pragma once

#include "bandits/GangType.h"
#include "core/Core.h"
#include "economy/ResourceType.h"
#include "platform/base/Tables.h"
#include "platform/math/Math.h"

#include <memory>
#include <string>
#include <vector>

namespace Vantor::Platform {
struct Sprite;
}

// What the things of the world are called and look like in the interface. A key that is missing throws.
namespace Vantor {

struct ResourceAssets {
    struct TypeBinding {
        std::shared_ptr<const Sprite> WhiteOutlineSprite;
        std::shared_ptr<const Sprite> BlackOutlineSprite;
        std::shared_ptr<const Sprite> OverheadSprite;
        std::shared_ptr<const Sprite> SmallBlackOutlineSprite;
    };

    OrderedMap<ResourceType, TypeBinding> TypeBindings;
    std::shared_ptr<const Sprite> KeySprite;
};

struct RespectAssets {
    struct RankBinding {
        std::string Title;
        std::string ShortTitle;
        std::shared_ptr<const Sprite> EnabledIconSprite;
        std::shared_ptr<const Sprite> DisabledIconSprite;
        std::shared_ptr<const Sprite> StrokeSprite;
    };

    std::vector<RankBinding> RankBindings; // by rank
};

struct GangAssets {
    struct GangBinding {
        std::shared_ptr<const Sprite> IconSprite;
        Color LabelColor;
    };

    OrderedMap<GangType, GangBinding> GangBindings;
};

struct BusinessAssets {
    struct IdBinding {
        std::shared_ptr<const Sprite> MapIconDetailSprite;
        std::string Title;
    };

    // The key is free text, not an enum, so a misspelt id still compiles and fails only when it is
    // looked up.
    OrderedMap<std::string, IdBinding> IdBindings;
};

} // namespace Vantor
