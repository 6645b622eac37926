#pragma once

#include "core/utility/Reward.h"
#include "world/props/LootChestView.h"

#include <vector>

namespace Vantor {

// Opens a chest and throws its rewards out, for every kind of chest. The rewards fly on when the chest is gone.
struct LootChestRewardsApplier {
    static void Prepare(LootChestView& view); // hides the floor marker and opens the lid
    // One reward per pulse; then the lid closes. The player has them all from the first moment.
    static Routine ApplyRoutine(Ref<LootChestView> view, std::vector<Reward> rewards);
    static Vector3 ThrowDirection(Vector3 chestForward, int rewardIndex); // a fan from the chest's right to its left
};

} // namespace Vantor
