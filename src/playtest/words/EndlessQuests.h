#pragma once

#include "core/persistence/StateServices.h"
#include "story/QuestConfig.h"

namespace Vantor {

// How far the city's endless quests are. Read from the saved game, so it also works on an island and between two levels.
inline const LevelQuestLineLoopState& EndlessQuests() {
    const GameState& saved = SavedGame();
    return saved.QuestLineState.StatesByCityIndex.Find(saved.CityLoadState.ActiveCityIndex)->LoopState;
}

inline std::string EndlessQuestName() { // of the one drawn last
    const auto& history = EndlessQuests().RandomQuestIndexHistory;
    if (history.empty()) return "";
    const auto& loop = Content::Only<QuestLineConfig>().GetLoopDefinition(SavedGame().CityLoadState.ActiveCityIndex);
    return std::string(loop.RandomQuestsPool[size_t(history[history.size() - 1])].VisualName);
}

} // namespace Vantor
