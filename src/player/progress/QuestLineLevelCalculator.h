#pragma once

#include "core/persistence/QuestStates.h"
#include "quests/line/QuestConfig.h"

#include <span>

namespace Vantor {

// How far the quest line has brought the player. Each quest with a NewLevel step takes him to the next level.
class QuestLineLevelCalculator {
public:
    using Chapters = std::span<const ChapterConfig* const>;

    QuestLineLevelCalculator(Chapters chapters, const LevelQuestLineState& state) : _chapters(chapters), _state(state) {}

    int Level = 0; // the first one; shown as 1
    float Progress = 0; // the share of the quests up to the next one, 0 to 1

    void UpdateLevelState();

private:
    Chapters _chapters;
    const LevelQuestLineState& _state;
};

} // namespace Vantor
