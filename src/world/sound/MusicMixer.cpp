/*
 * Fades one looping track between silence and its configured volume by tweening the source's
 * current volume. Each new fade first kills the tween in progress, so a reversal continues from
 * the volume reached so far.
 */
#include "world/sound/MusicMixer.h"

#include <cmath>

namespace Vantor {

MusicMixer::MusicMixer(Object& parent, const SoundData& music, bool isAudible)
    : _audioSource(Object::Create("music", &parent).Add<SoundSource>()), _targetVolume(music.Volume) {
    _audioSource->Clip = music.Clip;
    _audioSource->Volume = isAudible ? music.Volume : 0;
    _audioSource->Positional = 0;
    _audioSource->Loops = true;
    _audioSource->StopsWithTime = false;
}

void MusicMixer::VolumeUp(float animationTime) const {
    _audioSource->Play();
    KillTweens(*_audioSource);
    if (_audioSource->Volume >= _targetVolume)
        _audioSource->Volume = _targetVolume;
    else
        AnimateVolume(_targetVolume, animationTime);
}

void MusicMixer::VolumeDown(float animationTime) const {
    if (!_audioSource->IsEnabled()) return;
    KillTweens(*_audioSource);
    if (_audioSource->Volume <= 0) return _audioSource->Stop(); // it may have begun to rise in this very frame
    AnimateVolume(0, animationTime).OnComplete(*_audioSource, [source = _audioSource] { source->Stop(); });
}

Tween MusicMixer::AnimateVolume(float targetVolume, float animationTime) const {
    SoundSource& source = *_audioSource;
    // A fade that starts midway takes only its share of the time. From 0.2 up to a target of 0.8
    // with 4 seconds given, it lasts 0.6 / 0.8 * 4 = 3 seconds.
    float part = std::abs(source.Volume - targetVolume) / _targetVolume;
    return To<float>(
        source, [&source] { return source.Volume; }, [&source](float volume) { source.Volume = volume; }, targetVolume,
        part * animationTime);
}

} // namespace Vantor
