/*
 * Registers what the loot chests add to the game: component types, content types and the
 * LootChestService.
 */
#include "economy/loot_chests/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "economy/loot_chests/LootChestService.h"
#include "economy/loot_chests/LootChestsConfig.h"
#include "economy/loot_chests/SingleUnlockLootChestPresenter.h"
#include "economy/loot_chests/UIChestRollOverhead.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddLootChestKinds() {
    // Components and content are registered under separate bases, so a new type must go into the
    // matching list.
    AddKinds<Component, SingleUnlockLootChestSpawnPoint, UIChestRollOverhead, UIRollingItem, UIRollingSlot>();
    AddKinds<Content, LootChestAssets, LootChestsConfig>();
}

void AddLootChestServices(ServiceMakers& makers) { makers.Add<LootChestService>(); }

} // namespace Vantor
