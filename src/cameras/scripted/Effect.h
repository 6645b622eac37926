#pragma once

#include "cameras/scripted/CameraShake.h"
#include "core/Core.h"
#include "platform/device/Window.h"
#include "platform/view/ParticleEffect.h"

#include <optional>

namespace Vantor {

// Where an effect plays: a position, an optional direction, and an optional object to follow.
struct EffectPlace {
    Vector3 Position;
    std::optional<Vector3> Direction;
    Ref<Object> Target;

    static EffectPlace At(Object& target) { return {target.Position(), target.Forward(), target}; }
};

// A visual or haptic effect. Content composes larger effects from smaller ones.
class Effect {
public:
    virtual ~Effect() = default;
    virtual void Play(const EffectPlace& place) const = 0;
};

// Vibrates the phone and plays a second effect. Not used in this city.
struct HapticPlusEffect final : Effect {
    Haptic Preset = Haptic::LightImpact;
    OneOf<Effect> Effect2;

    void Play(const EffectPlace& place) const override;

    static void Describe(Describer<HapticPlusEffect>& type) { type.Fields<&HapticPlusEffect::Preset, &HapticPlusEffect::Effect2>(); }
};

struct ShakePlusEffect final : Effect { // not used in this city
    CameraShakeParameters::Type Shake = {};
    OneOf<Effect> Effect2;

    void Play(const EffectPlace& place) const override;

    static void Describe(Describer<ShakePlusEffect>& type) { type.Fields<&ShakePlusEffect::Shake, &ShakePlusEffect::Effect2>(); }
};

// Only passes the call on: sounds are played by SoundService. Not used in this city.
struct SoundPlusEffect final : Effect {
    OneOf<Effect> Effect2;

    void Play(const EffectPlace& place) const override { Effect2->Play(place); }

    static void Describe(Describer<SoundPlusEffect>& type) { type.Fields<&SoundPlusEffect::Effect2>(); }
};

// Plays a particle effect that is already placed in the scene. Not used in this city.
class EffectNoInstantiate final : public Component, public Effect {
public:
    void Play(const EffectPlace&) const override {
        if (_effectInGame) _effectInGame->Play();
    }

    static void Describe(Describer<EffectNoInstantiate>& type) { type.Optional<&EffectNoInstantiate::_effectInGame>(); }

private:
    Ref<ParticleEffect> _effectInGame;
};

struct DelayEffect final : Effect { // not used in this city
    float Delay = 0; // seconds
    OneOf<Effect> DelayedEffect;

    void Play(const EffectPlace& place) const override;

    static void Describe(Describer<DelayEffect>& type) { type.Fields<&DelayEffect::Delay, &DelayEffect::DelayedEffect>(); }
};

struct EffectWithInstantiate final : Effect { // not used in this city
    const ParticleEffect* EffectPrefab = nullptr;
    float DestroyTime = 2; // seconds
    bool PlaceLocally = false; // attaches it to the target; nothing plays without a target
    bool DoesEffectRotates = false; // turns it to the direction; nothing plays without a direction

    void Play(const EffectPlace& place) const override;

    static void Describe(Describer<EffectWithInstantiate>& type) {
        type.Fields<&EffectWithInstantiate::EffectPrefab, &EffectWithInstantiate::DestroyTime, &EffectWithInstantiate::PlaceLocally,
            &EffectWithInstantiate::DoesEffectRotates>();
    }
};

} // namespace Vantor
