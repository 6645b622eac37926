#pragma once

#include "platform/data/Type.h"
#include "platform/scene/Object.h"
#include "platform/time/Clock.h"
#include "platform/view/Listed.h"

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

namespace Vantor::Platform {

// How the particles of an effect look. They fly up, along the y axis of its object.
struct ParticleLook {
    bool IsBox = true; // else a soft disc
    int Burst = 12; // at once, when it starts
    float Rate = 0; // more, each second
    float Speed = 3, Spread = 60, Gravity = 9; // metres a second; degrees around the way up; down
    float Size = 0.12f, EndSize = 0; // metres
    float Stretch = 1; // boxes: how many sizes long they are, along their way; 1: they tumble
    float Radius = 0; // metres around the object in which they begin
    Gradient Colors; // over a particle's life
};

// Plays, ends and dies out by the clock, whether or not anybody sees it.
class ParticleEffect : public Listed<ParticleEffect> {
public:
    enum class State : uint8_t { Stopped, Playing, Paused };
    float Duration = 1, Lifetime = 0.5f; // seconds: of the emission; the longest life of a particle
    bool Loops = false, PlaysWhenSwitchedOn = false;
    std::optional<TimeKind> RunsOn; // unless said: real time below a canvas, else game time
    ParticleLook Look;

    void Play(bool withChildren = true); // starts over, or goes on after a pause
    void Stop(bool withChildren = true, bool clear = false); // what flies already may end its life, unless cleared
    void Clear(bool withChildren = true);
    void Pause();
    State GetState() const;
    bool IsAlive(bool withChildren = true) const; // emitting, or any particle left
    float Time() const;
    void SetTime(float seconds);

    static void Describe(Describer<ParticleEffect>& type) {
        type.Fields<&ParticleEffect::Duration, &ParticleEffect::Lifetime, &ParticleEffect::Loops, &ParticleEffect::PlaysWhenSwitchedOn,
            &ParticleEffect::RunsOn, &ParticleEffect::Look>();
    }

    void OnEnabled() override;
    void OnDisabled() override;
    void OnRegrouped() override;

    // For drawing:
    bool IsOnCanvas() const { return _isOnCanvas; }

    struct Particle {
        Vector3 From, Speed;
        double Born; // on the effect's own clock
    };

    struct Sight {
        Vector3 At;
        float Size;
        Color Tint;
    };

    double Age() const; // its own clock: stands still in a pause
    std::span<const Particle> Flying(); // brought up to date
    Sight See(const Particle& particle) const; // where it is now

private:
    double Now() const;
    double EmissionEnd() const; // of the run that began last
    template <class F> void EachBelow(bool withChildren, F call) const;

    State _state = State::Stopped; // a single run may have ended since
    bool _isOnCanvas = false;
    double _age = 0, _agedAt = 0; // its own clock, and when that was read last
    double _begin = 0, _end = 0; // of the emission
    float _heldTime = 0; // where it stands while stopped
    bool _hasParticles = false;
    double _emittedUntil = 0;
    int _emitted = 0;
    std::vector<Particle> _particles;
};

} // namespace Vantor::Platform
