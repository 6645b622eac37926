#include "story/QuestLineProvider.h"

namespace Vantor {

// If the game ended while a quest's completion was being shown, the quest counts as passed. It may have cost something.
CityQuestLineProvider::CityQuestLineProvider() {
    for (auto& [city, line] : _gameState->QuestLineState.StatesByCityIndex) {
        bool isInLoop = line.ChapterIndex >= std::ssize(GetChaptersOfCity(city)); // the loop draws its next quest itself
        if (!isInLoop && std::exchange(line.IsQuestPassed, false)) ++line.QuestIndex;
    }
}

std::span<const ChapterConfig* const> CityQuestLineProvider::GetChaptersOfCity(int cityIndex) const {
    return Content::Only<QuestLineConfig>().GetCityChapters(cityIndex);
}

LevelQuestLineState& CityQuestLineProvider::GetStateOfCity(int cityIndex) {
    return _gameState->QuestLineState.StatesByCityIndex[cityIndex];
}

const QuestLineLoopConfig& CityQuestLineProvider::GetLoopDefinition() const {
    return Content::Only<QuestLineConfig>().GetLoopDefinition(CityIndex());
}

std::span<const ChapterConfig* const> DungeonQuestLineProvider::GetChaptersOfCity(int dungeonIndex) const {
    return Content::Only<QuestLineConfig>().GetDungeonChapters(dungeonIndex);
}

const QuestLineLoopConfig& DungeonQuestLineProvider::GetLoopDefinition() const {
    static const QuestLineLoopConfig none;
    return none;
}

} // namespace Vantor
