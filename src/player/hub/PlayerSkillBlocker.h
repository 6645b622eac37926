#pragma once

#include "core/Core.h"
#include "player/hub/PlayerSkillType.h"

#include <vector>

namespace Vantor {

// Whoever can do nothing, or less, as long as a skill is locked.
class IBlockableSkillListener {
public:
    virtual ~IBlockableSkillListener() = default;
    virtual PlayerSkillType SkillType() const = 0;
    virtual void Block() = 0;
    virtual void Unblock() = 0;
};

// Knows which skills the player has. They aren't saved: his talents unlock them anew in every level.
class PlayerSkillBlocker final : public Owner {
public:
    void InitAndAddBlocker(IBlockableSkillListener& blockable);

    bool IsLocked(PlayerSkillType skillType) const { return !Contains(_unlockedSkills, skillType); }

    void Unlock(PlayerSkillType skillType);
    void UnlockWithFirstQuest(PlayerSkillType skillType, const std::string& firstQuestId); // of those that the skill opens

private:
    void Unblock(PlayerSkillType skillType);

    std::vector<IBlockableSkillListener*> _blockableSkills;
    std::vector<PlayerSkillType> _unlockedSkills;
};

} // namespace Vantor
