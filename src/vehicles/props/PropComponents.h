#pragma once

#include "platform/view/ParticleEffect.h"
#include "vehicles/props/Prop.h"

#include <string>

namespace Vantor {

// Plays one of the prop sounds at this object's position.
class PlaySoundById : public Component {
public:
    std::string SoundId;

    void Play() const;

    static void Describe(Describer<PlaySoundById>& type) { type.Fields<&PlaySoundById::SoundId>(); }
};

class PlaySoundOnBreak final : public PlaySoundById { // needs a prop on the same object
public:
    void OnStarted() override;

    static void Describe(Describer<PlaySoundOnBreak>& type) { type.Base<PlaySoundById>(); }
};

class PlaySoundOnCollision final : public PlaySoundById { // not used in this city
public:
    void OnStarted() override;

    static void Describe(Describer<PlaySoundOnCollision>& type) { type.Base<PlaySoundById>(); }
};

// A bush that rustles and swells when a character passes through.
class Bush final : public Component {
public:
    void OnCreated() override;

    static void Describe(Describer<Bush>& type) { type.Fields<&Bush::_effect>(); }

private:
    Ref<ParticleEffect> _effect;
};

} // namespace Vantor
