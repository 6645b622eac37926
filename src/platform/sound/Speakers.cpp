/*
 * Maps the playing sources to a fixed set of device voices, once a frame. FindNearest picks what
 * is heard, FreeVoices releases voices whose run is not among it, VoiceOf finds or starts a voice
 * for each pick, and Adjust sets its gain, pitch and place. A source and its voice are tied by the
 * run number alone, so a restart or jump gets a new voice. Clips are synthesized in the
 * background, and their sources are passed over until the buffer is there.
 */
#include "platform/sound/Speakers.h"

#include "platform/base/Log.h"
#include "platform/content/Content.h"
#include "platform/sound/Sound.h"
#include "platform/sound/SoundClipConfig.h"
#include "platform/time/Clock.h"
#include "platform/time/Task.h"

#include <AL/al.h>
#include <AL/alext.h>
#include <algorithm>
#include <cmath>

namespace Vantor::Platform {

namespace {

constexpr float FullyHeard = 5; // metres; at twice this distance a sound is half as loud
constexpr float FadesFrom = 45, HeardUpTo = 75; // metres
constexpr float Width = 3; // metres: closer sounds are heard with both ears
constexpr float TwinTime = 0.07f; // seconds
constexpr float HushTime = 0.25f; // seconds in which the world's loops fade when time stops

ALint StateOf(uint32_t voice) {
    ALint state = 0;
    alGetSourcei(voice, AL_SOURCE_STATE, &state);
    return state;
}

float AgeOf(const SoundSource& source) { return source.Time() / std::max(source.Pitch, 0.01f); } // seconds since a one-shot began

} // namespace

void Speakers::Open() {
    ALCdevice* device = alcOpenDevice(nullptr);
    if (!device) return Log("There is no sound device: the game is silent");
    constexpr ALCint attributes[] = {ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0}; // many loud sounds at once get quieter, not distorted
    static Speakers speakers(device, attributes);
}

Speakers::Speakers(ALCdevice* device, const ALCint* attributes) : _device(device), _context(alcCreateContext(device, attributes)) {
    alcMakeContextCurrent(_context);
    _current = this;
    for (Voice& voice : _voices) {
        alGenSources(1, &voice.Number);
        // Places are already relative to the listener, so the library's listener can stay at the
        // origin.
        alSourcei(voice.Number, AL_SOURCE_RELATIVE, AL_TRUE);
        alSourcef(voice.Number, AL_REFERENCE_DISTANCE, FullyHeard);
        alSourcef(voice.Number, AL_SOURCE_RADIUS, Width);
    }
    for (const SoundClipConfig* config : Content::All<SoundClipConfig>()) {
        StartTask([this, clip = *config]() -> Task<> {
            std::vector<int16_t> samples = co_await RunOnWorker<std::vector<int16_t>>([clip] { return MakeSamples(clip); });
            // The entry is made only after the samples are ready, as FindNearest takes an entry to
            // mean that the clip can be played.
            auto& [buffer, variety] = _buffers[clip.Id];
            variety = clip.Variety;
            alGenBuffers(1, &buffer);
            alBufferData(buffer, AL_FORMAT_MONO16, samples.data(), ALsizei(samples.size() * sizeof(int16_t)), SoundRate);
        });
    }
}

Speakers::~Speakers() {
    _current = nullptr;
    // The library does not delete a buffer that a source still uses, so the sources go first;
    // likewise the context goes before its device.
    for (const Voice& voice : _voices) alDeleteSources(1, &voice.Number);
    for (const auto& [name, buffer] : _buffers) alDeleteBuffers(1, &buffer.Number);
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(_context);
    alcCloseDevice(_device);
}

void Speakers::Play(std::span<SoundSource* const> playing) {
    // A frame of 0.025 s moves the gain by 0.1, so a full fade takes ten such frames.
    _worldGain = Clamp01(_worldGain + (Clock::Scale() > 0 ? 1.0f : -1.0f) * Clock::RealDelta() / HushTime);
    FindNearest(playing);
    FreeVoices();
    for (const Heard& heard : _nearest)
        if (Voice* voice = VoiceOf(heard)) Adjust(*voice, heard);
}

void Speakers::FindNearest(std::span<SoundSource* const> playing) {
    _nearest.clear();
    std::span<SoundListener* const> listeners = SoundListener::Active();
    for (const SoundSource* source : playing) {
        if (!_buffers.contains(source->_played->Name)) continue;
        Vector3 place;
        if (!listeners.empty() && source->Positional > 0) {
            const Object& ear = listeners.front()->GetObject();
            // Turned into the listener's axes and drawn closer by Positional: at 0.5, a source 100
            // m away counts as 50 m away and is still heard.
            place = Inverse(ear.Rotation()) * (source->GetObject().Position() - ear.Position()) * source->Positional;
            if (place.Length() > HeardUpTo) continue;
        }
        Heard heard{source, place};
        // Of two twins the first stays unless the other is more than twice as loud. Otherwise
        // small changes in distance would swap them, and each swap cuts off one voice and starts
        // another.
        if (Heard* twin = TwinOf(*source); !twin)
            _nearest.push_back(heard);
        else if (heard.Loudness() > 2 * twin->Loudness())
            *twin = heard;
    }
    if (_nearest.size() <= MostHeard) return;
    std::ranges::nth_element(_nearest, _nearest.begin() + MostHeard, {}, [](const Heard& heard) { return heard.Place.Length(); });
    _nearest.resize(MostHeard);
}

// One clip that begins several times at once, as when a blast hits many, is heard once: together they would be far too loud.
Speakers::Heard* Speakers::TwinOf(const SoundSource& source) {
    if (source.Loops) return nullptr;
    auto twin = std::ranges::find_if(_nearest, [&](const Heard& heard) {
        const SoundSource& other = *heard.Source;
        return other._played == source._played && !other.Loops && std::abs(AgeOf(other) - AgeOf(source)) < TwinTime;
    });
    return twin == _nearest.end() ? nullptr : &*twin;
}

// Follows the fall with distance set up for the voices: volume 1 gives 0.2 up to 5 m and 0.1 at 10
// m.
float Speakers::Heard::Loudness() const { return Source->Volume / std::max(Place.Length(), FullyHeard); }

// Frees the voices whose source has stopped, ended or moved too far away.
void Speakers::FreeVoices() {
    for (Voice& voice : _voices) {
        auto isHeard = [&](const Heard& heard) { return heard.Source->_run == voice.Run; };
        if (voice.Run == 0 || std::ranges::any_of(_nearest, isHeard)) continue;
        voice.Run = 0;
        ALint buffer = 0, size = 0, at = 0;
        alGetSourcei(voice.Number, AL_BUFFER, &buffer);
        alGetBufferi(ALuint(buffer), AL_SIZE, &size);
        alGetSourcei(voice.Number, AL_BYTE_OFFSET, &at);
        // Sizes are in bytes: 8820 of them are 4410 samples, or 0.1 s.
        bool isEnding = size - at < SoundRate / 5; // the device is a little behind the clock: the last tenth of a second may ring out
        if (!isEnding) alSourceStop(voice.Number);
        // Otherwise the tail of a loop would start over and keep the voice busy.
        alSourcei(voice.Number, AL_LOOPING, AL_FALSE);
    }
}

Speakers::Voice* Speakers::VoiceOf(const Heard& heard) { // null if all voices are busy
    const SoundSource& source = *heard.Source;
    if (auto found = std::ranges::find(_voices, source._run, &Voice::Run); found != _voices.end()) return &*found;
    // A freed voice may still be playing its tail, so its state is asked too.
    auto free = std::ranges::find_if(_voices, [](const Voice& voice) { return voice.Run == 0 && StateOf(voice.Number) != AL_PLAYING; });
    if (free == _voices.end()) return nullptr;
    free->Run = source._run;
    // Without this, Adjust would take the way from the voice's last sound as speed.
    free->Place = heard.Place;
    const Buffer& buffer = _buffers.find(source._played->Name)->second;
    // The product wraps at 32 bits, which scatters neighbouring runs: run 1 gives 0.24 and run 2
    // gives -0.53. With a Variety of 0.1 the pitches are 1.024 and 0.947.
    float dice = float(source._run * 2654435761u) / float(1u << 31) - 1; // from -1 to 1
    free->Pitch = 1 + buffer.Variety * dice;
    Adjust(*free, heard);
    alSourcei(free->Number, AL_BUFFER, ALint(buffer.Number));
    // A source that comes into range late joins where its clock stands.
    alSourcef(free->Number, AL_SEC_OFFSET, source.Time());
    alSourcePlay(free->Number);
    return &*free;
}

void Speakers::Adjust(Voice& voice, const Heard& heard) const {
    const SoundSource& source = *heard.Source;
    float gain = IsMuted ? 0 : std::max(source.Volume, 0.0f);
    if (SoundListener::Active().empty()) gain *= 1 - source.Positional;
    if (const SoundMixer* mixer = source.Output()) gain *= mixer->Gain();
    if (source.Loops && source.StopsWithTime) gain *= _worldGain;
    // Fades to silence before FindNearest drops the source: 1 up to 45 m, 0.5 at 60 m, 0 at 75 m.
    gain *= Clamp01((HeardUpTo - heard.Place.Length()) / (HeardUpTo - FadesFrom));
    // At Doppler 1, a way of 0.5 m in a frame of 0.025 s is 20 m/s.
    Vector3 speed = (heard.Place - voice.Place) * (source.Doppler / std::max(Clock::RealDelta(), 0.001f));
    voice.Place = heard.Place;

    alSourcef(voice.Number, AL_GAIN, gain);
    alSourcef(voice.Number, AL_PITCH, std::max(source.Pitch, 0.01f) * voice.Pitch);
    alSourcei(voice.Number, AL_LOOPING, source.Loops);
    alSource3f(voice.Number, AL_POSITION, voice.Place.x, voice.Place.y, -voice.Place.z); // the library's forward is -z
    alSource3f(voice.Number, AL_VELOCITY, speed.x, speed.y, -speed.z);
}

void Speakers::SetPaused(bool isPaused) {
    for (const Voice& voice : _voices) {
        // Asking the state keeps free voices from starting, and makes it harmless when several
        // sources pass on the same pause.
        if (isPaused && StateOf(voice.Number) == AL_PLAYING) alSourcePause(voice.Number);
        if (!isPaused && StateOf(voice.Number) == AL_PAUSED) alSourcePlay(voice.Number);
    }
}

} // namespace Vantor::Platform
