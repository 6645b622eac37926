/*
 * Turns a level type into a load: the dungeon at index 0, or a reload of the active city; a jail
 * or an unknown value ends in OutOfRange.
 */
#include "app/flow/TeleportService.h"

namespace Vantor {

void TeleportService::Teleport(LevelType levelType) {
    switch (levelType) {
    case LevelType::Dungeon:
        if (!_dungeonLoadService->HasDungeon(0)) throw InvalidOperation("There is no dungeon to go to");
        _gameStateService->GetGameState().PlayerState.SpawnInDungeonSpawnPoint = true;
        return _dungeonLoadService->LoadDungeon(0);
    case LevelType::City: return _cityLoadService->ReloadAndRunActiveCity();
    case LevelType::Jail: break;
    }
    throw OutOfRange("levelType");
}

} // namespace Vantor
