#pragma once

#include "platform/tweens/Tween.h"
#include "world/sound/SoundConfig.h"

namespace Vantor {

// One looping track of music or ambience that fades in and out.
class MusicMixer {
public:
    MusicMixer(Object& parent, const SoundData& music, bool isAudible);

    void StopWithTime() const { _audioSource->StopsWithTime = true; } // for the sounds of the city and the weather

    void Play() const { _audioSource->Play(); }

    void VolumeUp(float animationTime) const; // seconds for a fade from silence
    void VolumeDown(float animationTime) const;

private:
    Tween AnimateVolume(float targetVolume, float animationTime) const;

    Ref<SoundSource> _audioSource;
    float _targetVolume;
};

} // namespace Vantor
