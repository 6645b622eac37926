#pragma once

#include "core/services/FrameSkipper.h"
#include "core/services/Services.h"
#include "vehicles/sound/CarSoundConfig.h"

#include <optional>

namespace Vantor {

class Car;
class CarCollisions;
struct CarCollisionEventArgs;
struct CarExplosionConfig;
class CarMovement;
class CarWaterChecker;
class CharacterTransportService;
class SoundService;
class TransportTransmission;
class WheelFxVisualiser;

// One car's engine, tyres, horn and impacts; for the player also the shake and vibration of a crash. The transport service ticks it.
class CarSound final : public Owner {
public:
    CarSound(Car& car, CarMovement& movement, TransportTransmission& transmission, const CarExplosionConfig& explosionConfig,
        const CarSoundConfig& soundConfig, CarCollisions& collisions, CarWaterChecker& waterChecker, WheelFxVisualiser& wheelFxVisualiser);

    void Start();
    void Stop();
    void OnUpdate(float deltaTime);

    void StartEngine();
    void Honk();

    void SetMaxReferenceSpeed(float speed) { _maxReferenceSpeed = speed; } // m/s that sound like the car's top speed

private:
    struct EngineSoundResult {
        int SoundGearIndex;
        float SoundPercentage;
        bool ToIdle;
    };

    void AfterHalfASecond(Function<void()> action);
    void SetEngineIdle();
    EngineSoundResult RefreshGearIndex(float deltaTime);
    void RefreshSounds(float deltaTime);
    void RefreshDrift(float deltaTime);
    void OnCollision(const CarCollisionEventArgs& collision);

    Car& _car;
    CarMovement& _carMovement;
    TransportTransmission& _transmission;
    const CarExplosionConfig& _explosionConfig;
    const CarSoundConfig& _soundConfig;
    CarCollisions& _collisions;
    CarWaterChecker& _waterChecker;
    WheelFxVisualiser& _wheelFxVisualiser;
    Uses<SoundService> _soundService;
    Uses<CharacterTransportService> _characterTransportService;

    int _honkStyle;
    FrameSkipper _frameSkipper;
    bool _undrivenCar = true, _playerDrivenCar = false, _carIdling = false, _driftingSound = false;
    int _gearIndex = -1; // the gear whose loop is playing; negative: none
    float _noDriftTimer = 0, _loweredGearTime = 0; // s
    std::optional<float> _maxReferenceSpeed;
};

} // namespace Vantor
