#pragma once

#include "bandits/behaviour/perks/NpcModifierConfigs.h"
#include "bandits/spawning/BanditHandles.h"
#include "core/services/Services.h"
#include "navigation/NavigationType.h"

namespace Vantor {

class BattleAreaActivityDataService;
class BattleAreaService;
class LootChestView;
struct GameState;

// Starts and stops fights. The caller counts the kills, and stops a fight with the navigation type that it was started with.
// The saved game remembers a victory until the fight is stopped. If the game ends before that, or the player leaves the city, the bandits
// count as killed afterwards, and the chest can still be opened.
class BattleAreaActivityService final : public Owner, public IService {
public:
    void Start(NavigationType navigationType, BattleAreaActivityHandle activityHandle, int layoutIndex, int banditLevel); // draws the perks
    void Start(NavigationType navigationType, BattleAreaActivityHandle activityHandle, int layoutIndex, int banditLevel,
        const NpcModifierConfigList& modifierConfigs);
    void Stop(NavigationType navigationType, BattleAreaActivityHandle activityHandle); // the living bandits vanish
    bool NoteVictory(BattleAreaActivityHandle activityHandle); // false if the fight had been won before
    bool IsWon(BattleAreaActivityHandle activityHandle) const; // always false in dungeons and on islands
    void NoteOpenedChest(BattleAreaActivityHandle activityHandle); // the area's own; the victory has led to another one, which still waits
    bool IsChestOpened(BattleAreaActivityHandle activityHandle) const;
    void ForgetVictory(BattleAreaActivityHandle activityHandle); // once the save holds what the victory has led to
    static int CountVictories(const GameState& game); // with what was won, but not taken yet
    void Block(BattleAreaActivityHandle activityHandle, bool isActive); // raises or removes the area's walls
    LootChestView* GetLootChestView(BattleAreaActivityHandle activityHandle) const;
    void ShowLootChest(BattleAreaActivityHandle activityHandle); // once it can be opened

private:
    enum Victory { None, Won, ChestOpened }; // as saved

    Victory GetVictory(BattleAreaActivityHandle activityHandle) const;
    void SetVictory(BattleAreaActivityHandle activityHandle, Victory victory);
    std::string VictoryId(BattleAreaActivityHandle activityHandle) const;

    Uses<BattleAreaService> _battleAreaService;
    Uses<BattleAreaActivityDataService> _activityDataService;
};

} // namespace Vantor
