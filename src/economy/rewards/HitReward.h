#pragma once

#include "core/Core.h"
#include "core/utility/Reward.h"
#include "platform/content/Content.h"

#include <vector>

namespace Vantor {

// What a unit drops while it loses health. Each unit of an amount becomes one item, so amounts should stay small.
struct HitReward {
    std::vector<Reward> Rewards; // one set; empty: nothing drops
    int TimesForFullHealth = 1; // sets from full health to death
};

void Check(const HitReward& reward, Problems& problems);

} // namespace Vantor
