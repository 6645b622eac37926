#pragma once

#include "core/persistence/StateServices.h"
#include "units/character/Character.h"

namespace Vantor {

// Saves the player's position for the next session. `PlayerService` calls Init once and PersistIfNeeded in every late update.
class IPlayerPositionPersistence : public IService {
public:
    virtual void Init(Character& player) = 0;
    virtual void PersistIfNeeded() = 0;
};

// Stores one position per city, in the game state that the level began with.
class CityPlayerPositionPersistence final : public Owner, public IPlayerPositionPersistence {
public:
    void Init(Character& player) override;
    void PersistIfNeeded() override; // skipped while the player is dead

private:
    Ref<Character> _player;
    std::shared_ptr<GameState> _gameState;
    int _cityIndex = 0;
};

class DungeonPlayerPositionPersistence final : public Owner, public IPlayerPositionPersistence {
public:
    void Init(Character&) override {}

    void PersistIfNeeded() override {}
};

} // namespace Vantor
