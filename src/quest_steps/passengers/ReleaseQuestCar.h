#pragma once

#include "quests/world/QuestTransportService.h"
#include "transport/seats/CharacterTransportService.h"
#include "vehicles/body/Car.h"

namespace Vantor {

// Leaves a ride's quest car in the world as an ordinary car. An empty one that still stands on its point is removed instead: it would be
// in the way of the next attempt's car.
inline void ReleaseQuestCar(const std::string& id) {
    constexpr float inTheWay = 5; // m
    auto& cars = Services::Get<QuestTransportService>();
    const Car* car = cars.TryGetTransport(id);
    bool isEmpty = car && Services::Get<CharacterTransportService>().IsEmpty(*car);
    cars.DisableAttraction(id);
    cars.DisablePoint(id, isEmpty && Distance(car->GetPosition(), cars.GetSpawnPointPosition(id)) < inTheWay, true);
}

} // namespace Vantor
