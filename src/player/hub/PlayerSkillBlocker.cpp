#include "player/hub/PlayerSkillBlocker.h"

#include "core/services/ServiceMakers.h"

namespace Vantor {

void PlayerSkillBlocker::InitAndAddBlocker(IBlockableSkillListener& blockable) {
    _blockableSkills.push_back(&blockable);
    IsLocked(blockable.SkillType()) ? blockable.Block() : blockable.Unblock();
}

void PlayerSkillBlocker::Unlock(PlayerSkillType skillType) {
    NotYet("DailyQuestService"); // has quests for it from now on
    Unblock(skillType);
}

void PlayerSkillBlocker::UnlockWithFirstQuest(PlayerSkillType skillType, const std::string&) {
    NotYet("DailyQuestService");
    Unblock(skillType);
}

void PlayerSkillBlocker::Unblock(PlayerSkillType skillType) {
    _unlockedSkills.push_back(skillType);
    for (IBlockableSkillListener* blockable : _blockableSkills)
        if (blockable->SkillType() == skillType) blockable->Unblock();
}

} // namespace Vantor
