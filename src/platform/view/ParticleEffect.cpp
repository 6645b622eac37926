/*
 * Computes a particle effect from time instead of stepping it each frame. Play and Stop merely
 * note when the emission begins and ends; Flying then emits the particles due since its last call
 * and drops the dead, and See works out where one is. Questions about the state are answered from
 * the same times, so they hold without any drawing.
 */
#include "platform/view/ParticleEffect.h"

#include <algorithm>
#include <cmath>

namespace Vantor::Platform {

double ParticleEffect::Now() const { return Clock::TimeOf(RunsOn.value_or(IsOnCanvas() ? TimeKind::Real : TimeKind::Scaled)); }

double ParticleEffect::Age() const { return Now() + _ahead; }

double ParticleEffect::EmissionEnd() const {
    // A stopped effect keeps the end that Stop noted; otherwise a single run is cut off at its
    // Duration, however late this is asked.
    if (_state == State::Stopped) return _end;
    return Loops ? Age() : std::min(Age(), _begin + Duration);
}

template <class F> void ParticleEffect::EachBelow(bool withChildren, F call) const {
    if (!withChildren) return;
    std::vector<ParticleEffect*> below;
    GetObject().FindAllDown(below, Inactive::Skip);
    for (ParticleEffect* effect : below)
        if (effect != this) call(*effect);
}

ParticleEffect::State ParticleEffect::GetState() const {
    bool isOver = _state == State::Playing && !Loops && Age() >= _begin + Duration;
    return isOver ? State::Stopped : _state;
}

void ParticleEffect::Play(bool withChildren) {
    EachBelow(withChildren, [](ParticleEffect& effect) { effect.Play(false); });
    // Asks GetState and not _state, so that a single run that has ended can start again.
    if (GetState() == State::Playing || !GetObject().IsActiveInTree()) return;
    _begin = _emittedUntil = Age();
    _emitted = 0;
    _state = State::Playing;
    _hasParticles = true;
}

void ParticleEffect::Stop(bool withChildren, bool clear) {
    EachBelow(withChildren, [&](ParticleEffect& effect) { effect.Stop(false, clear); });
    // Must come before the state changes, as EmissionEnd returns the old _end once stopped.
    _end = EmissionEnd();
    _state = State::Stopped;
    if (clear) Clear(false);
}

void ParticleEffect::Clear(bool withChildren) {
    EachBelow(withChildren, [](ParticleEffect& effect) { effect.Clear(false); });
    _hasParticles = GetState() != State::Stopped;
    // Skips what was due before the clearing but not yet emitted.
    _emittedUntil = Age();
    _particles.clear();
}

bool ParticleEffect::IsAlive(bool withChildren) const {
    bool isAlive = GetState() != State::Stopped || (_hasParticles && Age() < EmissionEnd() + Lifetime);
    EachBelow(withChildren && !isAlive, [&](const ParticleEffect& effect) { isAlive |= effect.IsAlive(false); });
    return isAlive;
}

void ParticleEffect::OnEnabled() {
    Listed::OnEnabled();
    if (PlaysWhenSwitchedOn) Play(false);
}

void ParticleEffect::OnDisabled() {
    Stop(false, true);
    Listed::OnDisabled();
}

void ParticleEffect::OnRegrouped() {
    double age = Age();
    Visible::OnRegrouped();
    // With game time at 10 s and real time at 50 s, a move to a canvas takes this from 0 to -40,
    // so Age stays 10.
    _ahead = age - Now(); // it may use another clock from here on
}

// A pseudo-random number from 0 to 1 that depends only on the particle, so that equal runs look the same.
static float Chance(int number, int which) {
    double value = std::sin(number * 12.9898 + which * 78.233) * 43758.5453;
    return float(value - std::floor(value));
}

std::span<const ParticleEffect::Particle> ParticleEffect::Flying() {
    double age = Age(), end = EmissionEnd();
    std::erase_if(_particles, [&](const Particle& particle) { return age > particle.Born + Lifetime; });
    auto emit = [&](double born) {
        int number = _emitted++;
        if (age > born + Lifetime) return;
        // The square root spreads the directions evenly over the cone instead of crowding them
        // round its middle.
        float turn = 360 * Chance(number, 1), lean = Look.Spread * std::sqrt(Chance(number, 2));
        Vector3 way = FromEuler({lean, turn, 0}) * WorldUp;
        Vector3 from = GetObject().PointToWorld(FromEuler({0, turn, 0}) * Vector3(0, 0, Look.Radius * Chance(number, 3)));
        _particles.push_back({from, GetObject().Rotation() * way * (Look.Speed * (0.6f + 0.4f * Chance(number, 4))), born});
    };
    if (_emittedUntil <= _begin && end > _begin && _emitted == 0)
        for (int i = 0; i < Look.Burst; ++i) emit(_begin);
    if (Look.Rate > 0) {
        double next = std::max(_emittedUntil, end - Lifetime); // earlier particles are already dead
        // Births lie on multiples of 1 / Rate, whatever the frame rate: at 10 a second, 2.34 goes
        // up to 2.4. One exactly at `end` is left out here, so that the next call cannot repeat
        // it.
        for (next = std::ceil(next * Look.Rate) / Look.Rate; next < end; next += 1 / Look.Rate) emit(next);
    }
    _emittedUntil = std::max(_emittedUntil, end);
    return _particles;
}

ParticleEffect::Sight ParticleEffect::See(const Particle& particle) const {
    auto seconds = float(Age() - particle.Born);
    float share = Clamp01(seconds / std::max(Lifetime, 0.001f));
    // With 3 m/s upwards and a gravity of 9, half a second gives 1.5 - 1.125 = 0.375 m.
    Vector3 at = particle.From + particle.Speed * seconds - WorldUp * (Look.Gravity * seconds * seconds / 2);
    return {at, Lerp(Look.Size, Look.EndSize, share), Look.Colors.Keys.empty() ? Color{1, 1, 1, 1 - share} : Look.Colors.At(share)};
}

} // namespace Vantor::Platform
