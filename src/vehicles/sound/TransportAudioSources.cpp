/*
 * Plays the looping sounds of a car on sources cloned from one template. A new engine clip goes to
 * the engine source that is not active, while the other fades out, so gear changes overlap. Volume
 * is driven by tweens tied to the source, which is why a source's tweens are killed before it gets
 * a new task.
 */
#include "vehicles/sound/TransportAudioSources.h"

#include "platform/base/Random.h"
#include "platform/base/Text.h"
#include "platform/tweens/Tween.h"

namespace Vantor {

// The tween belongs to the source, so KillTweens(source) ends it. It reads the starting volume
// from the source.
static Tween FadeSourceTo(SoundSource& source, float volume, float seconds) {
    return To<float>(source, [&source] { return source.Volume; }, [&source](float value) { source.Volume = value; }, volume, seconds);
}

static void Silence(SoundSource& source) {
    KillTweens(source);
    source.Stop();
}

static void PlayLoopAudioClip(SoundSource& source, const SoundData& sound) {
    Silence(source);
    source.Clip = sound.Clip;
    source.Pitch = 1;
    source.Play();
    FadeSourceTo(source, sound.Volume, 0.2f);
}

void TransportAudioSources::OnCreated() {
    auto add = [this](std::string name) -> SoundSource& {
        auto& source = Clone(Content::Get<SoundSource>("transport_audio_source"), &GetObject());
        source.GetObject().SetName(std::move(name));
        return source;
    };
    for (int i = 0; i < 2; ++i) _engineAudioSources[i] = add(Format("EngineSource{0}", i));
    _driftAudioSource = add("DriftSource");
}

void TransportAudioSources::PlayEngineAudioClip(const SoundData& sound) {
    if (_activeEngine >= 0) {
        SoundSource& old = *_engineAudioSources[_activeEngine];
        // A fade-in may still be running and would fight the fade-out over the volume.
        KillTweens(old);
        // If this source is needed again within 0.3 s, PlayLoopAudioClip kills the fade first.
        FadeSourceTo(old, 0, 0.3f).OnComplete(old, [&old] { old.Stop(); });
    }
    // Runs from -1 to 0, then alternates between 1 and 0.
    _activeEngine = (_activeEngine + 1) % 2;
    PlayLoopAudioClip(*_engineAudioSources[_activeEngine], sound);
}

void TransportAudioSources::SetEngineSourcePitch(float pitch) {
    if (_activeEngine >= 0) _engineAudioSources[_activeEngine]->Pitch = pitch;
}

void TransportAudioSources::StopEngine() {
    // With no active source, the next clip starts without a fade-out and pitch changes are
    // ignored.
    _activeEngine = -1;
    for (const Ref<SoundSource>& source : _engineAudioSources) Silence(*source);
}

void TransportAudioSources::StartDrifting(const SoundData& sound, float randomShiftTime) {
    // The fade-in starts from the current volume, so it is set to zero first.
    _driftAudioSource->Volume = 0;
    PlayLoopAudioClip(*_driftAudioSource, sound);
    // A random start keeps cars from squealing in step. The remainder holds it inside a short
    // clip: 0.3 s into a clip of 0.25 s becomes 0.05 s.
    _driftAudioSource->SetTime(std::fmod(GameRandom().Between(0, randomShiftTime), sound.Clip->Length));
}

void TransportAudioSources::StopDrifting() { Silence(*_driftAudioSource); }

void TransportAudioSources::StopAll() {
    StopEngine();
    StopDrifting();
}

} // namespace Vantor
