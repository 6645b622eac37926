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

// One voice of a clip: a tone or a noise that comes and goes, once or for each of its notes.
struct SoundLayer {
    SoundWave Wave = SoundWave::Sine;
    float Pitch = 440; // hertz; noise is cut off above it
    std::optional<float> EndPitch; // glides there
    float Volume = 0.5f;
    float At = 0, Length = 0.2f; // seconds: when it begins, and how long each note is held
    float Rise = 0.005f; // seconds in which a note comes, and in which it goes when its length is over
    float Decay = 0; // seconds in which it falls to a third; 0: it doesn't
    float Low = 0, High = 0; // hertz: what lies below or above is cut off; 0: nothing is
    float Wobble = 0, WobbleRate = 5; // of its pitch: the share, and how often a second
    float Pulse = 0, PulseRate = 5; // the same of its volume
    std::string Notes; // `C4 F#4+A4 . x`: a note, a chord, a rest, one of its own pitch
    float Beat = 0.25f; // seconds from one to the next
    int Times = 1; // that the row of notes is played
};

// A sound that is made when the game starts, so nobody has to record it.
struct SoundClipConfig {
    std::string Id;
    bool Loops = false; // what sounds on behind its end is heard at its beginning
    float Room = 0; // how much of it comes back from walls
    std::vector<SoundLayer> Layers;
};

void Check(const SoundClipConfig& config, Problems& problems);

struct SoundMixerConfig {
    std::string Id;
    std::vector<std::string> Values; // by name, at 0 dB
};

// The one that all who name it share. None: there is no such record.
std::shared_ptr<SoundClip> SoundClipNamed(std::string_view id);
std::shared_ptr<SoundMixer> SoundMixerNamed(std::string_view id);

constexpr int SoundRate = 44100; // samples a second
float LengthOf(const SoundClipConfig& config);
std::vector<int16_t> MakeSamples(const SoundClipConfig& config); // on any thread

} // namespace Vantor::Platform
