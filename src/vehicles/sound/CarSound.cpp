/*
 * Turns the state of one car into engine, tyre, horn and crash sounds. Start subscribes to
 * collisions and drowning and decides whether the car begins silent; OnUpdate then polls the
 * transmission and the wheel effects. While _undrivenCar is set, OnUpdate does nothing, and either
 * StartEngine or a driver found shortly after Start clears it. _carIdling, _gearIndex and
 * _driftingSound record what is playing, so a loop is started on a change and not on each update.
 */
#include "vehicles/sound/CarSound.h"

#include "cameras/rig/CameraMover.h"
#include "platform/base/Random.h"
#include "transport/seats/CharacterTransportService.h"
#include "units/character/Character.h"
#include "vehicles/body/Car.h"
#include "vehicles/body/CarConfig.h"
#include "vehicles/damage/CarCollisions.h"
#include "vehicles/drive/CarDriver.h"
#include "vehicles/drive/CarMovement.h"
#include "vehicles/drive/CarWaterChecker.h"
#include "vehicles/drive/TransportTransmission.h"
#include "vehicles/drive/WheelFxVisualiser.h"
#include "vehicles/sound/TransportAudioSources.h"
#include "world/sound/HapticManager.h"
#include "world/sound/SoundComponents.h"

namespace Vantor {

void Check(const CarSoundConfig& config, Problems& problems) {
    // The constructor draws an index into this list, and Honk uses it unchecked.
    if (config.HonkSounds.empty()) problems.Add("HonkSounds", "a car needs a horn");
    // Entry 0 is the reverse and entry 1 the first forward gear, hence the minimum of two.
    if (config.SoundsPerGear.size() < 2) problems.Add("SoundsPerGear", "needs an entry for each gear, and at least two");
}

CarSound::CarSound(Car& car, CarMovement& movement, TransportTransmission& transmission, const CarExplosionConfig& explosionConfig,
    const CarSoundConfig& soundConfig, CarCollisions& collisions, CarWaterChecker& waterChecker, WheelFxVisualiser& wheelFxVisualiser)
    : _car(car),
      _carMovement(movement),
      _transmission(transmission),
      _explosionConfig(explosionConfig),
      _soundConfig(soundConfig),
      _collisions(collisions),
      _waterChecker(waterChecker),
      _wheelFxVisualiser(wheelFxVisualiser),
      _honkStyle(GameRandom().Below(int(soundConfig.HonkSounds.size()))) {}

// A car that gets its driver right after it is made, as traffic does, runs without the sound of the starter.
void CarSound::Start() {
    _collisions.Entered.Subscribe(*this, &CarSound::OnCollision);
    _waterChecker.Drowned.Subscribe(*this, [this] { _soundService->PlayDropInWater(_car.GetPosition()); });
    _undrivenCar = !_characterTransportService->HasDriver(_car);
    if (_undrivenCar) _car.AudioSources().StopEngine();
    // If a driver has been seated by then, updates begin without the starter. Otherwise the car
    // stays silent until StartEngine.
    AfterHalfASecond([this] {
        if (_characterTransportService->HasDriver(_car)) _undrivenCar = false;
    });
}

// The routine is also bound to the car, because this object outlives the services by a frame at the end of a level.
void CarSound::AfterHalfASecond(Function<void()> action) {
    // The lambda is handed over uncalled: its capture lives in the closure, not in the coroutine
    // frame, and action is read only after the wait.
    StartRoutine(Routine([action]() -> Routine {
        co_await Seconds(0.5f);
        action();
    }).On(_car));
}

void CarSound::Stop() {
    _collisions.Entered.Unsubscribe(*this);
    _waterChecker.Drowned.Unsubscribe(*this);
    // Also drops a pending half-second action, which could otherwise start the idle loop after
    // Stop.
    StopRoutines();
}

void CarSound::StartEngine() {
    if (!_undrivenCar) return;
    _soundService->PlayAudioClip(_car.GetPosition(), _soundConfig.CarStartEngine);
    // _undrivenCar stays set during the wait, so OnUpdate cannot lay an engine loop over the
    // starter.
    AfterHalfASecond([this] {
        SetEngineIdle();
        _undrivenCar = false;
    });
}

void CarSound::Honk() {
    _soundService->PlayAudioClip(_car.GetPosition(), _soundConfig.HonkSounds[_honkStyle], GameRandom().Between(0.95f, 1.05f));
}

// Engine and tyres

void CarSound::OnUpdate(float deltaTime) {
    // The player's car is updated on every call, others only when the frame skipper lets them
    // through. _playerDrivenCar comes from the previous pass, so a player who takes over is
    // noticed at the next pass that gets through.
    if (_undrivenCar || (!_playerDrivenCar && !_frameSkipper.IncrementAndCheck(5))) return;
    _playerDrivenCar = IsDrivenByPlayer(_car);
    if (_waterChecker.HasDrowned || (!_car.BaseEnabled() && !_characterTransportService->HasDriver(_car))) { // a wreck does not idle
        _car.AudioSources().StopAll();
        // Reset together with the sources, or a later pass would take the stopped loops for
        // playing ones and not start them again.
        _carIdling = _driftingSound = false;
        _gearIndex = -1;
        return;
    }
    if (!_transmission.AtNoGasPeriod())
        RefreshSounds(deltaTime);
    else if (!_carIdling)
        SetEngineIdle();
    RefreshDrift(deltaTime);
}

void CarSound::SetEngineIdle() {
    _carIdling = true;
    _car.AudioSources().PlayEngineAudioClip(_soundConfig.IdleSound);
    _gearIndex = -1;
}

CarSound::EngineSoundResult CarSound::RefreshGearIndex(float deltaTime) {
    constexpr float loweredGearTimeout = 0.75f; // s
    // Scales the speed so that the reference speed sounds like top speed. With a top speed of 40
    // and a reference of 20 the factor is 2, and 10 m/s sounds like 20.
    float factor = _maxReferenceSpeed ? _transmission.GetMaxSpeed() / *_maxReferenceSpeed : 1;
    auto [gear, percentage] = _transmission.GetCurrentGearAndPercentage(factor * _carMovement.ForwardSpeed());
    // Storing gear 1 at a standstill spares the next start the wait below. Without it, a car
    // braked from gear 4 would pull away in gear 1 as if it had just shifted down.
    if (gear == 1 && percentage < 0.1f) return {std::exchange(_gearIndex, 1), percentage, true}; // standing: gear 0 is the reverse

    bool toIdle = !_characterTransportService->HasDriver(_car);
    // A shift down is heard only after it has lasted 0.75 s. Going from gear 3 to 2 keeps the loop
    // of gear 3 at its lowest pitch until then, and a return to gear 3 in the meantime resets the
    // timer.
    if (gear < _gearIndex && (_loweredGearTime += deltaTime) <= loweredGearTimeout) return {_gearIndex, 0, toIdle};
    _loweredGearTime = 0;
    return {gear, percentage, toIdle};
}

void CarSound::RefreshSounds(float deltaTime) {
    TransportAudioSources& sources = _car.AudioSources();
    auto [gear, percentage, toIdle] = RefreshGearIndex(deltaTime);
    if (toIdle) {
        // The exchange yields the old value, so the idle clip starts on the first idle pass only.
        if (!std::exchange(_carIdling, true)) sources.PlayEngineAudioClip(_soundConfig.IdleSound);
        return;
    }
    // Throws std::out_of_range if the config has fewer entries than the transmission has gears.
    const auto& settings = _soundConfig.SoundsPerGear.at(gear);
    // Leaving idle restarts the loop even in an unchanged gear, because the idle clip has replaced
    // it.
    if (_carIdling || gear != _gearIndex) {
        _gearIndex = gear;
        _carIdling = false;
        sources.PlayEngineAudioClip(settings.Sound);
    }
    sources.SetEngineSourcePitch(Lerp(settings.PitchMin, settings.PitchMax, Clamp01(percentage)));
}

void CarSound::RefreshDrift(float deltaTime) {
    constexpr float randomDriftShiftTime = 0.33f, pause = 0.2f; // s
    if (_wheelFxVisualiser.IsDrifting()) {
        _noDriftTimer = 0;
        if (!std::exchange(_driftingSound, true)) _car.AudioSources().StartDrifting(_soundConfig.DriftSound, randomDriftShiftTime);
    } else if (_driftingSound && (_noDriftTimer += deltaTime) > pause) {
        _car.AudioSources().StopDrifting();
        _driftingSound = false;
    }
}

// Impacts

static void JoltPlayer(Haptic haptic, CameraShakeParameters::Type shake) {
    HapticManager::ForceHaptic(haptic);
    Services::Get<CameraMover>().ShakeCamera(shake);
}

void CarSound::OnCollision(const CarCollisionEventArgs& collision) {
    using enum CameraShakeParameters::Type;
    constexpr float mostlyVertical = 0.6f;
    const Contact& contact = collision.Collision;
    const CarExplosionConfig& config = _explosionConfig;
    if (!_characterTransportService->HasDriver(_car)) return;
    // Skips impacts that push mainly along the car's own vertical axis, as a hard landing does. A
    // share of 0.6 is about 37 degrees out of the car's horizontal plane.
    if (std::abs(_car.BaseTransform().DirectionToLocal(Normalize(contact.Impulse)).y) > mostlyVertical) return;

    float impulse = contact.Impulse.Length();
    // A hit on a character has its own sound at full volume and ends here. A weaker one falls
    // through to the general case.
    if (dynamic_cast<Character*>(collision.UnitView) && impulse > config.MinVelocityForSound / 2) {
        _soundService->PlayCarImpact(_car.GetPosition(), ImpactSoundType::Human, 1);
        if (IsDrivenByPlayer(_car)) JoltPlayer(Haptic::MediumImpact, CarHitHumanShake);
        return;
    }

    const auto* storer = contact.FindOther<ImpactSoundStorer>();
    // The second search covers a storer that sits below the object of the other collider.
    if (!storer && contact.OtherCollider) storer = contact.OtherCollider->GetObject().FindDown<ImpactSoundStorer>(Inactive::Skip);
    // With a storer the volume follows the relative speed, without one the impulse, and each has
    // its own range in the config.
    float volume = storer ? ShareBetween(config.MinVelocityForSound, config.MaxVelocityForSound, contact.RelativeVelocity.Length())
                          : ShareBetween(config.MinSoundEffectMagnitude, config.MaxSoundEffectMagnitude, impulse);
    if (volume > 0) _soundService->PlayCarImpact(_car.GetPosition(), storer ? storer->Type : ImpactSoundType::Car, volume);

    if (!IsDrivenByPlayer(_car)) return;
    // The range is twice that of the impulse sound above, so a bump can be heard without shaking
    // the camera. At a strength of 0.4 or less there is no jolt.
    float strength = ShareBetween(2 * config.MinSoundEffectMagnitude, 2 * config.MaxSoundEffectMagnitude, impulse);
    if (strength > 0.95f)
        JoltPlayer(Haptic::MediumImpact, CarHitMedium);
    else if (strength > 0.4f)
        JoltPlayer(Haptic::LightImpact, CarHitLight);
}

} // namespace Vantor
