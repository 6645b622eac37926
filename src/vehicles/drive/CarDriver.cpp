#include "vehicles/drive/CarDriver.h"

#include "player/hub/Player.h"
#include "transport/seats/CharacterTransportService.h"
#include "vehicles/body/Car.h"

namespace Vantor {

bool IsPlayerCharacter(const Character* character) { return character && character == Services::TryGet<Player>(); }

Character* DriverOf(const Car& car) { return Services::Get<CharacterTransportService>().TryGetDriver(car); }

} // namespace Vantor
