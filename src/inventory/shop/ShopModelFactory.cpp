/*
 * Turns the outfits, the price list, the wallet, the inventory and the player's level into plain
 * values for the window. The outfits lead: each becomes a set, and its cloth ids are looked up in
 * the price list. The results are copies, so a later change shows only when a new model is built.
 */
#include "inventory/shop/ShopModelFactory.h"

#include "core/persistence/ResourceService.h"
#include "core/utility/NumberExt.h"
#include "hud/feedback/ResourceAssets.h"
#include "inventory/InventoryItemFactory.h"
#include "inventory/InventoryService.h"
#include "player/progress/PlayerLevelUnlockService.h"
#include "units/skin/ClothAssets.h"

namespace Vantor {

// Returns the first match over all sets. The pointer leads into this model and dies when the model
// is replaced.
ClothShopItemModel* ClothShopModel::FindItem(std::string_view id) {
    for (auto& [title, items] : ClothSetsWithItems)
        if (ClothShopItemModel* item = FindBy(items, id, &ClothShopItemModel::Id)) return item;
    return nullptr;
}

ClothShopModel ShopModelFactory::CreateClothShopModel(float priceCoefficient, std::string_view focusedItem) const {
    ClothShopModel model;
    for (const ClothOutfit& outfit : Content::Only<ClothAssets>().ClothOutfits) {
        std::vector<ClothShopItemModel> items;
        // The cards follow the order of the outfit. Ids without a price are left out, and an
        // outfit with none left still gets its empty set.
        for (const std::string& id : outfit.ClothIds)
            if (const auto* item = _config.TryFindItemWithId(id))
                items.push_back(CreateClothShopItemModel(*item, priceCoefficient, focusedItem));
        model.ClothSetsWithItems.Add(outfit.Title, std::move(items));
    }
    return model;
}

ClothShopItemModel ShopModelFactory::CreateClothShopItemModel(
    const ClothShopConfig::ClothItem& item, float priceCoefficient, std::string_view focusedItem) {
    const auto& inventory = Services::Get<InventoryService>();
    const auto& unlocks = Services::Get<PlayerLevelUnlockService>();
    ClothItemModel cloth = inventory.ItemFactory().CreateClothModel({"", item.Id});
    ClothShopItemModel model{.Id = item.Id,
        .Title = cloth.Title,
        .Respect = cloth.Respect,
        .BackgroundColor = cloth.BackgroundColor,
        .BackgroundGlow = cloth.BackgroundGlow,
        .StrokeColor = cloth.StrokeColor,
        .IconSprite = cloth.Icon,
        .BodyPartsType = cloth.ClothType,
        .Prices = {item.Price.begin(), item.Price.end()},
        .IsPurchased = inventory.IsClothTaken(item.Id),
        .IsFocused = focusedItem == item.Id,
        .IsUnlockedByPlayerLevel = unlocks.IsClothUnlocked(item.Id),
        .RequiredPlayerLevel = unlocks.GetClothRequiredLevel(item.Id)};
    // Near 1 the listed integers stay as they are, without a trip through float. At 0.3 a price of
    // 999 becomes 299.7 and is rounded to 300; at 1.005 it stays 999.
    if (priceCoefficient <= 0.99f || priceCoefficient >= 1.01f)
        for (ResourceAmount& price : model.Prices) price.Amount = RoundToInt(float(price.Amount) * priceCoefficient);
    // Built after the coefficient is applied, so that the card shows the amount that is really
    // charged.
    model.PriceModels = CreateUIPriceModel(model.Prices);
    return model;
}

std::vector<UIPriceModel> ShopModelFactory::CreateUIPriceModel(std::span<const ResourceAmount> prices) {
    std::vector<UIPriceModel> models;
    for (auto [type, amount] : prices) {
        const auto& sprite = Content::Only<ResourceAssets>().TypeBindings.Get(type).SmallBlackOutlineSprite;
        // Having exactly the amount is enough, the same rule as in OnItemPurchase.
        models.push_back({sprite, amount, Services::Get<ResourceService>().Get(type) >= amount});
    }
    return models;
}

} // namespace Vantor
