#pragma once

#include "vehicles/body/Car.h"
#include "vehicles/body/CarConfig.h"

namespace Vantor {

struct CarCollisionEventArgs {
    const Contact& Collision;
    IUnitView* UnitView = nullptr; // the character, car or resource node that was hit, if any
};

// What a moving car does to others: it runs people over, rams resource nodes, and loosens the props in its way.
class CarCollisions final : public Owner {
public:
    Event<const CarCollisionEventArgs&> Entered; // every contact, before any damage is dealt

    CarCollisions(Car& car, const CarCollisionsConfig& config) : _car(car), _config(config) {}

    static float CalcFarmDamage(float impactSpeed, int toolDamage);

    void OnFixedUpdate(float deltaTime);
    void OnCollisionEnter(const Contact& collision);

private:
    void Ram(IUnitView& unit, float damage, DamageType type);
    void HitResourceNode(IUnitView& unit, float impactSpeed);

    Car& _car;
    const CarCollisionsConfig& _config;
};

} // namespace Vantor
