/*
 * Cuts the perks allowed for a layout and level down to the set count by erasing random entries.
 */
#include "bandits/behaviour/perks/NpcModifierConfigProvider.h"

#include "bandits/battle_areas/BattleAreaActivityDataService.h"

namespace Vantor {

NpcModifierConfigList NpcModifierConfigProvider::YieldRandom(BattleAreaActivityHandle activityHandle, int layoutIndex, int banditLevel) {
    auto [configs, count] = Services::Get<BattleAreaActivityDataService>().GetNpcModifierSetup(activityHandle, layoutIndex, banditLevel);
    // A negative count would otherwise keep the loop erasing from an empty list.
    if (count < 1) return {};
    while (std::ssize(configs) > count) configs.erase(configs.begin() + _random.Below(static_cast<int>(configs.size())));
    return configs;
}

} // namespace Vantor
