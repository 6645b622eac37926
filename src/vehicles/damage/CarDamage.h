#pragma once

#include "platform/view/ParticleEffect.h"
#include "vehicles/body/Car.h"
#include "vehicles/body/CarConfig.h"
#include "vehicles/damage/BreakableParts.h"

namespace Vantor {

class BreakablePartController;

// What a crash does to the car itself: damage to the parts on the side that was hit, debris, and sparks while it scrapes along.
// Crashes never lower the car's own health.
class CarDamage final : public Owner {
public:
    CarDamage(Car& car, const CarExplosionConfig& config, BreakablePartController& breakablePartController)
        : _car(car), _config(config), _breakablePartController(breakablePartController) {}

    void Start();
    void Stop();
    void OnFixedUpdate();
    void OnUpdate(float deltaTime);
    void OnCollisionEnter(const Contact& collision);
    void OnCollisionStay(const Contact& collision);

    BreakablePartSide CalculateCollisionSide(Vector3 contactPoint) const; // never a corner

private:
    bool IsRammedBy(const Body& other) const;
    void ApplyCollisionBreakablePartsDamage(BreakablePartSide side, float damage, Vector3 impulse);

    Car& _car;
    const CarExplosionConfig& _config;
    BreakablePartController& _breakablePartController;
    Ref<ParticleEffect> _mySparks;
    bool _scratching = false; // in this physics step
    bool _isSparking = false;
};

} // namespace Vantor
