#pragma once

#include "core/persistence/QuestStates.h"
#include "core/random/NonRepeatingRandomizer.h"
#include "quests/line/BuiltQuest.h"

#include <optional>
#include <span>

namespace Vantor {

// Draws the random quests that follow the last chapter, and holds the current one. The last two picks are not repeated while the pool has
// others. The saved history ends with the current quest, so a new session starts that one again.
class QuestLineLoopContext {
public:
    QuestLineLoopContext(LevelQuestLineLoopState& loopState, std::span<const QuestConfig> randomConfigs, SegmentContext context);

    BuiltQuest* InitializedQuest() { return _quest ? &*_quest : nullptr; } // null if the pool is empty

    void IncrementQuest(); // drops the current quest and builds the next

private:
    static constexpr int NonRepeatSize = 2;

    int YieldRandomQuestIndex();

    void InitQuest(int index) { _quest.emplace(_randomConfigs[size_t(index)], _context, BuiltQuest::Origin::Loop); }

    LevelQuestLineLoopState& _loopState;
    std::span<const QuestConfig> _randomConfigs;
    SegmentContext _context;
    NonRepeatingRandomizer<int> _questIndexRandomizer;
    std::optional<BuiltQuest> _quest;
};

} // namespace Vantor
