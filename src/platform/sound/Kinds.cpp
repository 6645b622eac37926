/*
 * Makes sound known to the rest of the platform: one function lists the fields of a source, the
 * other registers components, content records and the lookups for clips and mixers.
 */
#include "platform/sound/Kinds.h"

#include "platform/content/Content.h"
#include "platform/content/ObjectKeys.h"
#include "platform/data/Describe.h"
#include "platform/sound/Sound.h"
#include "platform/sound/SoundClipConfig.h"

namespace Vantor::Platform {

void SoundSource::Describe(Describer<SoundSource>& type) {
    type.Optional<&SoundSource::Clip>()
        .Field("Output", &SoundSource::_output, true)
        .Fields<&SoundSource::Volume, &SoundSource::Pitch, &SoundSource::Positional, &SoundSource::Doppler, &SoundSource::Loops,
            &SoundSource::PlaysWhenSwitchedOn>();
}

void AddSoundKinds() {
    AddKinds<Component, SoundSource, SoundListener>();
    AddKinds<Content, SoundClipConfig, SoundMixerConfig>();
    // A shared_ptr<void> still deletes the object as its real type, so clips and mixers can share
    // one lookup signature.
    AddResource(TypeOf<SoundClip>(), [](std::string_view name) -> std::shared_ptr<void> { return SoundClipNamed(name); });
    AddResource(TypeOf<SoundMixer>(), [](std::string_view name) -> std::shared_ptr<void> { return SoundMixerNamed(name); });
}

} // namespace Vantor::Platform
