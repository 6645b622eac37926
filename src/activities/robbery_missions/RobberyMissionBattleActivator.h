#pragma once

#include "activities/battle_areas/KillBanditGroupsCore.h"
#include "activities/robbery_missions/RobberyMissionsConfig.h"

namespace Vantor {

class BattleAreaActivity;

// Starts the fights of one mission on its island and records which have been won. It lives for one visit.
class RobberyMissionBattleActivator final : public Owner {
public:
    // Picks a random bandit layout for each of the mission's activities. Those that the island lacks are skipped.
    RobberyMissionBattleActivator(const RobberyMissionsConfig::Layout& layout, std::span<const Ref<BattleAreaActivity>> battleAreas);

    void RunBattleAreas();
    bool IsBattleAreaCompleted(std::string_view battleAreaId) const;
    void SetFarNavigationEnabled(std::string_view battleAreaId, const NavigationLayer& layer, bool isActive); // only during its fight
    void StopAllActivities();

private:
    struct Battle {
        std::string Id;
        BattleAreaActivityHandle Activity{};
        int LayoutIndex = 0;
        Own<KillBanditGroupsCore> Core{}; // exists only during the fight
        bool IsCompleted = false;
    };

    Routine RunKillLayoutRoutine(std::string id);
    static void EndBattle(Battle& battle);

    std::vector<Battle> _battles;
};

} // namespace Vantor
