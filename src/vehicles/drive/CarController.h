#pragma once

#include "core/Core.h"

namespace Vantor {

class Car;

// What a driver wants in one physics step.
struct CarControlsData {
    float RotateDir = 0; // -1 left to 1 right
    float GasPower = 0; // 0 to 1
    bool Brakes = false, Reversed = false;
};

// Drives a car: the player's stick, or an AI. An implementation also derives from Owner.
struct ICarPhysicalController {
    virtual ~ICarPhysicalController() = default;
    virtual void OnStart(Car& car) = 0;
    virtual void OnUpdate(float deltaTime) = 0; // once per physics step, before GetControls
    virtual CarControlsData GetControls() = 0;
    virtual void OnStop() = 0;
};

// The control state of one car, as movement, wheels, lights and sound read it.
class CarController final : public Owner {
public:
    explicit CarController(Car& car) : _car(car) {}

    float Gas() const { return _gas; } // negative in reverse

    float Steering() const { return _steering; } // mirrored in reverse

    bool Reversed() const { return _reversed; }

    bool Brakes() const { return _brakes; }

    ICarPhysicalController* CurrentControls() const { return _currentControls.Get(); }

    void SetControls(ICarPhysicalController* controller);

    void RemoveControls() { SetControls(nullptr); }

    void SetReleased(bool isReleased) { _isReleased = isReleased; } // a released car brakes, whatever its driver wants

    void OnFixedUpdate(float deltaTime);

private:
    Car& _car;
    Ref<ICarPhysicalController> _currentControls;
    float _gas = 0, _steering = 0;
    bool _reversed = false, _brakes = false, _isReleased = false;
};

} // namespace Vantor
