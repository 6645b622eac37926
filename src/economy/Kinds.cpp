/*
 * Registers the economy's records and components as kinds, and its services with the makers of a
 * level. The two steps are separate because the kinds need no level, while the services go into
 * the makers that the caller hands in. Both functions end by calling their counterparts for loot
 * chests, talents and world items, so a caller needs just these two entry points.
 */
#include "economy/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "economy/collectables/CollectableAssets.h"
#include "economy/collectables/CollectableOverheads.h"
#include "economy/collectables/CollectableRewardItemFactory.h"
#include "economy/collectables/CollectablesService.h"
#include "economy/collectables/CollectablesSpawnService.h"
#include "economy/collectables/PlayerCollectablesCollector.h"
#include "economy/loot_chests/Kinds.h"
#include "economy/progression/QuestLineDistrictUnlocker.h"
#include "economy/progression/RespectAssets.h"
#include "economy/progression/RespectConfig.h"
#include "economy/progression/RespectService.h"
#include "economy/progression/UICombatPowerIncreaseView.h"
#include "economy/rewards/BanditKillRewardService.h"
#include "economy/rewards/RewardApplyService.h"
#include "economy/rewards/RewardGeneratorService.h"
#include "economy/rewards/RewardsTester.h"
#include "economy/rewards/RollRewardGeneratorService.h"
#include "economy/talents/Kinds.h"
#include "economy/world_items/Kinds.h"
#include "hud/feedback/UIRewardItem.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"
#include "platform/ui/Graphic.h"

namespace Vantor {

void AddEconomyKinds() {
    // The first argument names the family of the types after it: Content for records, such as
    // those read through Content::Only, and Component for parts of scene objects.
    AddKinds<Content, BanditKillRewardsConfig, CollectableAssets, RespectAssets, RespectConfig, RollChestRewardConfig,
        WeaponRewardGeneratorAdaptationConfig>();
    AddKinds<Component, CollectableItem, CollectableSpawnPoint, UIRepeatedCollectableOverhead, UIWeaponCollectOverhead>();
    AddKinds<Component, UICombatPowerIncreaseView>();
    AddLootChestKinds();
    AddTalentKinds();
    AddWorldItemKinds();
}

// The level is accepted but not read, so the same services are added whatever its setup says.
void AddEconomyServices(ServiceMakers& makers, const LevelSetup&) {
    makers.Add<RewardGeneratorService>();
    makers.Add<RollRewardGeneratorService>();
    makers.Add<RewardApplyService>();
    makers.Add<BanditKillRewardService>();
    makers.Add<CollectableRewardItemFactory>();
    makers.Add<PlayerCollectablesCollector>();
    makers.Add<CollectablesService>();
    makers.Add<CollectablesSpawnService>();
    makers.Add<DistrictUnlockService>();
    makers.Add<QuestLineDistrictUnlocker>();
    makers.Add<RewardsTester>();
    makers.Add<RespectService>();
    // These calls fill the same makers, so the nested services share the lifetime of those above.
    AddLootChestServices(makers);
    AddTalentServices(makers);
    AddWorldItemServices(makers);
}

} // namespace Vantor
