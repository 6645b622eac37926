#pragma once

#include "core/persistence/StateServices.h"

namespace Vantor {

// What is remembered of the player in a level of this kind.
class IPlayerStateProvider : public IService {
public:
    virtual PlayerState& Provide() = 0;
};

class CityPlayerStateProvider final : public Owner, public IPlayerStateProvider {
public:
    PlayerState& Provide() override { return Services::Get<GameStateService>().GetGameState().PlayerState; }
};

// Whatever he does in a dungeon is forgotten there.
class DungeonPlayerStateProvider final : public Owner, public IPlayerStateProvider {
public:
    PlayerState& Provide() override { return _state = {}; }

private:
    PlayerState _state;
};

} // namespace Vantor
