#pragma once

#include "core/services/Services.h"
#include "platform/math/Math.h"
#include "vehicles/drive/CarController.h"

#include <optional>

namespace Vantor {

class CameraMover;
class RawInput;
class TransportService;
class UIJoystick;

struct CarPlayerControllerConfig {
    float RotationDeadZoneAngle = 0, RotationMaxAngle = 0; // degrees of the stick: steering begins, steering is full
    float BrakesAngle = 0, ReverseAngle = 0; // degrees: full width of the brake sector, driving forward and in reverse
    float DeadZone = 0.05f, MaxStickShift = 0.7f; // of the stick's deflection
    float ControlsLerp = 0; // share of the way to the finger per physics step
    Color BrakesColor;
    float FlatSensitivity = 0; // degrees per unit of sideways deflection
    Curve SoftSensitivity; // power over deflection
};

// Assisted driving along a straight line.
struct CarSemiAutoControlConfig {
    float MaxDivergence = 0; // degrees
    float MinSpeed = 0; // m/s
    Platform::Ray Ray;
};

// Steering values that every build reads, and values for tuning by hand. They last as long as the process.
struct CarControlsDebugSettings {
    float RotationWeakening = 0.85f; // the steering's power with a released stick or at high speed
    float MinSpeedRotationWeakening = 5, MaxSpeedRotationWeakening = 15; // m/s
    float TutorMaxSpeed = 12, TutorMaxAcc = 17, TutorTurningSpeed = 120;
    float SportMaxSpeed = 12, SportMaxAcc = 19, SportTurningSpeed = 135;
};

// Turns the stick into car controls. PlayerService owns the only one; its state carries over from car to car.
class CarPlayerController final : public Owner, public ICarPhysicalController {
public:
    static inline CarControlsDebugSettings DebugSettings;

    bool FlatControls = false; // constant gas, steering by the sideways deflection alone
    bool SoftControls = false;
    bool IsBreakForced = false;

    explicit CarPlayerController(const CarPlayerControllerConfig& config) : _config(config) {}

    void Init();

    void SemiAuto(const CarSemiAutoControlConfig& config) { _semiAutoControlConfig = config; }

    void DisableSemiAuto() { _semiAutoControlConfig.reset(); }

    // The stick is ignored until the Undo. The car brakes if any of those who released the controls wants it to.
    Undo ActivateRelease(bool shouldBreak) { return (shouldBreak ? _brakingReleases : _rollingReleases).Take(); }

    float ForwardVelocity() const;

    void OnStart(Car& car) override;
    void OnUpdate(float deltaTime) override;
    CarControlsData GetControls() override;
    void OnStop() override;

private:
    bool IsReleased() const { return _brakingReleases.Any() || _rollingReleases.Any(); }

    bool IsMovementInputAllowedAndApplied() const;
    CarControlsData GetStickControls(bool isApplied);
    CarControlsData GetFlatControls(bool isApplied) const;
    float GetLerpPower(float forwardVelocity) const;
    bool IsInBrakes(bool isApplied, float angle, float backAngle) const;
    void ShiftWhenStopped(bool isApplied);
    void ModifyControlsAtMovement(float angle, CarControlsData& data) const;
    float SteeringFor(float angleBeyondDeadZone, float power) const;
    CarControlsData ModifySemiAuto(CarControlsData data, const CarSemiAutoControlConfig& config);

    const CarPlayerControllerConfig& _config;
    Uses<RawInput> _rawInput;
    Uses<TransportService> _transportService;
    Uses<CameraMover> _cameraMover;
    Ref<UIJoystick> _uiJoystick;

    Ref<Car> _car;
    Vector2 _stick; // smoothed
    float _angle = 0; // of the stick, smoothed; degrees from straight up, positive to the left
    bool _inReverse = false;
    std::optional<CarSemiAutoControlConfig> _semiAutoControlConfig;
    bool _semiAutoGasForever = false;
    Holds _brakingReleases, _rollingReleases;
};

} // namespace Vantor
