#pragma once

#include "bandits/behaviour/perks/NpcModifierConfigs.h"
#include "bandits/spawning/BanditHandles.h"
#include "core/services/Services.h"
#include "units/feedback/NavigationType.h"

namespace Vantor {

class BattleAreaActivityDataService;
class BattleAreaService;
class LootChestView;

// Starts and stops fights. The caller counts the kills, and stops a fight with the navigation type that it was started with.
class BattleAreaActivityService final : public Owner, public IService {
public:
    void Start(NavigationType navigationType, BattleAreaActivityHandle activityHandle, int layoutIndex, int banditLevel); // draws the perks
    void Start(NavigationType navigationType, BattleAreaActivityHandle activityHandle, int layoutIndex, int banditLevel,
        const NpcModifierConfigList& modifierConfigs);
    void Stop(NavigationType navigationType, BattleAreaActivityHandle activityHandle); // the living bandits vanish
    void Block(BattleAreaActivityHandle activityHandle, bool isActive); // raises or removes the area's walls
    LootChestView* GetLootChestView(BattleAreaActivityHandle activityHandle) const;

private:
    Uses<BattleAreaService> _battleAreaService;
    Uses<BattleAreaActivityDataService> _activityDataService;
};

} // namespace Vantor
