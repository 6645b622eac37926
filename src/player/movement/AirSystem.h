#pragma once

#include "core/Core.h"

namespace Vantor {

class Character;
class PlayerService;
struct PlayerMovementConfig;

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
    float _airAmount = 0; // 1 is a full breath; it fills once at the start
    float _damageTimer = 0; // s
};

} // namespace Vantor
