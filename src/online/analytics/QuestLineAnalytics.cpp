/*
 * Works out the number and the id of the current main quest, for city levels from the quest line's
 * state and chapters, for dungeons from the saved game state and the configuration.
 */
#include "online/analytics/QuestLineAnalytics.h"

#include "platform/base/Text.h"

#include <span>

namespace Vantor {

int CityQuestLineAnalytics::GetCurrentQuestSequentialIndex() const {
    const LevelQuestLineState& state = _provider->GetState();
    std::span<const ChapterConfig* const> chapters = _provider->GetChapters();
    int chaptersPassed = std::clamp(state.ChapterIndex, 0, int(chapters.size()));
    bool isInLoop = chaptersPassed == int(chapters.size());
    // Past the last chapter the loop's count replaces QuestIndex. With chapters of 4 and 5 quests,
    // ChapterIndex 1 and QuestIndex 2 give 2 + 4 = 6; ChapterIndex 2 with 3 completed loop quests
    // gives 3 + 9 = 12.
    int passed = isInLoop ? state.LoopState.CompletedQuestCount : state.QuestIndex;
    for (const ChapterConfig* chapter : chapters.first(size_t(chaptersPassed)))
        passed += int(chapter->PreQuests.size() + chapter->Quests.size() + chapter->PostQuests.size());
    return passed;
}

std::string CityQuestLineAnalytics::GetCurrentQuestID() const {
    const LevelQuestLineState& state = _provider->GetState();
    return Format("chapter_{0:D2}_quest_{1:D2}", state.ChapterIndex + 1, state.QuestIndex + 1);
}

int DungeonQuestLineAnalytics::GetCurrentQuestSequentialIndex() const {
    return _gameStateService->GetGameState().DungeonState.CompletedDungeonCount;
}

// This is the first chapter's id however many dungeons are completed, and the list must not be
// empty.
std::string DungeonQuestLineAnalytics::GetCurrentQuestID() const { return Content::Only<QuestLineConfig>().GetDungeonChapters(0)[0]->Id; }

} // namespace Vantor
