#include "economy/world_items/Kinds.h"

#include "economy/world_items/GoldBatService.h"
#include "economy/world_items/MotorbikeRewardedService.h"
#include "economy/world_items/RewardOfferServices.h"
#include "economy/world_items/RewardPileService.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddWorldItemKinds() {
    AddKinds<Component, GoldBatSpawnPoint, ResourceCollectableSpawnPoint, RewardPileView, WeaponCollectableSpawnPoint>();
    AddKinds<Content, GoldBatConfig, MotorbikeRewardedConfig, ResourceRewardedCollectablesConfig, RewardPileAssets, RewardPileConfig,
        WeaponCollectablesConfig>();
}

void AddWorldItemServices(ServiceMakers& makers) {
    makers.Add<GoldBatService>();
    makers.Add<WeaponCollectablesService>();
    makers.Add<ResourceRewardedCollectablesService>();
    makers.Add<MotorbikeRewardedService>();
    makers.Add<RewardPileService>();
}

} // namespace Vantor
