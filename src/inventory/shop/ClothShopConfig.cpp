/*
 * Compares the price list with the outfits in both directions and records each mismatch in
 * `problems`, carrying on after a failure. Both directions matter because the shop's cards are
 * built by walking the outfits and looking up each price: a cloth needs an entry on both sides to
 * be offered.
 */
#include "inventory/shop/ClothShopConfig.h"

#include "platform/base/Text.h"
#include "platform/content/Content.h"
#include "units/skin/ClothAssets.h"

namespace Vantor {

void Check(const ClothShopConfig& config, Problems& problems) {
    auto clothes = Content::All<ClothAssets>();
    for (const ClothShopConfig::ClothItem& item : config.ClothItems) {
        auto require = [&](bool holds, std::string_view fault) {
            if (!holds) problems.Add("ClothItems", Format("{0} {1}", item.Id, fault));
        };
        // A lookup by id yields one entry, so of two entries that share an id at least one gets
        // another's address back.
        require(config.TryFindItemWithId(item.Id) == &item, "is listed twice");
        require(!item.Price.empty(), "has no price");
        require(std::ranges::none_of(item.Price, [](ResourceAmount price) { return price.Amount < 0; }), "has a negative price");
        require(clothes.empty() || clothes.front()->GetClothOutfit(item.Id), "is in no outfit, so no shop would offer it");
    }
    for (const ClothAssets* assets : clothes)
        for (const ClothOutfit& outfit : assets->ClothOutfits)
            for (const std::string& id : outfit.ClothIds)
                if (!config.TryFindItemWithId(id)) problems.Add("ClothItems", id + " is in an outfit and has no price");
}

} // namespace Vantor
