#pragma once

#include "platform/scene/Object.h"
#include "platform/time/Clock.h"

#include <cstdint>
#include <optional>

namespace Vantor::Platform {

class ParticleEffect : public Component {
public:
    enum class State : uint8_t { Stopped, Playing, Paused };
    float Duration = 1, Lifetime = 0.5f;
    bool Loops = false, PlaysWhenSwitchedOn = false;
    std::optional<TimeKind> RunsOn; // seconds; longest life of a particle
    void Play(bool withChildren = true);
    void Stop(bool withChildren = true, bool clear = false);
    void Clear(bool withChildren = true);
    void Pause();
    State GetState() const;
    bool IsAlive(bool withChildren = true) const;
    float Time() const;
    void SetTime(float seconds);
};

} // namespace Vantor::Platform
