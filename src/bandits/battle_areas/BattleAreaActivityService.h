#pragma once

#include "bandits/behaviour/perks/NpcModifierConfigs.h"
#include "bandits/spawning/BanditHandles.h"
#include "core/services/Services.h"
#include "navigation/NavigationType.h"

namespace Vantor {

class BattleAreaActivityDataService;
class BattleAreaService;
class LootChestView;

// Starts and stops fights. The caller counts the kills, and stops a fight with the navigation type that it was started with.
// A player who leaves the city between a victory and its chest finds no bandits after the return: they count as killed.
class BattleAreaActivityService final : public Owner, public IService {
public:
    void Start(NavigationType navigationType, BattleAreaActivityHandle activityHandle, int layoutIndex, int banditLevel); // draws the perks
    void Start(NavigationType navigationType, BattleAreaActivityHandle activityHandle, int layoutIndex, int banditLevel,
        const NpcModifierConfigList& modifierConfigs);
    void Stop(NavigationType navigationType, BattleAreaActivityHandle activityHandle); // the living bandits vanish
    bool NoteVictory(BattleAreaActivityHandle activityHandle); // false if the fight was won before a visit to a dungeon or an island
    void Block(BattleAreaActivityHandle activityHandle, bool isActive); // raises or removes the area's walls
    LootChestView* GetLootChestView(BattleAreaActivityHandle activityHandle) const;
    void ShowLootChest(BattleAreaActivityHandle activityHandle); // once it can be opened

private:
    Uses<BattleAreaService> _battleAreaService;
    Uses<BattleAreaActivityDataService> _activityDataService;
};

} // namespace Vantor
