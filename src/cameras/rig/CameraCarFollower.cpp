/*
 * Computes a camera pose from the car in each update: distance, angle and height ease towards
 * values set by speed and direction of travel, and a heading comes either from the chase or from
 * the finger. After a smoothed takeover the pose is blended with the one handed over. Both ways of
 * steering share _rotationAngle, so one continues where the other stopped.
 */
#include "cameras/rig/CameraCarFollower.h"

#include "cameras/rig/CameraMover.h"
#include "cameras/weather/CameraFxService.h"
#include "core/geometry/VectorExtensions.h"
#include "hud/input/RawInput.h"
#include "platform/device/Input.h"
#include "platform/time/Clock.h"

namespace Vantor {

void CameraCarFollower::SetTarget(Car& target) {
    CameraTargetFollower::SetTarget(target);
    _currentDistance = _config.Distance;
    _currentHorAngle = _config.HorizonAngle;
    _defaultFov = _camera.FieldOfView();
    _carShift = _config.CarShiftStraight;
    _rotationAngle = Yaw(target.Forward()); // from the last car's heading, the blend could flip to the other way round midway
    // Places the camera at once instead of waiting for the next frame.
    Update(0.1f);
}

void CameraCarFollower::SetTargetSmoothed(Car& target, const Vantor::CameraData& data) {
    // Timer and starting pose must be set before SetTarget, which already runs an update that
    // reads them.
    _lerpTimer = 0;
    _lerpInitialData = data;
    SetTarget(target);
}

void CameraCarFollower::StopFx() { Services::Get<CameraFxService>().SetSpeedFxPlaying(false); }

// The shares are per frame, tuned at 60 frames a second.
void CameraCarFollower::Update(float deltaTime) {
    constexpr float fullSpeed = 16, reversing = -0.5f, behindAgain = 5; // m/s, m/s, degrees
    const Car& car = *_target;
    // Only level speed counts, and it is capped: 8 m/s gives 0.5, and 16 or more gives 1.
    float speedShare = std::min(Flat(car.Velocity()).Length() / fullSpeed, 1.f);
    _currentDistance = Lerp(_currentDistance, Lerp(_config.Distance, _config.SpeedyDistance, speedShare), 0.1f);
    _currentHorAngle = Lerp(_currentHorAngle, Lerp(_config.HorizonAngle, _config.SpeedyAngle, speedShare), 0.1f);
    // The small threshold keeps a car that barely rolls back from counting as reversing.
    bool isReversing = Dot(car.Velocity(), car.Forward()) <= reversing;
    _carShift = isReversing ? Lerp(_carShift, _config.CarShiftReverse, 0.01f) : Lerp(_carShift, _config.CarShiftStraight, 0.05f);
    UpdateSpeedEffects(speedShare, deltaTime);
    _lerpTimer += deltaTime;

    float carYaw = Yaw(car.Forward());
    // Once the camera is nearly behind the car again, the player's own turn counts as undone and
    // the chase regains its full pace.
    if (std::abs(ShorterTurn(_rotationAngle, carYaw)) < behindAgain) _rotatedOutside = false;
    auto& input = Services::Get<RawInput>();
    // Driving input and an unfinished blend force the chase. Otherwise a view turned by hand stays
    // until the player steers again.
    bool chases = input.TouchingMovement() || !IsLerpCompleted() || !(_rotatedOutside || input.TouchingCamera());
    Vantor::CameraData pose = PoseFor(chases ? Chase(carYaw, deltaTime) : TurnByHand(input.TouchingCamera()));
    _touchingCameraBefore = input.TouchingCamera();

    // With a wait of 0.1 s and a blend of 0.8 s, the share at 0.5 s is 0.5. LerpTime must be above
    // 0, which the config check demands.
    CameraData =
        IsLerpCompleted() ? pose : Vantor::CameraData::Lerp(_lerpInitialData, pose, (_lerpTimer - _config.PreLerpTime) / _config.LerpTime);
    Apply(CameraData);
}

void CameraCarFollower::UpdateSpeedEffects(float speedShare, float deltaTime) {
    if (speedShare > _config.SuperSpeedySpeed) {
        _speedyTimer += deltaTime / _config.SuperSpeedyGainTime;
        _camera.SetFieldOfView(Lerp(_camera.FieldOfView(), _config.SuperSpeedyFov, 0.01f));
        if (_speedyTimer > 0.8f) {
            Services::Get<CameraFxService>().SetSpeedFxPlaying(true);
            // Shakes come every 75 frames, and also every 20 once the timer is almost full.
            if (Clock::Frame() % 75 == 0 || (_speedyTimer > 0.98f && Clock::Frame() % 20 == 0))
                Services::Get<CameraMover>().ShakeCamera(CameraShakeParameters::Type::Kill);
        }
    } else {
        _camera.SetFieldOfView(Lerp(_camera.FieldOfView(), Lerp(_defaultFov, _config.SpeedyFov, speedShare), 0.03f));
        _speedyTimer -= deltaTime / _config.SuperSpeedyLooseTime;
        // The effects start above 0.8 but stop only below 0.05, so a short loss of speed does not
        // make them flicker.
        if (_speedyTimer < 0.05f) StopFx();
    }
    // Without the upper limit, a long fast ride would delay the end of the effects.
    _speedyTimer = Clamp01(_speedyTimer);
}

Vector2 CameraCarFollower::Chase(float carYaw, float deltaTime) {
    constexpr int steps = 10;
    // The cap of 0.7 a step prevents overshooting. At 60 frames a second and an acceleration of 6,
    // a step covers 0.007 of the remaining turn, and ten steps about 7 percent.
    float share = 0.7f * std::min(_config.AngleAcceleration * deltaTime / steps * (_rotatedOutside ? 0.4f : 1), 1.f);
    for (int i = 0; i < steps; ++i) _rotationAngle += ShorterTurn(_rotationAngle, carYaw) * share;

    Quaternion turn = FromEuler({0, _rotationAngle, 0});
    Vector3 right = turn * Vector3(1, 0, 0);
    // The dot product is the sine of the angle by which the camera lags: at 30 degrees the shift
    // is half of SideShiftPower.
    _funShift = right * (Dot(right, _target->Forward()) * _config.SideShiftPower);
    return ToXZ(turn * Vector3(0, 0, 1));
}

Vector2 CameraCarFollower::TurnByHand(bool isTouching) {
    if (!isTouching) return CameraData.Forward;
    // A new touch starts from its own position, or the view would jump by the distance from the
    // last one.
    if (!_touchingCameraBefore) _lastPosition = Input::Pointer();
    Vector2 heading = Rotate(CameraData.Forward, (Input::Pointer().x - _lastPosition.x) * _config.ControlK);
    // Keeps the chase angle in step, so that a later chase starts from this view.
    _rotationAngle = Yaw(ToXZ(heading, 0));
    _lastPosition = Input::Pointer();
    _rotatedOutside = true;
    return heading;
}

CameraData CameraCarFollower::PoseFor(Vector2 heading) const {
    // While the player turns by hand, the side shift of the last chase stays in use.
    Vector3 center = _target->GetPosition() + WorldUp * _carShift + _funShift;
    return {center, heading, _currentDistance, _currentHorAngle};
}

} // namespace Vantor
