/*
 * Decides whether a quest step that depends on a car must fail, and for which reason. The
 * quest-car check swaps a car the quest transport service doesn't know for null and then runs the
 * general check. That one looks at the player first and at the car's state second.
 */
#include "quests/world/QuestFailQueryService.h"

#include "quests/world/QuestTransportService.h"
#include "transport/seats/CharacterTransportService.h"
#include "transport/service/TransportService.h"
#include "units/character/Player.h"
#include "units/model/CharacterUnitService.h"
#include "units/model/TransportUnitService.h"
#include "vehicles/body/Car.h"

namespace Vantor {

std::optional<FailReason> QuestFailQueryService::ShouldFailQuestCar(const Player& player, const Car* questCar) const {
    bool isQuestCar = questCar && Services::Get<QuestTransportService>().IsQuestCar(*questCar);
    return ShouldFailCar(player, isQuestCar ? questCar : nullptr);
}

std::optional<FailReason> QuestFailQueryService::ShouldFailCar(const Player& player, const Car* car) const {
    // The player's death wins: if the player is dead and the car is lost too, the result is
    // PlayerIsDead.
    if (Services::Get<CharacterUnitService>().IsDead(player)) return FailReason::PlayerIsDead;
    if (IsLostCar(car)) return FailReason::LooseCar;
    return std::nullopt;
}

bool QuestFailQueryService::IsLostCar(const Car* car) const {
    const auto& transport = Services::Get<TransportService>();
    const auto& units = Services::Get<TransportUnitService>();
    // The validity test has to stay first, since the tests after it dereference the car.
    if (!transport.IsValid(car) || !car->GetObject().IsActiveInTree()) return true;
    return !transport.IsAvailableToSeat(*car) || !units.IsExist(car) || units.IsDead(*car); // a wreck has lost its unit
}

bool QuestFailQueryService::CharacterSitInOtherTransport(const Character& character, const Car* questCar) const {
    const Car* car = Services::Get<CharacterTransportService>().TryGetTransport(character);
    return car && car != questCar;
}

} // namespace Vantor
