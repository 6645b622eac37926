#pragma once

#include "core/services/Hooks.h"
#include "online/analytics/IQuestLineAnalytics.h"
#include "story/QuestLineProvider.h"

namespace Vantor {

// Names the current quest of a city level.
class CityQuestLineAnalytics final : public Owner, public IQuestLineAnalytics {
public:
    int GetCurrentQuestSequentialIndex() const override;
    std::string GetCurrentQuestID() const override; // "chapter_01_quest_03"

private:
    Uses<IQuestLineProvider> _provider;
};

// Names the quest of a dungeon level.
class DungeonQuestLineAnalytics final : public Owner, public IQuestLineAnalytics {
public:
    int GetCurrentQuestSequentialIndex() const override;
    std::string GetCurrentQuestID() const override;

private:
    Uses<GameStateService> _gameStateService;
};

} // namespace Vantor
