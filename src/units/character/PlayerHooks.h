#pragma once

namespace Vantor {

class Player;

// The hooks of services that need the player. Each is called once a level, in the order of services.
struct IPlayerCreated {
    virtual ~IPlayerCreated() = default;
    virtual void OnPlayerCreated(Player& player) = 0; // behind the black screen, before the level's intro
};

struct IPlayStarted {
    virtual ~IPlayStarted() = default;
    virtual void OnPlayStarted() = 0; // after the intro, once the player can be moved
};

} // namespace Vantor
