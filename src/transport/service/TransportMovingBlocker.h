#pragma once

#include "platform/base/Tables.h"
#include "vehicles/body/Car.h"

namespace Vantor {

// Makes parked cars heavy, so that people and props cannot push them away. While another car touches one, it has its normal mass.
class TransportMovingBlocker final : public Owner {
public:
    static constexpr float CarBigMass = 1000;

    void BlockCar(Car& car);
    void UnblockCar(Car& car);

private:
    void OnCollisionEnter(Car& car, const Contact& collision);
    void OnCollisionExit(Car& car, const Contact& collision);

    OrderedMap<Ref<Car>, OrderedSet<Ref<Object>>> _blockedCars; // each with the car bodies that touch it
};

} // namespace Vantor
