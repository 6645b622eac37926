/*
 * Turns a reward request into items in the world. Create looks up one template, splits the amount
 * into batches and has CreateCollectableItem spawn and throw an item for each. Every item is
 * returned with its share and the request's credit. Granting the reward and releasing the items is
 * left to whoever receives the list.
 */
#include "economy/collectables/CollectableRewardItemFactory.h"

#include "combat/weapons/WeaponConfigCollection.h"
#include "economy/collectables/CollectableAssets.h"
#include "platform/base/Log.h"
#include "platform/base/Random.h"
#include "platform/base/Text.h"

#include <algorithm>

namespace Vantor {

static Vector3 YieldStartVelocity(const CollectableRewardRequest& request) {
    RandomSource& random = GameRandom();
    // Without a direction the items burst upwards and scatter sideways. At a spread speed of 5.5
    // they rise with 7.15 to 8.25 m/s.
    if (Near(request.MoveDirection, {})) {
        Vector2 aside = random.InUnitCircle();
        aside *= random.Between(0.6f, 1);
        return Vector3(aside.x, random.Between(1.3f, 1.5f), aside.y) * request.ItemSpreadSpeed;
    }
    // Half the angle lies on either side: 60 degrees gives a turn between -30 and 30. A direction
    // of length 1 at speed 5.5 then yields 3.3 to 5.5 m/s.
    Vector3 direction = AngleAxis(random.Between(-0.5f, 0.5f) * request.SpreadAngle, WorldUp) * request.MoveDirection;
    return direction * (random.Between(0.6f, 1) * request.ItemSpreadSpeed);
}

const CollectableItem& CollectableRewardItemFactory::GetItemPrefab(const Reward& reward, int tier) {
    const auto& assets = Content::Only<CollectableAssets>();
    const CollectableItem* prefab = nullptr;
    switch (reward.RewardType) {
    case RewardType::Resource: prefab = assets.FindResourcePrefab(reward.ResourceType, tier); break;
    case RewardType::Weapon:
        prefab = &Content::Only<WeaponConfigCollection>().GetCollectablePrefab(reward.Weapon)->Get<CollectableItem>();
        break;
    case RewardType::HealthPack: prefab = assets.HealthPack; break;
    case RewardType::Bat: prefab = tier != 0 ? assets.GoldBat : assets.Bat; break;
    }
    // Reached when a resource type has no templates or a template is not set. A tier outside a
    // resource's list has already thrown OutOfRange.
    if (!prefab) throw ArgumentError(Format("{0} not found", reward.RewardType));
    return *prefab;
}

std::vector<CollectableRewardItem> CollectableRewardItemFactory::Create(const CollectableRewardRequest& request) {
    std::vector<CollectableRewardItem> items;
    Create(request, items);
    return items;
}

// The last item carries what does not divide evenly.
void CollectableRewardItemFactory::Create(const CollectableRewardRequest& request, std::vector<CollectableRewardItem>& buffer) {
    buffer.clear();
    const CollectableItem& prefab = GetItemPrefab(request.Reward, request.Tier);
    int total = request.Reward.Amount, count = request.BatchCount;
    for (int batch = 1; batch <= count; ++batch) {
        // 17 in 5 batches gives 3, 3, 3, 3 and 5. With 3 in 5 batches, the first four items carry
        // 0 and the last carries 3. A count of 0 creates nothing.
        int amount = total / count + (batch == count ? total % count : 0);
        buffer.push_back({CreateCollectableItem(prefab, request), request.Reward.WithAmount(amount), request.Credit});
    }
}

CollectableItem& CollectableRewardItemFactory::CreateCollectableItem(
    const CollectableItem& prefab, const CollectableRewardRequest& request) {
    // Only resources use the pool. Clones get no pool here, so their Release destroys them.
    CollectableItem& item = request.Reward.IsResource() ? _pools.Get(prefab, request.Position, request.Rotation)
                                                        : Clone(prefab, Pose{request.Position, request.Rotation});
    if (request.IsMotionStopped) {
        item.StopPhysicsMotion();
        item.StopAnimatedMotion();
    } else {
        Vector3 velocity = YieldStartVelocity(request);
        // Only raises the upward speed; a faster throw keeps its own.
        if (request.MinYSpeed) velocity.y = std::max(velocity.y, *request.MinYSpeed);
        item.SetStartPhysics(velocity, Normalize(Cross(WorldUp, velocity)) * request.ItemAngularSpeed); // tumbles forward
    }
    // Must follow StopPhysicsMotion, which starts the effects and would otherwise undo this.
    if (request.AreFxStopped) item.StopFx();
    if (request.ShouldResetRenderersLocalPosition) item.ResetRenderersLocalPosition();

    // Weapons are clones, so their outline and rarity effect cannot turn up on a reused pool item.
    if (request.Reward.IsWeapon()) {
        const auto& assets = Content::Only<CollectableAssets>();
        item.InstantiateRarityFx(assets.GetRarityFx(request.Reward.Weapon.Rarity));
        item.SetOutlineMaterial(assets.GetRarityOutlineMaterial(request.Reward.Weapon.Rarity));
    }
    return item;
}

} // namespace Vantor
