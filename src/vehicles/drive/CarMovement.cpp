/*
 * Turns the controls into a new velocity and spin for the car's body. A step looks for the ground
 * and updates the wheels. On the ground it then builds the velocity from engine push and friction;
 * in the air, steering can only add forces that roll a nearly still car over. Next it moves the
 * yaw rate towards its target, damps a tumble and writes the result to the body. The forward speed
 * that comes out feeds the transmission and, in OnLateUpdate, the wheels.
 */
#include "vehicles/drive/CarMovement.h"

#include "core/utility/LayerMasks.h"
#include "core/utility/NumberExt.h"
#include "platform/time/Clock.h"
#include "vehicles/drive/CarController.h"
#include "vehicles/drive/CarDriver.h"
#include "vehicles/drive/CarWaterChecker.h"
#include "vehicles/drive/TransportTransmission.h"
#include "vehicles/drive/WheelsController.h"

#include <cmath>

namespace Vantor {

CarMovement::CarMovement(Car& car, const CarMovementConfig& config, CarController& controller, TransportTransmission& transmission,
    CarWaterChecker& waterChecker, WheelsController& wheelsController)
    : _car(car),
      _config(config),
      _controller(controller),
      _transmission(transmission),
      _waterChecker(waterChecker),
      _wheelsController(wheelsController) {}

void CarMovement::Start() { _waterChecker.Drowned.Subscribe(*this, &CarMovement::OnDrowned); }

void CarMovement::Stop() { _waterChecker.Drowned.Unsubscribe(*this); }

void CarMovement::OnFixedUpdate(float deltaTime) {
    Scope scope("CarMovement.OnFixedUpdate");
    Body& body = _car.BaseBody();
    Vector3 velocity = body.Velocity();
    Character* driver = DriverOf(_car);
    bool isPlayerDriven = IsPlayerCharacter(driver);
    if (!isPlayerDriven) {
        if (ShouldSkipStep(velocity)) return;
        // The longer step makes up for the one left out, so acceleration and friction add up to
        // about the same over time.
        deltaTime *= 2;
    }

    // In the air the ground is looked for on each step that runs, so a landing is noticed at once;
    // a take-off may be noticed a few steps late.
    if (!_onGround || _groundCheckSkipper.IncrementAndCheck(5)) CheckGround();
    Vector3 forward = _car.Forward();
    float forwardSpeed = Dot(velocity, forward);
    WheelsFixedUpdate(forwardSpeed, isPlayerDriven);

    if (_onGround) {
        if (isPlayerDriven || _coefficientEvaluateSkipper.IncrementAndCheck(5)) {
            // Only the turning curve gets a clamped share. Above MaxSpeed the friction curve is
            // read past 1.
            float speedShare = std::abs(forwardSpeed) / _config.MaxSpeed;
            _frictionCoefficient = _config.FrictionCoefFromSpeed.At(speedShare);
            _turningCoefficient = _config.TurningFromSpeed.At(Clamp01(speedShare));
        }
        velocity = GroundVelocity(velocity, forwardSpeed, driver, deltaTime);
        // Engine power comes back only while the car is on the ground. The timer starts at 0, so a
        // new car also builds up to full power.
        _fromHitTimer = std::min(_fromHitTimer + deltaTime, _config.FromHitMaxTime);
    } else {
        RollBackBySteering(velocity);
        if (_upsideDown) velocity *= 0.9f;
    }

    Vector3 spin = body.Spin();
    spin.y = MoveTowards(spin.y, TargetYawRate(forwardSpeed), _config.AngularAcceleration * (driver ? deltaTime : deltaTime / 3));
    spin = CounterRoll(spin, deltaTime);
    if (_isDrowned) {
        // These cuts apply per step, whatever its length.
        velocity.y *= 0.9f;
        spin /= 1.5f;
    }

    // Writing wakes the body, so a parked car could never fall asleep if every tiny correction were written.
    constexpr float negligible = 1e-3f;
    if (!body.IsKinematic() && Distance(velocity, body.Velocity()) + Distance(spin, body.Spin()) > negligible) {
        body.SetVelocity(velocity);
        body.SetSpin(spin);
    }
    _forwardSpeed = Dot(velocity, forward);
    _transmission.Update(_forwardSpeed, deltaTime);
}

bool CarMovement::ShouldSkipStep(Vector3 velocity) {
    bool isStanding = Flat(velocity).Length() < 0.15f && std::abs(_controller.Gas()) < 0.1f;
    return (isStanding && _standingSkipper.IncrementAndCheck(15)) || !_fullSkipper.IncrementAndCheck(2);
}

void CarMovement::CheckGround() {
    constexpr float roofReach = 3; // metres
    _onGround = _wheelsController.IsOnGround();
    _upsideDown = !_onGround && Physics::CastRay({_car.GetPosition(), _car.Up()}, roofReach, LayerMasks::Ground);
}

void CarMovement::WheelsFixedUpdate(float forwardSpeed, bool isPlayerDriven) {
    // The faster the car, the fewer steps pass between casts, and the added 1 avoids a division by
    // zero at rest. If DistancePerWheelsUpdate were 1 and the step 0.02 s, a car at 9 m/s would
    // skip 1 / 10 / 0.02 + 1 = 6 steps; at rest the result of 51 is capped at 15.
    float stepsPerCast = _config.DistancePerWheelsUpdate / (std::abs(forwardSpeed) + 1) / Clock::FixedStep();
    int limit = isPlayerDriven ? 0 : static_cast<int>(std::min<float>(stepsPerCast + 1, MaxSkippedWheelCasts));
    if (_skipped++ < limit) return;
    _wheelsController.FixedUpdate(_car.Up());
    _skipped = 0;
}

Vector3 CarMovement::GroundVelocity(Vector3 velocity, float forwardSpeed, bool hasDriver, float deltaTime) const {
    Vector3 forward = _car.Forward(), right = _car.Right();
    float gas = _controller.Gas();
    // Gas against the motion brakes: at 10 m/s with gas -1 the product is -10, so
    // BrakeAcceleration applies. At 1 m/s or less the transmission takes over, which lets the car
    // pull away in the other direction.
    bool isAgainstMotion = std::abs(forwardSpeed) > 1 && forwardSpeed * gas <= 0;
    float acceleration = isAgainstMotion ? _config.BrakeAcceleration : _transmission.GetCurrentAcceleration(forwardSpeed);
    std::optional<Vector3> groundNormal = _wheelsController.GetGroundNormal();
    // The push follows the slope under the wheels, not the tilt of the body.
    Vector3 wheelsForward = groundNormal ? Cross(right, *groundNormal) : forward;
    // After a hard blow the timer is negative, and the clamp then holds the engine at no power
    // until it climbs above 0.
    velocity += wheelsForward * (acceleration * Clamp01(_fromHitTimer / _config.FromHitMaxTime) * gas * deltaTime);

    auto cutByFriction = [&](Vector3 axis, float friction) { // never more than stops the motion along the axis
        float most = friction * _frictionCoefficient * deltaTime;
        return std::clamp(Dot(velocity, axis), -most, most);
    };
    float frontal = _config.FrictionFrontal + (_controller.Brakes() ? _config.BrakeAcceleration : 0);
    float lateralCut = cutByFriction(right, _config.FrictionPerpendicular);
    // Friction along the car, and the brakes with it, work only without gas. This relies on
    // CarController setting the gas to 0 whenever the brakes are on.
    float longCut = std::abs(gas) > 0.001f ? 0 : cutByFriction(forward, frontal);
    if (!hasDriver) {
        // Reduced after the clamp, so an empty car loses its last bit of speed over several steps.
        lateralCut /= 2;
        longCut /= 3;
    }
    return velocity - right * lateralCut - forward * longCut;
}

void CarMovement::RollBackBySteering(Vector3 velocity) {
    float steering = _controller.Steering();
    if (velocity.Length() >= 1 || steering == 0) return;
    _car.AddTorque(_car.Forward() * (_config.UpsideDownFixTorque * -steering), Force::Continuous);
    _car.AddForce(WorldUp * (std::abs(steering) * _config.UpsideDownFixUpwards), Force::Continuous);
}

float CarMovement::TargetYawRate(float forwardSpeed) const {
    // Steering is already mirrored in reverse by CarController, so the multiplier below changes
    // only the strength of the turn.
    float rate = _turningCoefficient * _config.TurningSpeed * ToRadians * _controller.Steering();
    if (!_onGround) rate *= _config.TurningMultiplierInAir;
    if (forwardSpeed < 0) rate *= _config.TurningMultiplierInReverse;
    return rate;
}

Vector3 CarMovement::CounterRoll(Vector3 spin, float deltaTime) {
    constexpr float damping = 0.9f, safeSpin = 3; // per step; rad/s
    float roll = To180(_car.GetLocalEulerAngles().z);
    if (!_safeguarding && std::abs(roll) < _config.MinEulerAnglesZ) return spin;
    // Pushes against the roll in proportion to the excess: at a roll of 40 degrees with a limit of
    // 30, it is -10 * ReturnPowerAngleZ * deltaTime about the forward axis. The yaw is left as it
    // was.
    float correction = (std::abs(roll) - _config.MinEulerAnglesZ) * _config.ReturnPowerAngleZ * (roll >= 0 ? -1 : 1) * deltaTime;
    Vector3 tumble = Flat(spin + _car.Forward() * correction) * damping;
    // Keeps the damping on in later steps, even at a small roll, until the tumble has slowed to 3
    // rad/s.
    _safeguarding = tumble.Length() > safeSpin;
    return {tumble.x, spin.y, tumble.z};
}

void CarMovement::OnLateUpdate(float deltaTime) { _wheelsController.LateUpdate(_forwardSpeed, _controller, deltaTime); }

// A blow from the front or from behind stalls the engine for a moment; one from the side hardly does.
void CarMovement::OnCollisionEnter(const Contact& collision) {
    float factor = IsDrivenByPlayer(_car) ? 1 : 5;
    float alongCar = Dot(Normalize(collision.Impulse), _car.Forward());
    // Squaring treats front and rear alike and favours straight hits: at 45 degrees half of the
    // impulse counts, from the side none.
    _fromHitTimer -= factor * alongCar * alongCar * collision.Impulse.Length() * _config.FromHitToTime;
    // Limits how long the engine can stay dead. With FromHitMaxTime at 2 s the floor is -1 s for
    // the player's car and -5 s for others.
    _fromHitTimer = std::max(_fromHitTimer, -0.5f * factor * _config.FromHitMaxTime);
}

float CarMovement::CalcBreakLength() const {
    // At 10 m/s, with friction and brakes adding up to 20, this gives 5.5 m. Constant braking
    // would need v * v / 2a = 2.5 m, so the estimate is generous; it leaves out the friction
    // coefficient.
    return 1.1f * _forwardSpeed * _forwardSpeed / (_config.FrictionFrontal + _config.BrakeAcceleration);
}

void CarMovement::OnDrowned() {
    _isDrowned = true;
    if (!_car.IsKinematic()) {
        // Sideways speed drops to a sixth and vertical speed to about a eighteenth. With gravity
        // off below, the damping in OnFixedUpdate then brings the sinking almost to a halt.
        _car.SetVelocity(_car.Velocity() / 6 * Vector3(1, 0.33f, 1));
        _car.SetAngularVelocity(_car.AngularVelocity() * 0.5f);
    }
    _car.SetUseGravity(false);
}

} // namespace Vantor
