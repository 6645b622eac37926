/*
 * Clones the shop prefab at each spawn point of a scene and files the shop under the point's id.
 * One flag holds the unlocked state for all shops: new ones receive it when they are placed,
 * existing ones when Unlock is called.
 */
#include "inventory/shop/ClothShopSpawner.h"

#include "inventory/shop/ClothShopView.h"
#include "platform/content/Content.h"
#include "units/skin/ClothAssets.h"

namespace Vantor {

// A shop is a child of its spawn point, so it is switched off with its part of the city.
void ClothShopSpawner::AddScene(Scene scene) {
    // Inactive points count too, since their part of the city may be switched off when the scene
    // is added.
    for (const ClothShopSpawnPoint* point : scene.Components<ClothShopSpawnPoint>(Inactive::Include)) {
        Object& place = point->GetObject();
        auto& shop = Clone(*Content::Only<ClothAssets>().ShopViewPrefab, place.GetPose(), &place).Get<ClothShopView>();
        _shopViewsById.Add(point->Id(), shop);
        shop.SetUnlocked(_areShopsUnlocked);
    }
}

void ClothShopSpawner::Unlock() {
    _areShopsUnlocked = true;
    for (const auto& [id, shop] : _shopViewsById) shop->SetUnlocked(true);
}

ShopUnlockView* ClothShopSpawner::FindLockedLook() const {
    bool hasLocked = !_areShopsUnlocked && !_shopViewsById.empty();
    // Can be null even while the shops are locked, if the first one has no unlock view.
    return hasLocked ? _shopViewsById.begin()->Value->GetObject().Find<ShopUnlockView>() : nullptr;
}

bool ClothShopSpawner::IsPointInShowArea(Vector3 point) const {
    return _areShopsUnlocked && std::ranges::any_of(_shopViewsById, [&](const auto& shop) { return shop.Value->IsPointInShowArea(point); });
}

} // namespace Vantor
