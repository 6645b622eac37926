#pragma once

#include "core/Core.h"
#include "player/movement/PlayerMovementConfig.h"

namespace Vantor {

class Character;
class PlayerService;

// Drains the player's air while swimming, and deals damage when it runs out.
class AirSystem final : public Owner {
public:
    AirSystem(Character& player, PlayerService& playerService, const PlayerMovementConfig& config)
        : _player(player), _playerService(playerService), _config(config) {}

    void FixedUpdate(float deltaTime);

private:
    void Drown(float deltaTime);

    Character& _player;
    PlayerService& _playerService;
    const PlayerMovementConfig& _config;
    float _airAmount = 0; // 1 is a full breath; the bar fills once at the start of play
    float _damageTimer = 0; // s
};

} // namespace Vantor
