/*
 * Writes the living player's position into the saved slot of the city the level began in.
 */
#include "player/hub/PlayerPositionPersistence.h"

#include "units/model/CharacterUnitService.h"

namespace Vantor {

void CityPlayerPositionPersistence::Init(Character& player) {
    _player = player;
    _gameState = Services::Get<GameStateService>().HoldState();
    // Read once, so a later change of active city doesn't redirect the writes.
    _cityIndex = _gameState->CityLoadState.ActiveCityIndex;
}

void CityPlayerPositionPersistence::PersistIfNeeded() {
    if (!_player || Services::Get<CharacterUnitService>().IsDead(*_player)) return;
    _gameState->PlayerState.LatestCityPositions[_cityIndex] = Vector3Light::From(_player->Position());
}

} // namespace Vantor
