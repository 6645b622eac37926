/*
 * Keeps registered listeners in step with the unlocked skills: registration applies the current
 * lock state at once, and both ways of unlocking tell DailyQuestService before the skill is
 * recorded and its listeners are notified.
 */
#include "player/hub/PlayerSkillBlocker.h"

#include "activities/daily_quests/DailyQuestService.h"

namespace Vantor {

void PlayerSkillBlocker::InitAndAddBlocker(IBlockableSkillListener& blockable) {
    // Only the pointer is kept, so a listener must stay alive for as long as skills can be
    // unlocked.
    _blockableSkills.push_back(&blockable);
    IsLocked(blockable.SkillType()) ? blockable.Block() : blockable.Unblock();
}

void PlayerSkillBlocker::Unlock(PlayerSkillType skillType) {
    Services::Get<DailyQuestService>().UnlockSkill(skillType);
    Unblock(skillType);
}

void PlayerSkillBlocker::UnlockWithFirstQuest(PlayerSkillType skillType, const std::string& firstQuestId) {
    Services::Get<DailyQuestService>().UnlockSkillWithFirstQuest(skillType, firstQuestId);
    Unblock(skillType);
}

void PlayerSkillBlocker::Unblock(PlayerSkillType skillType) {
    _unlockedSkills.push_back(skillType);
    for (IBlockableSkillListener* blockable : _blockableSkills)
        if (blockable->SkillType() == skillType) blockable->Unblock();
}

} // namespace Vantor
