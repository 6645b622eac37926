#pragma once

#include "platform/base/Tables.h"
#include "vehicles/body/Car.h"
#include "vehicles/body/CarConfig.h"
#include "vehicles/damage/BreakableParts.h"

namespace Vantor {

// Keeps the health of a car's breakable parts for one spawn, and tells each part how damaged it is.
class BreakablePartController final : public Owner {
public:
    explicit BreakablePartController(Car& car) : _car(car) {}

    void Start();
    void Stop();
    void ApplyDamage(BreakablePartBase& part, float baseDamageValue, Vector3 impulse);
    float CalculateDamageMultiplier() const;

    float GetHealth(const BreakablePartBase& part) const { return _healthByPart.ValueOr(part); }

private:
    Car& _car;
    OrderedMap<Ref<BreakablePartBase>, float> _healthByPart;
};

// Damages dangling parts by their own knocks.
class BreakablePartSelfCollisionDamage final : public Owner {
public:
    BreakablePartSelfCollisionDamage(Car& car, BreakablePartController& breakablePartController, const CarExplosionConfig& config)
        : _car(car), _breakablePartController(breakablePartController), _config(config) {}

    void Start();
    void Stop();

private:
    void OnPartCollision(BreakablePartBase& part, const Contact& collision);

    Car& _car;
    BreakablePartController& _breakablePartController;
    const CarExplosionConfig& _config;
};

} // namespace Vantor
