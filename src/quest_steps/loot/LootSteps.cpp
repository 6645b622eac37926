/*
 * Registers the loot steps with the segment factory, along with the graffiti step, which is
 * declared under street robbery.
 */
#include "activities/street_robbery/GraffitiSteps.h"
#include "quest_steps/Kinds.h"
#include "quest_steps/loot/CollectSteps.h"
#include "quests/steps/SegmentFactory.h"

namespace Vantor {

void AddLootSteps() {
    AddSegments<OpenLootChest, DropAndLootBackpack, DestroyBackpack, LootCollectable, WaitForLootCollectable, SetCollectableReward,
        SprayGraffiti>();
}

} // namespace Vantor
