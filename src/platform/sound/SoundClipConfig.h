#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor::Platform {

class Problems;
class SoundMixer;
struct SoundClip;

enum class SoundWave : uint8_t { Sine, Triangle, Saw, Square, Noise };

// One voice of a synthesized clip: a tone or noise with an envelope, played once or for each of its notes.
struct SoundLayer {
    SoundWave Wave = SoundWave::Sine;
    float Pitch = 440; // hertz; noise is cut off above it
    std::optional<float> EndPitch; // hertz; the pitch glides to it
    float Volume = 0.5f;
    float At = 0, Length = 0.2f; // seconds: when it begins, and how long each note is held
    float Rise = 0.005f; // seconds of a note's fade in, and of its fade out after its length
    float Decay = 0; // seconds in which the volume falls to a third; 0: no decay
    float Low = 0, High = 0; // hertz: frequencies below Low or above High are cut off; 0: no filter
    float Wobble = 0, WobbleRate = 5; // vibrato: a share of the pitch; hertz
    float Pulse = 0, PulseRate = 5; // tremolo: a share of the volume; hertz
    std::string Notes; // `C4 F#4+A4 . x`: a note, a chord, a rest, a note at Pitch
    float Beat = 0.25f; // seconds from one note to the next
    int Times = 1; // how often the notes are played
};

// A sound clip that is synthesized when the game starts.
struct SoundClipConfig {
    std::string Id;
    bool Loops = false; // the tail beyond its end is mixed into its beginning
    float Room = 0; // the amount of reverb
    float Variety = 0; // the share of the pitch by which it differs, up or down, each time it is played
    std::vector<SoundLayer> Layers;
};

void Check(const SoundClipConfig& config, Problems& problems);

struct SoundMixerConfig {
    std::string Id;
    std::vector<std::string> Values; // the names of its values, which start at 0 dB
};

// These return the shared instance, or null if there is no such record.
std::shared_ptr<SoundClip> SoundClipNamed(std::string_view id);
std::shared_ptr<SoundMixer> SoundMixerNamed(std::string_view id);

constexpr int SoundRate = 44100; // samples a second
float LengthOf(const SoundClipConfig& config);
std::vector<int16_t> MakeSamples(const SoundClipConfig& config); // safe on any thread

} // namespace Vantor::Platform
