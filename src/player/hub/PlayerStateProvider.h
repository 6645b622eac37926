#pragma once

#include "core/persistence/StateServices.h"

namespace Vantor {

// Provides the player state for this kind of level.
class IPlayerStateProvider : public IService {
public:
    virtual PlayerState& Provide() = 0;
};

class CityPlayerStateProvider final : public Owner, public IPlayerStateProvider {
public:
    PlayerState& Provide() override { return SavedGame().PlayerState; }
};

// Dungeons keep no player state: every call returns a fresh one.
class DungeonPlayerStateProvider final : public Owner, public IPlayerStateProvider {
public:
    PlayerState& Provide() override { return _state = {}; }

private:
    PlayerState _state;
};

} // namespace Vantor
