#include "vehicles/drive/CarDriver.h"

#include "player/hub/Player.h"
#include "player/hub/PlayerService.h"
#include "transport/seats/CharacterTransportService.h"
#include "vehicles/body/Car.h"

namespace Vantor {

bool IsPlayerCharacter(const Character* character) {
    auto* players = Services::TryGet<PlayerService>();
    return character && players && players->HasPlayer() && character == &players->Player();
}

Character* DriverOf(const Car& car) { return Services::Get<CharacterTransportService>().TryGetDriver(car); }

} // namespace Vantor
