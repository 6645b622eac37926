#pragma once

#include "vehicles/body/CarConfig.h"
#include "vehicles/drive/Wheel.h"

#include <optional>
#include <span>
#include <vector>

namespace Vantor {

class CarController;

// The ground contact and the look of one car's wheels. CarMovement decides when they are updated.
class WheelsController final : public Owner {
public:
    WheelsController(std::span<const Ref<Wheel>> wheels, const CarWheelsVisualiserConfig& config);

    void FixedUpdate(Vector3 carUp); // casts for the ground
    void LateUpdate(float forwardSpeed, const CarController& controller, float deltaTime); // spins and steers

    bool IsOnGround() const { return _groundNormal.has_value(); } // with any wheel

    std::optional<Vector3> GetGroundNormal() const { return _groundNormal; } // the average over the wheels that touch

    void SetSmoothing(bool isSmoothMovement) { _smoothing = isSmoothMovement; }

private:
    struct WheelPresenter {
        Vantor::Wheel& Wheel;
        float MaxSteeringAngle = 0, Rotation = 0; // degrees
        bool IsLeft = false;
    };

    const CarWheelsVisualiserConfig& _config;
    std::vector<WheelPresenter> _presenters;
    std::optional<Vector3> _groundNormal;
    float _wheelSpin = 0; // degrees
    bool _smoothing = false;
};

} // namespace Vantor
