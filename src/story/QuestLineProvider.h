#pragma once

#include "core/persistence/StateServices.h"
#include "story/QuestConfig.h"

#include <deque>

namespace Vantor {

// Gives the quest line of the loaded level and the player's progress in it.
struct IQuestLineProvider : IService {
    virtual std::span<const ChapterConfig* const> GetChapters() const = 0;
    virtual std::span<const ChapterConfig* const> GetChaptersOfCity(int cityIndex) const = 0;
    virtual LevelQuestLineState& GetState() = 0;
    virtual LevelQuestLineState& GetStateOfCity(int cityIndex) = 0;
    virtual const QuestLineLoopConfig& GetLoopDefinition() const = 0;
};

// The quest line of a city. Its progress is part of the saved game.
class CityQuestLineProvider final : public Owner, public IQuestLineProvider {
public:
    CityQuestLineProvider();

    std::span<const ChapterConfig* const> GetChapters() const override { return GetChaptersOfCity(CityIndex()); }

    std::span<const ChapterConfig* const> GetChaptersOfCity(int cityIndex) const override;

    LevelQuestLineState& GetState() override { return GetStateOfCity(CityIndex()); }

    LevelQuestLineState& GetStateOfCity(int cityIndex) override;

    const QuestLineLoopConfig& GetLoopDefinition() const override;

private:
    int CityIndex() const { return _gameState->CityLoadState.ActiveCityIndex; }

    // The state that this level started with. Taken at once, because many services ask for passed steps as soon as they awake.
    std::shared_ptr<GameState> _gameState = Services::Get<GameStateService>().HoldState();
};

// A dungeon's progress is never saved. Each call of GetState returns a new record, so other services never see a step as passed.
class DungeonQuestLineProvider final : public Owner, public IQuestLineProvider {
public:
    std::span<const ChapterConfig* const> GetChapters() const override { return GetChaptersOfCity(0); }

    std::span<const ChapterConfig* const> GetChaptersOfCity(int dungeonIndex) const override;

    LevelQuestLineState& GetState() override { return _states.emplace_back(); }

    LevelQuestLineState& GetStateOfCity(int) override { return GetState(); }

    const QuestLineLoopConfig& GetLoopDefinition() const override;

private:
    std::deque<LevelQuestLineState> _states;
};

} // namespace Vantor
