#pragma once

#include "core/Core.h"
#include "story/PlayerSkillType.h"

#include <string>
#include <vector>

namespace Vantor {

// A feature that is restricted while a skill is locked.
class IBlockableSkillListener {
public:
    virtual ~IBlockableSkillListener() = default;
    virtual PlayerSkillType SkillType() const = 0;
    virtual void Block() = 0;
    virtual void Unblock() = 0;
};

// Tracks the player's unlocked skills. They are not saved: talents unlock them again in every level.
class PlayerSkillBlocker final : public Owner {
public:
    void InitAndAddBlocker(IBlockableSkillListener& blockable);

    bool IsLocked(PlayerSkillType skillType) const { return !Contains(_unlockedSkills, skillType); }

    void Unlock(PlayerSkillType skillType);
    void UnlockWithFirstQuest(PlayerSkillType skillType, const std::string& firstQuestId); // also names the skill's first daily quest

private:
    void Unblock(PlayerSkillType skillType);

    std::vector<IBlockableSkillListener*> _blockableSkills;
    std::vector<PlayerSkillType> _unlockedSkills;
};

} // namespace Vantor
