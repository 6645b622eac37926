/*
 * Looks up a car's driver afresh on each call; a null character, as from an empty seat, does not
 * count as the player.
 */
#include "vehicles/drive/CarDriver.h"

#include "transport/seats/CharacterTransportService.h"
#include "units/character/Player.h"
#include "vehicles/body/Car.h"

namespace Vantor {

bool IsPlayerCharacter(const Character* character) { return character && character == Services::TryGet<Player>(); }

Character* DriverOf(const Car& car) { return Services::Get<CharacterTransportService>().TryGetDriver(car); }

} // namespace Vantor
