#pragma once

#include "bandits/behaviour/perks/NpcModifierConfigs.h"
#include "bandits/spawning/BanditHandles.h"
#include "core/services/Services.h"
#include "platform/base/Random.h"

namespace Vantor {

// Draws the perks of one fight from those that its layout allows.
class NpcModifierConfigProvider final : public Owner, public IService {
public:
    NpcModifierConfigList YieldRandom(BattleAreaActivityHandle activityHandle, int layoutIndex, int banditLevel); // in the pool's order

private:
    RandomSource _random{NewSeed()};
};

} // namespace Vantor
