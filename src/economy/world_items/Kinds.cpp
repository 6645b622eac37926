/*
 * Registers the spawn point components, the configs and the three offer services of world items,
 * so that they can be created by the program's general machinery.
 */
#include "economy/world_items/Kinds.h"

#include "economy/world_items/GoldBatService.h"
#include "economy/world_items/RewardOfferServices.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddWorldItemKinds() {
    // A new spawn point type has to be added here, and its config in the list below.
    AddKinds<Component, GoldBatSpawnPoint, ResourceCollectableSpawnPoint, WeaponCollectableSpawnPoint>();
    AddKinds<Content, GoldBatConfig, ResourceRewardedCollectablesConfig, WeaponCollectablesConfig>();
}

void AddWorldItemServices(ServiceMakers& makers) {
    makers.Add<GoldBatService>();
    makers.Add<WeaponCollectablesService>();
    makers.Add<ResourceRewardedCollectablesService>();
}

} // namespace Vantor
