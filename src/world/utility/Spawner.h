#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"

namespace Vantor {

// Marks a spawn point of some kind and zone for a level's author. Not used in this city.
class Spawner final : public Component {
public:
    enum class SpawnType { Citizen, RoadCar, ParkedCar };
    enum class Zone { Main, FirstLayer, SecondLayer, ThirdLayer, Any };

    Vector3 Position() const { return GetObject().Position(); }

    static void Describe(Describer<Spawner>& type) { type.Fields<&Spawner::_type, &Spawner::_zone>(); }

private:
    SpawnType _type = SpawnType::Citizen;
    Zone _zone = Zone::Main;
};

} // namespace Vantor
