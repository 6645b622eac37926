/*
 * Sets the transport mixer's attenuation from a linear volume, and puts back on destroy the value
 * found on awake.
 */
#include "world/sound/AudioMixerService.h"

#include "world/sound/SoundConfig.h"

#include <algorithm>
#include <cmath>

namespace Vantor {

static constexpr std::string_view TransportAttenuation = "TransportAttenuation";

void AudioMixerService::OnAwake() {
    _transportAudioMixer = Content::Only<SoundConfig>().TransportMixer;
    _attenuationBefore = _transportAudioMixer->Value(TransportAttenuation).value_or(0);
}

void AudioMixerService::Destroy() { _transportAudioMixer->SetValue(TransportAttenuation, _attenuationBefore); }

void AudioMixerService::SetTransportVolume(float volume) {
    _transportAudioMixer->SetValue(TransportAttenuation, VolumeToAttenuationValue(volume));
}

float AudioMixerService::VolumeToAttenuationValue(float volume) {
    // In decibels: 0.5 gives about -6, and anything above 1 stays at 0. Zero has no finite
    // logarithm, so it gets the floor of -80.
    return volume > 0 ? std::clamp(20 * std::log10(volume), -80.0f, 0.0f) : -80;
}

} // namespace Vantor
