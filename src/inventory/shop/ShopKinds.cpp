/*
 * Registers the price list as a kind of content, and the shop's world objects and window parts as
 * kinds of components.
 */
#include "inventory/Kinds.h"
#include "inventory/shop/ClothShopView.h"
#include "inventory/shop/UIClothShopView.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddClothShopKinds() {
    AddKinds<Content, ClothShopConfig>();
    AddKinds<Component, ClothShopView, ClothShopSpawnPoint, ClothPreviewSetup, ShopUnlockView>();
    AddKinds<Component, UIClothShopView, UIShopSetView, UIShopItem, UIPriceItem, ClothItemAnimation>();
}

} // namespace Vantor
