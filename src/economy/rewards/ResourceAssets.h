#pragma once

#include "core/Core.h"
#include "core/persistence/ResourceType.h"
#include "platform/base/Tables.h"
#include "platform/base/Text.h"
#include "platform/data/Content.h"
#include "platform/data/Enums.h"

#include <memory>
#include <string>
#include <vector>

namespace Vantor::Platform {
struct Sprite;
}

namespace Vantor {

class UIRewardItem;

// The name and icons of each resource. A missing key throws.
struct ResourceAssets {
    struct TypeBinding {
        std::string Name; // as the player reads it, in the plural: "DOLLARS"
        std::string Source; // where the player finds it: "SMASH STEEL BOXES"; empty for what the city does not have
        std::vector<std::shared_ptr<const Sprite>> PaysFor; // signs of what the player buys with it, at most three
        std::shared_ptr<const Sprite> WhiteOutlineSprite;
        std::shared_ptr<const Sprite> BlackOutlineSprite;
        std::shared_ptr<const Sprite> OverheadSprite;
        std::shared_ptr<const Sprite> SmallBlackOutlineSprite;
    };

    OrderedMap<ResourceType, TypeBinding> TypeBindings;
    std::shared_ptr<const Sprite> KeySprite; // not used in this city
    const UIRewardItem* UIRewardItemPrefab = nullptr;
};

inline void Check(const ResourceAssets& assets, Problems& problems) {
    for (auto [type, name] : MembersOf<ResourceType>())
        if (const auto* binding = assets.TypeBindings.Find(type); !binding || binding->Name.empty())
            problems.Add("TypeBindings", Format("{0} has no {1}", name, binding ? "name" : "icons"));
}

} // namespace Vantor
