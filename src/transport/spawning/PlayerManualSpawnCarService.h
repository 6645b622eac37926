#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/base/Event.h"
#include "platform/math/Math.h"

namespace Vantor {

class Car;
class DynamicTransportSpawnPoint;
class HudVisibilitySwitcher;
class TransportSpawnSystem;

// The player's own car. A press of its button removes the last one, puts a new one beside the player and runs the player into it. For a
// limited time it can be a motorbike instead.
class PlayerManualSpawnCarService final : public Owner, public IService, public IStart, public IUpdate, public ILateUpdate {
public:
    using ComesAfter = ServiceList<HudVisibilitySwitcher>; // OnStart shows its button there

    PlayerManualSpawnCarService();
    ~PlayerManualSpawnCarService() override;

    Event<Vantor::Car&> DestroyCarKOSTYLed; // asks the owner of a bike handed over by `SetAsBike` to remove it

    Vantor::Car* Car() const { return _car.Get(); }

    void Activate();

    Undo Deactivate() { return _deactivations.Take(); } // there is no own car until the Undo

    bool CanBeCalled() const; // the player is where a car can be called
    Routine TutorialRoutine(); // points at the button until the first press
    void SpawnCarAtInitialPosition();

    void DestroyPlayerCar() { SmartDestroyCar(); }

    void DestroyTransportInCircle(Vector3 center, float radius);

    void SetAsBike(Vantor::Car& newCar);
    void SetAsCar();
    void SetBikeTimer(float timeLeftSeconds);
    void SetBikeBlinking();

    void OnStart() override;
    void OnUpdate() override;
    void OnLateUpdate() override;

private:
    void SetEnabled(bool isEnabled);

    void SpawnCarOnClick();
    Routine SpawnCarRoutine();
    DynamicTransportSpawnPoint* FindSpawnPoint();
    void RespawnCar(const Pose& pose);
    void SmartDestroyCar();
    Routine SoftTransportChange();

    Own<TransportSpawnSystem> _transportSpawnSystem;
    Ref<DynamicTransportSpawnPoint> _currentSpawnPoint;
    Ref<Vantor::Car> _car;
    Holds _deactivations{[this](bool isDeactivated) { SetEnabled(_isActivated && !isDeactivated); }};
    bool _isActivated = false, _enabled = false, _isButtonVisible = false, _hasUniqueCar = false;
};

} // namespace Vantor
