#include "story/QuestLineProvider.h"

namespace Vantor {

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
