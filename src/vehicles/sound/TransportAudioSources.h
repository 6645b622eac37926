#pragma once

#include "world/sound/SoundConfig.h"

#include <array>

namespace Vantor {

// A car's looping sounds: two engine sources that fade into each other, and the squeal of its tyres. `CarSound` drives it.
class TransportAudioSources final : public Component {
public:
    void PlayEngineAudioClip(const SoundData& sound);
    void SetEngineSourcePitch(float pitch);
    void StopEngine();
    void StartDrifting(const SoundData& sound, float randomShiftTime);
    void StopDrifting();
    void StopAll();

    const SoundSource* ActiveEngineSource() const { return _activeEngine < 0 ? nullptr : _engineAudioSources[_activeEngine].Get(); }

    void OnCreated() override;

    static void Describe(Describer<TransportAudioSources>&) {}

private:
    std::array<Ref<SoundSource>, 2> _engineAudioSources;
    Ref<SoundSource> _driftAudioSource;
    int _activeEngine = -1;
};

} // namespace Vantor
