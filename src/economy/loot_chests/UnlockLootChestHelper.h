#pragma once

#include "economy/loot_chests/LootChestRewardsApplier.h"

#include <string>

namespace Vantor {

// The unlocking of a chest that stands in the world and waits for the player. The caller keeps the saved unlock counters.
struct UnlockLootChestHelper {
    // Ends when the player has stood still in the chest's area through a hack. Stopping it stops the hack.
    static Routine AcquireUnlockPermissionRoutine(Ref<LootChestView> chestView);

    static void Unlock(LootChestView& chestView) { LootChestRewardsApplier::Prepare(chestView); }

    static Routine ApplyRewardsRoutine(std::string chestId, int chestLevel, int unlockIndex, Ref<LootChestView> chestView);
};

} // namespace Vantor
