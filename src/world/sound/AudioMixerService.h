#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/sound/Sound.h"

namespace Vantor {

// Sets the common volume of all cars. The change is reverted when the level ends.
class AudioMixerService final : public Owner, public IService, public IAwake, public IDestroy {
public:
    void SetTransportVolume(float volume); // 0 to 1; not used in this city
    static float VolumeToAttenuationValue(float volume); // decibels, -80 to 0

    void OnAwake() override;
    void Destroy() override;

private:
    std::shared_ptr<SoundMixer> _transportAudioMixer;
    float _attenuationBefore = 0;
};

} // namespace Vantor
