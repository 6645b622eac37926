/*
 * Turns the player's stick into the CarControlsData that CarController applies. OnUpdate smooths
 * the stick, and GetControls builds on the result: flat controls return straight away, while stick
 * controls pass through the semi-automatic correction and then forced braking. The smoothed angle
 * and the gear carry over between steps, so GetControls moves state forward and belongs once after
 * each OnUpdate. Init has to find the joystick and OnStart has to set the car before that.
 */
#include "vehicles/drive/CarPlayerController.h"

#include "cameras/rig/CameraMover.h"
#include "core/geometry/VectorExtensions.h"
#include "core/utility/NumberExt.h"
#include "hud/controls/UIJoystick.h"
#include "hud/input/RawInput.h"
#include "transport/service/TransportService.h"
#include "ui/root/UISystem.h"

#include <cmath>

namespace Vantor {

// Subtracting the dead zone lets steering grow from 0 at its edge instead of jumping: with a dead
// zone of 10, 25 gives 15, -25 gives -15 and 8 gives 0.
static float BeyondDeadZone(float angle, float deadZone) { return std::abs(angle) > deadZone ? angle - std::copysign(deadZone, angle) : 0; }

void CarPlayerController::Init() { _uiJoystick = UISystem::Get<UIJoystick>(); }

void CarPlayerController::OnStart(Car& car) { _car = car; }

void CarPlayerController::OnStop() { _uiJoystick->DisableZones(); }

float CarPlayerController::ForwardVelocity() const { return Dot(ToXZ(_car->Velocity()), ToXZ(_car->Forward())); }

bool CarPlayerController::IsMovementInputAllowedAndApplied() const {
    return !IsReleased() && _rawInput->TouchingMovement() && _cameraMover->IsCameraIntroFinished();
}

void CarPlayerController::OnUpdate(float) {
    Vector2 target = IsReleased() ? Vector2() : _rawInput->StickMovement();
    // After a release the stick glides back to the centre instead of snapping there.
    _stick = Lerp(_stick, ClampLength(target, _config.DeadZone, _config.MaxStickShift), Clamp01(_config.ControlsLerp));
    _uiJoystick->DisableZones();
    if (IsMovementInputAllowedAndApplied())
        _uiJoystick->SetupZone(_inReverse, 180, _inReverse ? _config.ReverseAngle : _config.BrakesAngle, _config.BrakesColor);
}

CarControlsData CarPlayerController::GetControls() {
    bool isApplied = IsMovementInputAllowedAndApplied();
    if (FlatControls) return GetFlatControls(isApplied);
    CarControlsData data = GetStickControls(isApplied);
    if (_semiAutoControlConfig) data = ModifySemiAuto(data, *_semiAutoControlConfig);
    // Comes after the semi-automatic step, which clears the brakes. CarController ignores the gas
    // while braking.
    if (IsBreakForced) {
        data.Brakes = true;
        data.GasPower = 1;
    }
    return data;
}

CarControlsData CarPlayerController::GetStickControls(bool isApplied) {
    float stickAngle = _stick.Length() < 1e-15f ? 0 : -Yaw(ToXZ(_stick, 0));
    // Turning the shorter way keeps the angle from sweeping through straight up: from 170 to -170
    // it moves by +20, and To180 wraps the sum.
    _angle = To180(_angle + GetLerpPower(ForwardVelocity()) * ShorterTurn(_angle, stickAngle));
    // The angle from straight back, with the same sign for left: 170 gives 10 and -170 gives -10.
    float backAngle = (_angle > 0 ? 180 : -180) - _angle;
    CarControlsData data{.Brakes = IsInBrakes(isApplied, _angle, backAngle), .Reversed = _inReverse};
    if (data.Brakes)
        ShiftWhenStopped(isApplied);
    else
        ModifyControlsAtMovement(_inReverse ? backAngle : _angle, data);
    return data;
}

// The steering follows the stick more slowly at small deflections and at high speed.
float CarPlayerController::GetLerpPower(float forwardVelocity) const {
    float minSpeed = DebugSettings.MinSpeedRotationWeakening, maxSpeed = DebugSettings.MaxSpeedRotationWeakening;
    float slack = 1 - std::min(_stick.Length(), 1.0f), speedPart = ShareBetween(minSpeed, maxSpeed, forwardVelocity);
    // The stronger of the two effects counts. A deflection of 0.7 gives 0.3 and 10 m/s gives 0.5,
    // so with the default settings the result is 1 - 0.15 * 0.5 = 0.925.
    return Lerp(1, DebugSettings.RotationWeakening, std::max(slack, speedPart));
}

bool CarPlayerController::IsInBrakes(bool isApplied, float angle, float backAngle) const {
    constexpr float redZoneDistance = 0.67f;
    // Without input the car brakes, unless the controls were released by holders that all let it
    // roll.
    if (!isApplied) return !IsReleased() || _brakingReleases.Any();
    if (_inReverse) return std::abs(angle) < _config.ReverseAngle / 2;
    // The sector is centred on straight back: a BrakesAngle of 60 reaches 30 degrees to each side.
    // The stick must also be pulled far out.
    return std::abs(backAngle) < _config.BrakesAngle / 2 && _stick.Length() > redZoneDistance;
}

// A car that was left standing is in a forward gear, so that a thumb that comes down at the side turns it to that side.
void CarPlayerController::ShiftWhenStopped(bool isApplied) {
    constexpr float stoppedSpeed = 0.1f;
    bool isStopped = _inReverse ? ForwardVelocity() > -stoppedSpeed : ForwardVelocity() < stoppedSpeed;
    // Holding the stick back brakes the car to a stop and then selects reverse. In reverse the
    // brake sector lies straight up, so the same hold now drives backwards and does not shift
    // again.
    if (isStopped) _inReverse = isApplied && !_inReverse;
}

float CarPlayerController::SteeringFor(float angleBeyondDeadZone, float power) const {
    // RotationMaxAngle must be larger than the dead zone. With 60 and 10, an angle of 25 beyond
    // the dead zone at power 0.7 gives -0.35, to the left.
    return std::clamp(-angleBeyondDeadZone / (_config.RotationMaxAngle - _config.RotationDeadZoneAngle) * power, -1.0f, 1.0f);
}

void CarPlayerController::ModifyControlsAtMovement(float angle, CarControlsData& data) const {
    constexpr float gasLostAtFullLock = 0.6f;
    float power = SoftControls ? _config.SoftSensitivity.At(_stick.Length()) : _stick.Length();
    float shifted = BeyondDeadZone(angle, _config.RotationDeadZoneAngle);
    data.RotateDir = SteeringFor(shifted, power);
    // Turning costs gas: at half of RotationMaxAngle 30% is lost, at the full angle or more 60%.
    data.GasPower = power * (1 - gasLostAtFullLock * Clamp01(std::abs(shifted) / _config.RotationMaxAngle));
}

CarControlsData CarPlayerController::GetFlatControls(bool isApplied) const {
    float angle = _config.FlatSensitivity * -_stick.x;
    // Gas eases from 1 with a centred stick to 0.5 at 90 degrees or more.
    return {.RotateDir = SteeringFor(BeyondDeadZone(angle, _config.RotationDeadZoneAngle / 2), 0.5f),
        .GasPower = isApplied ? 1 - std::min(std::abs(angle) / 90, 1.0f) * 0.5f : 0,
        .Brakes = !isApplied};
}

CarControlsData CarPlayerController::ModifySemiAuto(CarControlsData data, const CarSemiAutoControlConfig& config) {
    constexpr float freeOffset = 1, correction = 0.5f, correctedDivergence = 1.3f; // metres; steering; times MaxDivergence
    if (!_transportService->IsOnGround(*_car)) return {};
    Vector2 direction = Normalize(ToXZ(config.Ray.Direction)), offset = ToXZ(_car->GetPosition() - config.Ray.From);
    float toTheLeft = direction == Vector2() ? offset.Length() : Dot(Ortho(direction), offset);
    float divergence = Angle(Flat(config.Ray.Direction), Flat(_car->Forward()));
    // Position comes first, heading second. A car 1.4 m to the left steers right by 0.5 * 0.4 =
    // 0.2, and from 2 m on by 0.5. Near the line a strongly turned car is steered back, one
    // slightly over MaxDivergence goes straight, and otherwise the player's steering stands.
    if (std::abs(toTheLeft) > freeOffset)
        data.RotateDir = std::copysign(correction * Clamp01(std::abs(toTheLeft) - freeOffset), toTheLeft);
    else if (divergence > config.MaxDivergence * correctedDivergence)
        data.RotateDir = Dot(Ortho(direction), ToXZ(_car->Forward())) >= 0 ? correction : -correction;
    else if (divergence > config.MaxDivergence)
        data.RotateDir = 0;

    data.Brakes = data.Reversed = false;
    // Once the car has been slower than MinSpeed, full gas stays on even after it speeds up.
    _semiAutoGasForever |= _transportService->GetForwardSpeed(*_car) < config.MinSpeed;
    if (_semiAutoGasForever) data.GasPower = 1;
    return data;
}

} // namespace Vantor
