#pragma once

#include "platform/data/Type.h"
#include "platform/scene/Listed.h"
#include "platform/scene/Object.h"
#include "platform/time/Clock.h"
#include "platform/ui/Canvas.h"

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

namespace Vantor::Platform {

// How the particles of an effect look. They fly up, along the y axis of its object.
struct ParticleLook {
    bool IsBox = true; // else a soft disc, or a flat streak if it is stretched; both may be transparent
    int Burst = 12; // at once, when it starts
    float Rate = 0; // further particles a second
    float Speed = 3, Spread = 60, Gravity = 9; // m/s; degrees around the y axis; m/s2 downwards
    float Size = 0.12f, EndSize = 0; // metres
    float Stretch = 1; // the length along its path, in sizes; up to 1 boxes tumble
    float Radius = 0; // metres around the object within which they spawn
    Gradient Colors; // over a particle's life
    bool Glows = false; // boxes stay as bright at night as by day; discs always do
};

// A particle effect. Its state follows the clock, also when it is not drawn.
class ParticleEffect : public Listed<ParticleEffect, Visible> {
public:
    enum class State : uint8_t { Stopped, Playing };
    float Duration = 1, Lifetime = 0.5f; // seconds: of the emission; the longest life of a particle
    bool Loops = false, PlaysWhenSwitchedOn = false;
    std::optional<TimeKind> RunsOn; // by default real time under a canvas, otherwise game time
    ParticleLook Look;

    void Play(bool withChildren = true); // starts over, unless it is playing
    void Stop(bool withChildren = true, bool clear = false); // existing particles live on unless cleared
    void Clear(bool withChildren = true);
    State GetState() const;
    bool IsAlive(bool withChildren = true) const; // emitting, or any particle left

    static void Describe(Describer<ParticleEffect>& type) {
        type.Fields<&ParticleEffect::Duration, &ParticleEffect::Lifetime, &ParticleEffect::Loops, &ParticleEffect::PlaysWhenSwitchedOn,
            &ParticleEffect::RunsOn, &ParticleEffect::Look>();
    }

    void OnEnabled() override;
    void OnDisabled() override;
    void OnRegrouped() override;

    // For drawing:
    struct Particle {
        Vector3 From, Speed;
        double Born; // on the effect's own clock
    };

    struct Sight {
        Vector3 At;
        float Size;
        Color Tint;
    };

    double Age() const; // its own clock, which goes on evenly when its object moves to or from a canvas
    std::span<const Particle> Flying(); // updates the particles first
    Sight See(const Particle& particle) const; // where it is now

private:
    double Now() const;
    double EmissionEnd() const; // of the latest run
    template <class F> void EachBelow(bool withChildren, F call) const;

    State _state = State::Stopped; // may be stale: a single run ends without updating it
    double _ahead = 0; // seconds that its own clock is ahead of the one it runs on
    double _begin = 0, _end = 0; // of the emission
    bool _hasParticles = false;
    double _emittedUntil = 0;
    int _emitted = 0;
    std::vector<Particle> _particles;
};

} // namespace Vantor::Platform
