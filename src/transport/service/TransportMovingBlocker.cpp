/*
 * Switches a blocked car between a mass of 1000 and its normal mass, driven by the collision
 * events it listens to while the car is blocked.
 */
#include "transport/service/TransportMovingBlocker.h"

namespace Vantor {

void TransportMovingBlocker::BlockCar(Car& car) {
    if (_blockedCars.Contains(car)) return;
    _blockedCars.Add(car);
    car.SetBaseMass(CarBigMass);
    car.CollisionEnter.Subscribe(*this, &TransportMovingBlocker::OnCollisionEnter);
    car.CollisionExit.Subscribe(*this, &TransportMovingBlocker::OnCollisionExit);
}

void TransportMovingBlocker::UnblockCar(Car& car) {
    if (!_blockedCars.Remove(car)) return;
    car.RestoreMass();
    car.CollisionEnter.Unsubscribe(*this);
    car.CollisionExit.Unsubscribe(*this);
}

void TransportMovingBlocker::OnCollisionEnter(Car& car, const Contact& collision) {
    if (!collision.FindOther<Car>()) return;
    _blockedCars.Get(car).Add(collision.OtherObject);
    car.RestoreMass();
    car.SetVelocity(Flat(car.Velocity()));
}

void TransportMovingBlocker::OnCollisionExit(Car& car, const Contact& collision) {
    OrderedSet<Ref<Object>>& touching = _blockedCars.Get(car);
    // With two cars touching, the first to leave only shrinks the set, and the second brings the
    // big mass back. Objects that are not cars were never added, so Remove fails and the mass
    // stays.
    if (touching.Remove(collision.OtherObject) && touching.empty()) car.SetBaseMass(CarBigMass);
}

} // namespace Vantor
