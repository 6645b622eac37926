#pragma once

#include "core/services/FrameSkipper.h"
#include "vehicles/body/Car.h"
#include "vehicles/body/CarConfig.h"

namespace Vantor {

class CarController;
class CarWaterChecker;
class TransportTransmission;
class WheelsController;

// The arcade driving model. Each physics step it works out a car's new velocity and spin from the controls and writes them to the body;
// gravity and collisions are left to the physics. Cars that the player does not drive are stepped half as often.
class CarMovement final : public Owner {
public:
    CarMovement(Car& car, const CarMovementConfig& config, CarController& controller, TransportTransmission& transmission,
        CarWaterChecker& waterChecker, WheelsController& wheelsController);

    void Start();
    void Stop();
    void OnFixedUpdate(float deltaTime);
    void OnLateUpdate(float deltaTime);
    void OnCollisionEnter(const Contact& collision);

    float ForwardSpeed() const { return _forwardSpeed; } // m/s after the last step; negative backwards

    float RightVelocity() const { return Dot(_car.Right(), _car.Velocity()); }

    bool OnGround() const { return _onGround; }

    bool UpsideDown() const { return _upsideDown; }

    float CalcBreakLength() const; // metres

private:
    bool ShouldSkipStep(Vector3 velocity);
    void CheckGround();
    void WheelsFixedUpdate(float forwardSpeed, bool isPlayerDriven);
    Vector3 GroundVelocity(Vector3 velocity, float forwardSpeed, bool hasDriver, float deltaTime) const;
    void RollBackBySteering(Vector3 velocity);
    float TargetYawRate(float forwardSpeed) const;
    Vector3 CounterRoll(Vector3 spin, float deltaTime);
    void OnDrowned();

    Car& _car;
    const CarMovementConfig& _config;
    CarController& _controller;
    TransportTransmission& _transmission;
    CarWaterChecker& _waterChecker;
    WheelsController& _wheelsController;

    static constexpr int MaxSkippedWheelCasts = 15;
    FrameSkipper _standingSkipper, _groundCheckSkipper, _fullSkipper, _coefficientEvaluateSkipper;
    int _skipped = MaxSkippedWheelCasts; // steps since the last wheel cast; the first step casts
    float _fromHitTimer = 0; // seconds; the engine has full power at FromHitMaxTime
    float _frictionCoefficient = 0, _turningCoefficient = 0, _forwardSpeed = 0;
    bool _onGround = false, _upsideDown = false, _isDrowned = false, _safeguarding = false;
};

} // namespace Vantor
