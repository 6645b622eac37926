#pragma once

#include "core/persistence/StateServices.h"
#include "units/character/Character.h"

namespace Vantor {

// Where the player stands when he comes back. `PlayerService` tells it of him once, and then asks in every late frame.
class IPlayerPositionPersistence : public IService {
public:
    virtual void Init(Character& player) = 0;
    virtual void PersistIfNeeded() = 0;
};

// Remembered for each city, in the record that the level began with.
class CityPlayerPositionPersistence final : public Owner, public IPlayerPositionPersistence {
public:
    void Init(Character& player) override;
    void PersistIfNeeded() override; // the dead stay where they fell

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
