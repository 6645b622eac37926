/*
 * Holds the sprites for each resource type, along with a check that finds types without an entry.
 * Feedback lines and flying icons look up their sprite here by type.
 */
#pragma once

#include "core/Core.h"
#include "core/persistence/ResourceType.h"
#include "platform/base/Tables.h"
#include "platform/base/Text.h"
#include "platform/content/Content.h"
#include "platform/data/Enums.h"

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
    std::shared_ptr<const Sprite> KeySprite; // not used in this city
    const UIRewardItem* UIRewardItemPrefab = nullptr;
};

// Walks the enum rather than the map, so a newly added resource type is reported by name until it
// gets a binding. Only the presence of the key is tested, not the sprites in it.
inline void Check(const ResourceAssets& assets, Problems& problems) {
    for (auto [type, name] : MembersOf<ResourceType>())
        if (!assets.TypeBindings.Contains(type)) problems.Add("TypeBindings", Format("{0} has no icons", name));
}

} // namespace Vantor
