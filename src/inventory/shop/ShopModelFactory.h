#pragma once

#include "core/persistence/BodyPartType.h"
#include "inventory/shop/ClothShopConfig.h"
#include "platform/base/Tables.h"
#include "platform/look/Material.h"

#include <span>
#include <string>
#include <vector>

namespace Vantor {

struct UIPriceModel {
    std::shared_ptr<const Platform::Sprite> Sprite;
    int Amount = 0;
    bool IsEnabled = false; // the wallet holds that much
};

// What one card of the shop shows, and what buying it costs.
struct ClothShopItemModel {
    std::string Id, Title;
    int Respect = 0;
    Color BackgroundColor, BackgroundGlow, StrokeColor;
    std::shared_ptr<const Sprite> IconSprite;
    BodyPartType BodyPartsType = BodyPartType::Body;
    std::vector<ResourceAmount> Prices; // what is paid, with the price coefficient
    std::vector<UIPriceModel> PriceModels; // the same, as the card shows it
    bool IsPurchased = false, IsFocused = false, IsUnlockedByPlayerLevel = false;
    int RequiredPlayerLevel = 0; // counted from 0
};

// A snapshot of the catalogue, the wallet and what the player owns.
struct ClothShopModel {
    OrderedMap<std::string, std::vector<ClothShopItemModel>> ClothSetsWithItems; // by the outfit's title

    ClothShopItemModel* FindItem(std::string_view id);
};

// Builds the models of the shop's window from the catalogue.
class ShopModelFactory {
public:
    explicit ShopModelFactory(const ClothShopConfig& config) : _config(config) {}

    ClothShopModel CreateClothShopModel(float priceCoefficient, std::string_view focusedItem) const;
    static ClothShopItemModel CreateClothShopItemModel(
        const ClothShopConfig::ClothItem& item, float priceCoefficient, std::string_view focusedItem);
    static std::vector<UIPriceModel> CreateUIPriceModel(std::span<const ResourceAmount> prices);

private:
    const ClothShopConfig& _config;
};

} // namespace Vantor
