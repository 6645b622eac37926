#pragma once

#include "core/Core.h"
#include "core/persistence/ResourceType.h"
#include "platform/content/Content.h"

#include <string>
#include <vector>

namespace Vantor {

// What the clothes shops sell, and for how much: `Content::Only<ClothShopConfig>()`. Salvage values a cloth by it too.
struct ClothShopConfig {
    struct ClothItem {
        std::string Id; // of the cloth
        std::vector<ResourceAmount> Price; // all entries are paid; the card shows the first
    };

    std::vector<ClothItem> ClothItems;

    const ClothItem* TryFindItemWithId(std::string_view id) const { return FindBy(ClothItems, id, &ClothItem::Id); }
};

void Check(const ClothShopConfig& config, Problems& problems);

} // namespace Vantor
