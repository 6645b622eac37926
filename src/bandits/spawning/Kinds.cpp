/*
 * Registers the types and services for bandit spawning and battle areas. The first function names
 * the types under their base, Component or Content, and the second adds the services to the makers
 * it is given. Both are plain lists and keep no state of their own.
 */
#include "bandits/spawning/Kinds.h"

#include "bandits/battle_areas/BattleAreaActivityService.h"
#include "bandits/battle_areas/BattleAreaService.h"
#include "bandits/battle_areas/CombatSlowMoService.h"
#include "bandits/battle_areas/SceneBattleAreaActivities.h"
#include "bandits/spawning/BanditConfig.h"
#include "bandits/spawning/BanditDifficultyService.h"
#include "bandits/spawning/BanditFactory.h"
#include "bandits/spawning/BanditSpawnRequestProvider.h"
#include "bandits/spawning/BanditUtility.h"
#include "bandits/spawning/BanditsGroupService.h"
#include "bandits/spawning/BanditsNpcService.h"
#include "cameras/scripted/DirectionArea.h"
#include "core/services/ServiceMakers.h"
#include "platform/animation/Clip.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"
#include "world/buildings/DoorEntrance.h"
#include "world/props/LootChestView.h"

namespace Vantor {

void AddBanditSpawningKinds() {
    AddKinds<Component, BanditHidingSpot, BanditSpawnGroup, BanditSpawnPoint, BattleArea, BattleAreaActivity, BattleAreaActivityLayout>();
    AddKinds<Content, BanditConfig, BanditDifficultyConfig, BanditDifficultyPreset, BanditLevels, BanditRewardConfig>();
}

// The list is alphabetical and does not follow who uses whom: BanditsNpcService stands before
// BattleAreaActivityDataService, which it uses.
void AddBanditSpawningServices(ServiceMakers& makers) {
    makers.Add<BanditDifficultyService>();
    makers.Add<BanditFactory>();
    makers.Add<BanditSpawnRequestProvider>();
    makers.Add<BanditsGroupService>();
    makers.Add<BanditsNpcService>();
    makers.Add<BattleAreaActivityDataService>();
    makers.Add<BattleAreaActivityService>();
    makers.Add<BattleAreaService>();
    makers.Add<CombatSlowMoService>();
    makers.Add<SceneBattleAreaActivities>();
}

} // namespace Vantor
