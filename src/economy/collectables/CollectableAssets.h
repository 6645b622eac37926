#pragma once

#include "core/Core.h"
#include "core/persistence/InventoryState.h"
#include "core/persistence/ResourceType.h"
#include "economy/collectables/CollectableItem.h"
#include "platform/content/Content.h"

#include <memory>
#include <vector>

namespace Vantor {

// The templates of everything that can be picked up, except weapons: those are in WeaponConfigCollection.
struct CollectableAssets {
    struct ResourcePrefabsTier {
        const CollectableItem* ItemPrefab = nullptr;
        const CollectableItem* TransparentItemPrefab = nullptr; // the ghost at a point that is refilling
    };

    struct RarityBinding {
        const Object* FxPrefab = nullptr;
        std::shared_ptr<Material> OutlineMaterial;
    };

    const CollectableItem* HealthPack = nullptr;
    const CollectableItem* Bat = nullptr;
    const CollectableItem* GoldBat = nullptr;
    const Object* FlyingCrown = nullptr; // for respect; on a canvas
    OrderedMap<ResourceType, std::vector<ResourcePrefabsTier>> Resources; // by tier
    OrderedMap<Rarity, RarityBinding> RarityBindings;

    // Null for a type without templates; a tier that the type lacks throws OutOfRange.
    const ResourcePrefabsTier* FindResourcePrefabsTier(ResourceType resourceType, int tier) const;
    const CollectableItem* FindResourcePrefab(ResourceType resourceType, int tier) const;
    const CollectableItem* FindTransparentResourcePrefab(ResourceType resourceType, int tier) const;

    const Object& GetRarityFx(Rarity rarity) const { return *RarityBindings.Get(rarity).FxPrefab; }

    const std::shared_ptr<Material>& GetRarityOutlineMaterial(Rarity rarity) const { return RarityBindings.Get(rarity).OutlineMaterial; }
};

void Check(const CollectableAssets& assets, Problems& problems);

} // namespace Vantor
