#pragma once

#include "platform/view/ParticleEffect.h"
#include "world/props/Prop.h"

#include <string>

namespace Vantor {

// One of the sounds that props make, from where it stands.
class PlaySoundById : public Component {
public:
    std::string SoundId;

    void Play() const;

    static void Describe(Describer<PlaySoundById>& type) { type.Fields<&PlaySoundById::SoundId>(); }
};

class PlaySoundOnBreak final : public PlaySoundById { // beside a prop
public:
    void OnStarted() override;

    static void Describe(Describer<PlaySoundOnBreak>& type) { type.Base<PlaySoundById>(); }
};

class PlaySoundOnCollision final : public PlaySoundById {
public:
    void OnStarted() override;

    static void Describe(Describer<PlaySoundOnCollision>& type) { type.Base<PlaySoundById>(); }
};

// It rustles and swells when somebody passes through.
class Bush final : public Component {
public:
    void OnCreated() override;

    static void Describe(Describer<Bush>& type) { type.Fields<&Bush::_effect>(); }

private:
    Ref<ParticleEffect> _effect;
};

} // namespace Vantor
