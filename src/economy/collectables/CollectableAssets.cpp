/*
 * Finds the templates of resource items by type and tier, and checks the tables for gaps. Both
 * prefab lookups go through FindResourcePrefabsTier, so they treat missing types and wrong tiers
 * alike.
 */
#include "economy/collectables/CollectableAssets.h"

#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/data/Enums.h"

namespace Vantor {

const CollectableAssets::ResourcePrefabsTier* CollectableAssets::FindResourcePrefabsTier(ResourceType resourceType, int tier) const {
    const auto* tiers = Resources.Find(resourceType);
    if (!tiers) return nullptr;
    // Tiers count from 0: with three entries, 0 to 2 are valid, while -1 and 3 throw.
    if (tier < 0 || tier >= std::ssize(*tiers)) throw OutOfRange(Format("{0} has no tier {1}", resourceType, tier));
    return &(*tiers)[tier];
}

const CollectableItem* CollectableAssets::FindResourcePrefab(ResourceType resourceType, int tier) const {
    const ResourcePrefabsTier* prefabs = FindResourcePrefabsTier(resourceType, tier);
    // Null can also mean that the tier exists but its template is not set.
    return prefabs ? prefabs->ItemPrefab : nullptr;
}

const CollectableItem* CollectableAssets::FindTransparentResourcePrefab(ResourceType resourceType, int tier) const {
    const ResourcePrefabsTier* prefabs = FindResourcePrefabsTier(resourceType, tier);
    return prefabs ? prefabs->TransparentItemPrefab : nullptr;
}

void Check(const CollectableAssets& assets, Problems& problems) {
    // Walking the enum instead of the map is what reveals types without an entry.
    for (auto [type, name] : MembersOf<ResourceType>()) {
        const auto* tiers = assets.Resources.Find(type);
        if (!tiers || tiers->empty()) problems.Add("Resources", Format("{0} has no item", name));
    }
    for (auto [rarity, name] : MembersOf<Rarity>())
        if (!assets.RarityBindings.Contains(rarity)) problems.Add("RarityBindings", Format("{0} is missing", name));
}

} // namespace Vantor
