#pragma once

#include "world/levels/CityLoadService.h"
#include "world/levels/DungeonLoadService.h"

namespace Vantor {

// Sends the player into the dungeon and back.
class TeleportService final : public Owner, public IService {
public:
    void Teleport(LevelType levelType);

private:
    Uses<CityLoadService> _cityLoadService;
    Uses<DungeonLoadService> _dungeonLoadService;
    Uses<GameStateService> _gameStateService;
};

} // namespace Vantor
