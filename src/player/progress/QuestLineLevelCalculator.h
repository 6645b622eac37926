#pragma once

#include "core/persistence/QuestStates.h"
#include "story/QuestConfig.h"

#include <span>

namespace Vantor {

// Derives the player's level from the quest line. Each passed quest with a NewLevel step adds a level.
class QuestLineLevelCalculator {
public:
    using Chapters = std::span<const ChapterConfig* const>;

    QuestLineLevelCalculator(Chapters chapters, const LevelQuestLineState& state) : _chapters(chapters), _state(state) {}

    int Level = 0; // counts from 0; shown from 1
    float Progress = 0; // share of the quests towards the next level that are done, 0 to 1

    void UpdateLevelState();

private:
    Chapters _chapters;
    const LevelQuestLineState& _state;
};

} // namespace Vantor
