#include "vehicles/drive/CarMovement.h"

#include "core/utility/LayerMasks.h"
#include "core/utility/NumberExt.h"
#include "platform/time/Clock.h"
#include "vehicles/body/CarSurroundings.h"
#include "vehicles/drive/CarController.h"
#include "vehicles/drive/CarDriver.h"
#include "vehicles/drive/CarWaterChecker.h"
#include "vehicles/drive/TransportTransmission.h"
#include "vehicles/drive/WheelsController.h"

#include <cmath>

namespace Vantor {

static constexpr float LeastPush = 0.2f; // of the gas
static constexpr float BackingTime = 0.7f; // s
static constexpr float MostRoom = 4; // m; farther away nothing counts

static bool IsStraight(float steering) { return std::abs(steering) < 0.1f; }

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
        deltaTime *= 2;
    }

    if (!_onGround || _groundCheckSkipper.IncrementAndCheck(5)) CheckGround();
    Vector3 forward = _car.Forward();
    float forwardSpeed = Dot(velocity, forward);
    WheelsFixedUpdate(forwardSpeed, isPlayerDriven);

    if (isPlayerDriven) {
        bool isPushing = std::abs(_controller.Gas()) > LeastPush && !_isDrowned && !body.IsKinematic();
        if (_wayBack.Update(_car, isPushing, _onGround, deltaTime)) return;
        CheckStuck(forwardSpeed, deltaTime);
    } else
        _isStuck = false, _backingTime = _clearingTime = 0;
    if (_onGround) {
        if (isPlayerDriven || _coefficientEvaluateSkipper.IncrementAndCheck(5)) {
            float speedShare = std::abs(forwardSpeed) / _config.MaxSpeed;
            _frictionCoefficient = _config.FrictionCoefFromSpeed.At(speedShare);
            _turningCoefficient = _config.TurningFromSpeed.At(Clamp01(speedShare));
        }
        velocity = GroundVelocity(velocity, forwardSpeed, driver, deltaTime);
        _fromHitTimer = std::min(_fromHitTimer + deltaTime, _config.FromHitMaxTime);
    } else {
        RollBackBySteering(velocity);
        if (_upsideDown) velocity *= 0.9f;
    }

    Vector3 spin = body.Spin();
    bool isRollingOut = _backingTime > 0 && !IsCaughtBehind(forwardSpeed);
    if (!isRollingOut) // the walls of a gap straighten a car that backs out of it
        spin.y = MoveTowards(spin.y, TargetYawRate(forwardSpeed), _config.AngularAcceleration * (driver ? deltaTime : deltaTime / 3));
    spin = CounterRoll(spin, deltaTime);
    if (_isDrowned) {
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
    float stepsPerCast = _config.DistancePerWheelsUpdate / (std::abs(forwardSpeed) + 1) / Clock::FixedStep();
    int limit = isPlayerDriven ? 0 : static_cast<int>(std::min<float>(stepsPerCast + 1, MaxSkippedWheelCasts));
    if (_skipped++ < limit) return;
    _wheelsController.FixedUpdate(_car.Up());
    _skipped = 0;
}

Vector3 CarMovement::GroundVelocity(Vector3 velocity, float forwardSpeed, bool hasDriver, float deltaTime) const {
    Vector3 forward = _car.Forward(), right = _car.Right();
    constexpr float turningGas = 0.2f; // more would press the car so hard against what holds it that it couldn't turn
    constexpr float backingSpeed = 3; // m/s
    float gas = _controller.Gas();
    if (_backingTime > 0)
        gas = std::abs(forwardSpeed) < backingSpeed ? -gas : 0;
    else if (_isStuck)
        gas = std::clamp(gas, -turningGas, turningGas);
    bool isAgainstMotion = std::abs(forwardSpeed) > 1 && forwardSpeed * gas <= 0;
    float acceleration = isAgainstMotion ? _config.BrakeAcceleration : _transmission.GetCurrentAcceleration(forwardSpeed);
    std::optional<Vector3> groundNormal = _wheelsController.GetGroundNormal();
    Vector3 wheelsForward = groundNormal ? Cross(right, *groundNormal) : forward;
    velocity += wheelsForward * (acceleration * Clamp01(_fromHitTimer / _config.FromHitMaxTime) * gas * deltaTime);

    auto cutByFriction = [&](Vector3 axis, float friction) { // never more than stops the motion along the axis
        float most = friction * _frictionCoefficient * deltaTime;
        return std::clamp(Dot(velocity, axis), -most, most);
    };
    float frontal = _config.FrictionFrontal + (_controller.Brakes() ? _config.BrakeAcceleration : 0);
    float lateralCut = cutByFriction(right, _config.FrictionPerpendicular);
    float longCut = std::abs(gas) > 0.001f ? 0 : cutByFriction(forward, frontal);
    if (!hasDriver) {
        lateralCut /= 2;
        longCut /= 3;
    }
    if (_isStuck) lateralCut = 0; // so that walls beside a car that turns on the spot can push it aside
    return velocity - right * lateralCut - forward * longCut;
}

void CarMovement::RollBackBySteering(Vector3 velocity) {
    float steering = _controller.Steering();
    if (velocity.Length() >= 1 || steering == 0) return;
    _car.AddTorque(_car.Forward() * (_config.UpsideDownFixTorque * -steering), Force::Continuous);
    _car.AddForce(WorldUp * (std::abs(steering) * _config.UpsideDownFixUpwards), Force::Continuous);
}

// A player whose car pushes against something means to get past it, not to stand there. The car turns on the spot, and slides off what it
// touches. Where a gap keeps it from turning, it backs out first. Where that doesn't help either, as in an alley, it turns away from the
// side that the thumb points to, and follows the wall there until the wall ends.
void CarMovement::CheckStuck(float forwardSpeed, float deltaTime) {
    constexpr float standing = 1; // m/s
    constexpr float patience = 0.3f, trying = 0.2f, clearing = 0.8f; // s
    constexpr float slowestTurn = 0.2f; // rad/s
    constexpr float stubborn = 1.2f, stubbornAhead = 3; // s; a thumb that points ahead has no side to follow
    float gas = _controller.Gas(), direction = gas > 0 ? 1 : -1;
    bool isPushing = _onGround && std::abs(gas) > LeastPush && forwardSpeed * direction < standing;
    _pushingTime = isPushing ? _pushingTime + deltaTime : 0;
    _isStuck = _pushingTime > patience;
    _backingTime = _isStuck ? std::max(_backingTime - deltaTime, 0.0f) : 0;
    if (_isStuck) ChooseStuckSteering(direction);
    bool isHeld = _isStuck && _backingTime == 0 && std::abs(_car.AngularVelocity().y) < slowestTurn;
    _heldTime = isHeld ? _heldTime + deltaTime : 0;
    if (_heldTime > trying) {
        float beforeTurningAway = IsStraight(_controller.Steering()) ? stubbornAhead : stubborn;
        bool isOpenAhead = std::min(RoomAhead(-1, direction, 0), RoomAhead(1, direction, 0)) == MostRoom;
        _isTurningAway = !_isTurningAway && isOpenAhead && _wayBack.TryingTime() > beforeTurningAway;
        if (_isTurningAway)
            _stuckSteering = -_stuckSteering;
        else
            _backingTime = BackingTime;
        _heldTime = 0;
    }
    bool isAlongWall = _isTurningAway && _clearingTime > 0 && _controller.Steering() * _stuckSteering < 0 && IsWallBeside(-_stuckSteering);
    _clearingTime = _isStuck || isAlongWall ? clearing : _clearingTime - deltaTime;
    if (_clearingTime <= 0) _isTurningAway = false;
}

// Says whether the tail has caught on something while the car backs out of a gap. The car then turns back a little.
bool CarMovement::IsCaughtBehind(float forwardSpeed) const {
    constexpr float rolling = 0.3f; // m/s
    return _backingTime < BackingTime / 2 && std::abs(forwardSpeed) < rolling;
}

// The car keeps turning to one side, however the thumb trembles, until the thumb clearly points to the other one.
void CarMovement::ChooseStuckSteering(float direction) {
    constexpr float leastTurn = 0.6f, clear = 0.3f;
    float steering = _controller.Steering();
    bool isOtherSide = !_isTurningAway && std::abs(steering) > clear && steering * _stuckSteering < 0;
    if (_clearingTime > 0 && !isOtherSide) return;
    _stuckSteering = IsStraight(steering) ? SteeringAlongWall(direction) : std::copysign(std::max(std::abs(steering), leastTurn), steering);
}

bool CarMovement::IsWallBeside(float side) const {
    constexpr float height = 0.6f, gap = 1.2f; // m
    Vector2 size = _car.CollisionShape().Size;
    Vector3 nose = _car.GetPosition() + _car.Forward() * (size.y / 2) + _car.Up() * height;
    Ray aside{nose, _car.Right() * std::copysign(1.0f, side)};
    return Physics::CastRay(aside, size.x / 2 + gap, HoldsCars, Triggers::Skip).has_value();
}

// Metres until the next wall, from the car's left side (-1) or right side (1). `direction` is 1 ahead and -1 behind; `aside` turns it
// outwards by so many degrees.
float CarMovement::RoomAhead(float side, float direction, float aside) const {
    constexpr float halfWidth = 0.8f, height = 0.6f; // m
    Vector3 right = _car.Right() * side, ahead = _car.Forward() * direction,
            from = _car.GetPosition() + right * halfWidth + _car.Up() * height;
    Vector3 towards = ahead * std::cos(aside * ToRadians) + right * std::sin(aside * ToRadians);
    std::optional<Hit> wall = Physics::CastRay({from, towards}, MostRoom, HoldsCars, Triggers::Skip);
    return wall ? wall->Distance : MostRoom;
}

// Turns to the side with more room.
float CarMovement::SteeringAlongWall(float direction) const {
    constexpr float aside = 60; // degrees
    auto room = [&](float side) { return RoomAhead(side, direction, 0) + RoomAhead(side, direction, aside); };
    return room(-1) <= room(1) ? direction : -direction;
}

float CarMovement::TargetYawRate(float forwardSpeed) const {
    constexpr float stuckRate = 70; // degrees per second
    if (_isStuck) return stuckRate * ToRadians * (_backingTime > 0 ? -_stuckSteering : _stuckSteering);
    float rate = _turningCoefficient * _config.TurningSpeed * ToRadians * _controller.Steering();
    if (!_onGround) rate *= _config.TurningMultiplierInAir;
    if (forwardSpeed < 0) rate *= _config.TurningMultiplierInReverse;
    if (_clearingTime > 0 && rate * _stuckSteering < 0) rate = 0; // or the car would turn back into what it has just turned away from
    return rate;
}

Vector3 CarMovement::CounterRoll(Vector3 spin, float deltaTime) {
    constexpr float damping = 0.9f, safeSpin = 3; // per step; rad/s
    float roll = To180(_car.GetLocalEulerAngles().z);
    if (!_safeguarding && std::abs(roll) < _config.MinEulerAnglesZ) return spin;
    float correction = (std::abs(roll) - _config.MinEulerAnglesZ) * _config.ReturnPowerAngleZ * (roll >= 0 ? -1 : 1) * deltaTime;
    Vector3 tumble = Flat(spin + _car.Forward() * correction) * damping;
    _safeguarding = tumble.Length() > safeSpin;
    return {tumble.x, spin.y, tumble.z};
}

void CarMovement::OnLateUpdate(float deltaTime) { _wheelsController.LateUpdate(_forwardSpeed, _controller, deltaTime); }

// A blow from the front or from behind stalls the engine for a moment; one from the side hardly does.
void CarMovement::OnCollisionEnter(const Contact& collision) {
    float factor = IsDrivenByPlayer(_car) ? 1 : 5;
    float alongCar = Dot(Normalize(collision.Impulse), _car.Forward());
    _fromHitTimer -= factor * alongCar * alongCar * collision.Impulse.Length() * _config.FromHitToTime;
    _fromHitTimer = std::max(_fromHitTimer, -0.5f * factor * _config.FromHitMaxTime);
}

float CarMovement::CalcBreakLength() const {
    return 1.1f * _forwardSpeed * _forwardSpeed / (_config.FrictionFrontal + _config.BrakeAcceleration);
}

void CarMovement::OnDrowned() {
    _isDrowned = true;
    if (!_car.IsKinematic()) {
        _car.SetVelocity(_car.Velocity() / 6 * Vector3(1, 0.33f, 1));
        _car.SetAngularVelocity(_car.AngularVelocity() * 0.5f);
    }
    _car.SetUseGravity(false);
}

} // namespace Vantor
