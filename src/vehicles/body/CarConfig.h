#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

#include <string>
#include <vector>

namespace Vantor::Platform {
class ParticleEffect;
class Problems;
} // namespace Vantor::Platform

namespace Vantor {

struct CarSoundConfig;

// Gears are listed by rising speed. The first one is the reverse gear: it lies below 0 m/s.
struct TransportGear {
    float MinSpeed = 0, MaxSpeed = 0; // m/s
    float Acceleration = 0; // m/s2
    Curve AccelerationFromSpeed; // over the speed's place within the gear, 0 to 1
    float NoGasTime = 0; // seconds without drive after shifting up into it
};

// How a car model drives. Read by CarMovement.
struct CarMovementConfig {
    std::string Id;
    float MaxSpeed = 0; // m/s; the gears are scaled to it
    float TurningSpeed = 0; // degrees/s at full steering
    float MaxAcceleration = 0; // m/s2; the gears are scaled to it
    float TurningMultiplierInAir = 0.5f, TurningMultiplierInReverse = 1;
    float FrictionPerpendicular = 0, FrictionFrontal = 0; // m/s2: sideways grip, rolling resistance
    float AngularAcceleration = 0; // rad/s2
    float BrakeAcceleration = 200; // m/s2
    Curve TurningFromSpeed, FrictionCoefFromSpeed; // factors over speed / MaxSpeed; the second scales grip, rolling and brakes
    Vector3 CenterOfMassShift;
    float DistancePerWheelsUpdate = 0; // metres between ground casts of cars that the player does not drive
    float FromHitMaxTime = 0; // seconds that the engine takes to reach full power, after spawning or a crash
    float FromHitToTime = 0; // seconds of that ramp lost per N s of a crash
    float MinEulerAnglesZ = 0, ReturnPowerAngleZ = 0; // degrees of roll from which the car is pushed back, and how hard per degree
    float UpsideDownFixTorque = 0, UpsideDownFixUpwards = 0; // N m and N from steering while the car lies on its side or roof
    std::vector<TransportGear> Gears;
};

// The effects, part damage and sound thresholds of crashes and explosions.
struct CarExplosionConfig {
    std::string Id;
    const ParticleEffect *ExplosionPrefab = nullptr, *SmokeEffect = nullptr, *HitEffect = nullptr, *SparksEffect = nullptr;
    Vector3 ExplosionLocalPosition;
    float ExplosionImpulseUp = 0; // N s
    float EffectAppearMagnitude = 0, SparksAppearMagnitude = 0; // N s
    float PercentToSmoke = 0; // share of the start health
    float ImpulseToPartDamageCurveArgumentCoefficient = 0.1f;
    Curve ImpulseToPartDamageCurve;
    float MovingOnTheTargetDamageMultiplier = 1; // for the car that is rammed
    float LightsDeformationDistance = 0, LightsDeformationPower = 0;
    float MinSoundEffectMagnitude = 0, MaxSoundEffectMagnitude = 0; // N s
    float MinVelocityForSound = 0, MaxVelocityForSound = 0; // m/s

    float CalculateBasePartDamage(Vector3 collisionImpulse) const {
        return ImpulseToPartDamageCurve.At(Flat(collisionImpulse).Length() * ImpulseToPartDamageCurveArgumentCoefficient);
    }
};

struct CarCollisionsConfig {
    std::string Id;
    float HitImpulseToUnit = 0; // N s for each m/s of the car
    float HitImpulseUpToUnit = 0; // N s
};

struct CarWheelsVisualiserConfig {
    std::string Id;
    float MaxSteeringAngle = 45; // degrees
    float WheelRadius = 0.31f, WheelMaxInsideDistance = 0.15f, WheelMaxOutsideDistance = 0.15f; // metres
    float DriftCoefficient = 0.12f; // sideways speed / forward speed from which the car drifts
};

// All settings of one car model. TransportConfig pairs it with the model's template.
struct CarConfig {
    std::string Id;
    const CarMovementConfig* MovementConfig = nullptr;
    const CarExplosionConfig* ExplosionConfig = nullptr;
    const CarCollisionsConfig* CollisionsConfig = nullptr;
    const CarWheelsVisualiserConfig* WheelsVisualiserConfig = nullptr;
    const CarSoundConfig* SoundConfig = nullptr;
};

void Check(const CarMovementConfig& config, Problems& problems);

} // namespace Vantor
