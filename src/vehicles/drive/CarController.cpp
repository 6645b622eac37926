/*
 * Hands control from one driver to the next, stopping the old before starting the new, and once
 * per physics step turns the driver's wishes into signed gas and steering.
 */
#include "vehicles/drive/CarController.h"

namespace Vantor {

void CarController::SetControls(ICarPhysicalController* controller) {
    if (_currentControls) _currentControls->OnStop();
    _currentControls = controller;
    if (controller) controller->OnStart(_car);
}

void CarController::OnFixedUpdate(float deltaTime) {
    Scope scope("CarController.OnFixedUpdate");
    ICarPhysicalController* driver = CurrentControls();
    if (_isReleased) {
        _reversed = false;
        _brakes = true;
    }
    if (_isReleased || !driver) {
        _gas = _steering = 0;
        return;
    }
    driver->OnUpdate(deltaTime);
    CarControlsData controls = driver->GetControls();
    float direction = controls.Reversed ? -1 : 1;
    _brakes = controls.Brakes;
    _reversed = controls.Reversed;
    // Braking cuts the gas. In reverse both signs flip: GasPower 0.8 with RotateDir 0.5 gives gas
    // -0.8 and steering -0.5.
    _gas = controls.Brakes ? 0 : controls.GasPower * direction;
    _steering = controls.RotateDir * direction;
}

} // namespace Vantor
