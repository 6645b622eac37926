#pragma once

#include "platform/time/Tween.h"
#include "world/sound/SoundConfig.h"

namespace Vantor {

// One piece of music or weather without end, which comes and goes softly.
class MusicMixer {
public:
    MusicMixer(Object& parent, const SoundData& music, bool isAudible);

    void Play() const { _audioSource->Play(); }

    void SetMuted(bool isMuted) const { _audioSource->Muted = isMuted; }

    void VolumeUp(float animationTime) const; // seconds for the whole way
    void VolumeDown(float animationTime) const;

private:
    Tween AnimateVolume(float targetVolume, float animationTime) const;

    Ref<SoundSource> _audioSource;
    float _targetVolume;
};

} // namespace Vantor
