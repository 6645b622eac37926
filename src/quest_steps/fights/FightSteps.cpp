/*
 * Registers the fight steps with the segment factory, first those about bandit groups, then those
 * about whole battle areas. A new fight step has to be added to one of these lists to be
 * registered here.
 */
#include "quest_steps/Kinds.h"
#include "quest_steps/fights/BanditGroupSteps.h"
#include "quest_steps/fights/BattleAreaSteps.h"
#include "quests/steps/SegmentFactory.h"

namespace Vantor {

void AddFightSteps() {
    AddSegments<KillBanditGroup, KillBattleAreaActivityBandits, KillBanditGroupWithWeaponDrop, AppearBanditGroup,
        RequestBanditKillWeaponReward>();
    AddSegments<CompleteBattleAreaActivity, CompleteBattleAreaActivityLocalQuest, StartBattleAreaActivity, StopBattleAreaActivity,
        BattleAreaActivityBlocker, AddOneTimeBattleArea, WaitForBattleAreaCompletion, WaitHealthForBattleAreaCompletion,
        RobberyMissionBattleAreaComplete>();
}

} // namespace Vantor
