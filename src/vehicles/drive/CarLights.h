#pragma once

#include "core/services/FrameSkipper.h"
#include "vehicles/body/Car.h"
#include "vehicles/body/CarConfig.h"
#include "vehicles/drive/CarLightProviders.h"

namespace Vantor {

class CarController;
class CarMovement;

// Brake and reverse lights of the player's car, and the front lights of every driven car at night.
class CarLights final : public Owner {
public:
    CarLights(Car& car, const CarController& carController, const CarMovement& movement, const CarExplosionConfig& config)
        : _car(car), _carController(carController), _movement(movement), _config(config) {}

    void Start();
    void Stop();
    void OnFixedUpdate();

    void OnCollisionExit() { _updateLightsTicks = 5; }

private:
    enum class BackLights { Dark, Glowing, Brakes, Reversed };

    BackLights PlayerBackLights() const;
    void SetBackLights(BackLights state);
    void SetGlowing(bool isGlowing);
    void SetEffect(CarLightEffectProvider::Type type, bool isOn);
    void UpdateLightsDeformation();

    Car& _car;
    const CarController& _carController;
    const CarMovement& _movement;
    const CarExplosionConfig& _config;
    FrameSkipper _frameSkipperBackLights, _frameSkipperFrontLights;
    bool _isGlowing = false;
    int _updateLightsTicks = 0; // physics steps until broken lights are looked for
};

} // namespace Vantor
