/*
 * Keeps the wheels on the ground and turns them to match speed and steering. FixedUpdate casts a
 * ray per wheel, moves its suspension and stores the mean ground normal, which also tells whether
 * the car touches the ground. LateUpdate keeps one spin angle for all wheels and a smoothed
 * steering angle for each.
 */
#include "vehicles/drive/WheelsController.h"

#include "core/utility/NumberExt.h"
#include "vehicles/drive/CarController.h"

namespace Vantor {

WheelsController::WheelsController(std::span<const Ref<Wheel>> wheels, const CarWheelsVisualiserConfig& config) : _config(config) {
    for (const Ref<Wheel>& wheel : wheels) {
        bool steers = wheel->GetPositionType() == Wheel::PositionType::Forward, isLeft = wheel->Align() == Wheel::AlignType::Left;
        // Left wheels start at 180, their target without steering, so smoothing does not swing
        // them round at first.
        _presenters.push_back({*wheel, steers ? config.MaxSteeringAngle : 0, isLeft ? 180.0f : 0, isLeft});
    }
}

void WheelsController::FixedUpdate(Vector3 carUp) {
    constexpr float droopPerCast = 0.03f; // metres that a wheel in the air drops
    Vector3 normals;
    float touching = 0;
    for (WheelPresenter& presenter : _presenters) {
        std::optional<Hit> ground = presenter.Wheel.RaycastGround(-carUp, _config.WheelRadius);
        // The ray starts a radius above the centre, so a touching tyre reads two radii. With
        // radius 0.4 and a distance of 0.9 the wheel drops by 0.1.
        float gap = ground ? ground->Distance - 2 * _config.WheelRadius : droopPerCast;
        presenter.Wheel.SetSuspensionTravel(
            std::clamp(presenter.Wheel.SuspensionTravel() - gap, -_config.WheelMaxOutsideDistance, _config.WheelMaxInsideDistance));
        if (!ground) continue;
        normals += ground->Normal;
        ++touching;
    }
    // No contact gives no normal instead of a division by zero. The mean is not normalised, so it
    // is shorter than 1 where the normals differ.
    _groundNormal = touching > 0 ? std::optional(normals / touching) : std::nullopt;
}

// Left wheels are right wheels turned round, so they spin the other way.
void WheelsController::LateUpdate(float forwardSpeed, const CarController& controller, float deltaTime) {
    constexpr float smoothingPerFrame = 0.33f;
    // Distance over radius is an angle in radians: 10 m/s for 0.02 s at radius 0.4 gives 0.5,
    // about 28.6 degrees.
    _wheelSpin = Repeat(_wheelSpin + forwardSpeed * deltaTime / _config.WheelRadius * ToDegrees, 360);
    float steering = controller.Reversed() ? -controller.Steering() : controller.Steering();
    Quaternion spin = FromEuler({_wheelSpin, 0, 0});
    for (WheelPresenter& presenter : _presenters) {
        float target = presenter.MaxSteeringAngle * steering + (presenter.IsLeft ? 180 : 0);
        // Covers a third of the rest per call, whatever deltaTime is: towards 30 it goes 0, 9.9,
        // 16.5.
        presenter.Rotation = _smoothing ? Lerp(presenter.Rotation, target, smoothingPerFrame) : target;
        // The spin applies first, about the wheel's own axle, and the steering then turns the
        // spinning wheel.
        presenter.Wheel.SetVisualLocalRotation(AngleAxis(presenter.Rotation, WorldUp) * (presenter.IsLeft ? Inverse(spin) : spin));
    }
}

} // namespace Vantor
