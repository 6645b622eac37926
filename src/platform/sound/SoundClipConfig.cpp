/*
 * Turns clip and mixer records into shared objects, and clips into 16-bit samples. MakeSamples
 * sizes a Mix by LengthOf, adds the notes of all layers to one float buffer, then the reverb, and
 * limits the sum last. LengthOf and Mix both read a layer through ChordsOf, so that the length and
 * the notes agree. The synthesis divides by pitch, length and rise, and counts on the limits in
 * Check.
 */
#include "platform/sound/SoundClipConfig.h"

#include "platform/content/Content.h"
#include "platform/content/SharedResource.h"
#include "platform/sound/Sound.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Vantor::Platform {

namespace {

// A clip with reverb that does not loop is longer by this. The slowest delay line makes 13 rounds
// in it, which leaves at most 0.75^13, about 2 %.
constexpr float RoomTime = 0.6f; // seconds of reverb
constexpr float Turn = 2 * std::numbers::pi_v<float>;

using Chord = std::vector<float>; // hertz

// "F#4" gives 369.99. Empty if it is not a note.
std::optional<float> PitchOf(std::string_view note) {
    // A note's index is its semitones above C, with spaces for the black keys. For F#4 that is 5 +
    // 1 - 9 = -3 from A4, and 440 * 2^(-3/12) = 369.99.
    constexpr std::string_view Steps = "C D EF G A B";
    if (note.size() < 2 || note.size() > 3) return {};
    size_t step = note[0] == ' ' ? std::string_view::npos : Steps.find(note[0]);
    int octave = note.back() - '0';
    if (step == std::string_view::npos || octave < 0 || octave > 9 || (note.size() == 3 && note[1] != '#')) return {};
    int fromA4 = int(step) + (note.size() == 3 ? 1 : 0) - 9 + 12 * (octave - 4);
    return 440 * std::exp2(float(fromA4) / 12);
}

// Splits a text at a mark, and calls back with each non-empty part.
template <class F> void EachPart(std::string_view text, char mark, F call) {
    while (!text.empty()) {
        size_t end = std::min(text.find(mark), text.size());
        if (end > 0) call(text.substr(0, end));
        text.remove_prefix(std::min(end + 1, text.size()));
    }
}

std::vector<Chord> ChordsOf(const SoundLayer& layer) {
    if (layer.Notes.empty()) return {{layer.Pitch}};
    std::vector<Chord> chords;
    EachPart(layer.Notes, ' ', [&](std::string_view beat) {
        Chord& chord = chords.emplace_back();
        // A rest stays as an empty chord: it takes up its beat but adds no note.
        if (beat == ".") return;
        EachPart(
            beat, '+', [&](std::string_view note) { chord.push_back(note == "x" ? layer.Pitch : PitchOf(note).value_or(layer.Pitch)); });
    });
    return chords;
}

float EndOf(const SoundLayer& layer, bool loops) {
    auto beats = float(ChordsOf(layer).size() * size_t(layer.Times));
    // A loop ends on the beat, or at Length without notes, and AddNote wraps the last fade out
    // onto its beginning. Otherwise the last note is heard out: four notes with the default values
    // take 3 * 0.25 + 0.2 + 0.005 = 0.955 s.
    if (loops) return layer.At + (layer.Notes.empty() ? layer.Length : beats * layer.Beat);
    return layer.At + (beats - 1) * layer.Beat + layer.Length + layer.Rise;
}

// A two-pole low-pass filter.
class LowPass {
public:
    float operator()(float sample, float hertz) {
        // The share is computed anew only when the frequency changes, as exp for each sample is
        // slow. It stays between 0 and 1: 5000 Hz gives about 0.51.
        if (hertz != _hertz) _share = 1 - std::exp(-Turn * (_hertz = hertz) / SoundRate);
        _once += (sample - _once) * _share;
        return _twice += (_once - _twice) * _share;
    }

private:
    float _hertz = 0, _share = 0, _once = 0, _twice = 0;
};

class Mix {
public:
    explicit Mix(size_t size, bool loops) : _samples(size), _loops(loops) {}

    void Add(const SoundLayer& layer) {
        std::vector<Chord> chords = ChordsOf(layer);
        for (size_t beat = 0; beat < chords.size() * size_t(layer.Times); ++beat)
            for (float pitch : chords[beat % chords.size()]) AddNote(layer, pitch, layer.At + float(beat) * layer.Beat);
    }

    // A small reverb: four delay lines, each duller with every round.
    void AddRoom(float share) {
        std::vector<float> echoes(_samples.size());
        for (float delay : {0.0297f, 0.0371f, 0.0411f, 0.0437f}) {
            std::vector<float> way(size_t(delay * SoundRate));
            LowPass wall;
            size_t turns = _loops ? 2 : 1; // a loop runs twice, so that its tail is heard at its beginning
            for (size_t i = 0; i < turns * _samples.size(); ++i) {
                float& passing = way[i % way.size()];
                // The slot still holds what was written one delay ago. Filtered and scaled by
                // 0.75, it is fed back, so each round is quieter.
                float back = wall(passing, 5000) * 0.75f;
                passing = _samples[i % _samples.size()] + back;
                // The first turn of a loop only fills the delay line. Echoes are gathered apart,
                // so that the next line hears the dry samples.
                if (i >= (turns - 1) * _samples.size()) echoes[i % _samples.size()] += back;
            }
        }
        for (size_t i = 0; i < _samples.size(); ++i) _samples[i] += echoes[i] * share;
    }

    std::vector<int16_t> Finish() const {
        std::vector<int16_t> finished;
        finished.reserve(_samples.size());
        // tanh stays within -1 and 1, so the product fits 16 bits however many notes add up.
        for (float sample : _samples) finished.push_back(int16_t(std::tanh(sample) * 32767)); // soft clipping
        return finished;
    }

private:
    void AddNote(const SoundLayer& layer, float pitch, float begin) {
        auto first = size_t(std::lround(begin * SoundRate));
        auto count = size_t((layer.Length + layer.Rise) * SoundRate);
        bool isNoise = layer.Wave == SoundWave::Noise;
        float phase = 0;
        LowPass top, bottom;
        for (size_t i = 0; i < count; ++i) {
            float time = float(i) / SoundRate;
            float now = pitch;
            if (layer.Wobble > 0) now *= 1 + layer.Wobble * std::sin(Turn * layer.WobbleRate * time);
            // The glide is a ratio to the layer's pitch, so a chord keeps its intervals: from 440
            // to 220, a note of 660 ends at 330. The exponent stops at 1, which holds the end
            // pitch through the fade out.
            if (layer.EndPitch) now *= std::pow(*layer.EndPitch / layer.Pitch, std::min(time / layer.Length, 1.0f));

            float sample =
                // Makes dull noise as loud as bright noise.
                isNoise ? top(Noise(), now) * std::sqrt(SoundRate / now) : WaveAt(layer.Wave, phase);
            phase += now / SoundRate;
            phase -= std::floor(phase);
            if (layer.High > 0) sample = top(sample, layer.High);
            if (layer.Low > 0) sample -= bottom(sample, layer.Low);

            // Rises, holds and falls: with Length 0.2 and Rise 0.005 the level is 0.5 at 0.0025 s
            // and again at 0.2025 s.
            float level = Clamp01(std::min(time, layer.Length + layer.Rise - time) / layer.Rise);
            if (isNoise) level = std::sqrt(level); // an equal-power crossfade
            if (layer.Decay > 0) level *= std::exp(-time / layer.Decay);
            if (layer.Pulse > 0) level *= 1 - layer.Pulse * (0.5f - 0.5f * std::cos(Turn * layer.PulseRate * time));

            size_t at = first + i;
            if (_loops)
                at %= _samples.size();
            else if (at >= _samples.size())
                return;
            _samples[at] += sample * level * layer.Volume;
        }
    }

    static float WaveAt(SoundWave wave, float phase) {
        switch (wave) {
        case SoundWave::Triangle: return 4 * std::abs(phase - 0.5f) - 1;
        case SoundWave::Saw: return 2 * phase - 1;
        case SoundWave::Square: return phase < 0.5f ? 1 : -1;
        default: return std::sin(Turn * phase);
        }
    }

    float Noise() {
        // Unsigned overflow wraps. The state starts at 1 in each Mix, so a clip sounds the same
        // each time it is made, and it runs on from note to note.
        _noise = _noise * 1664525 + 1013904223;
        return float(int32_t(_noise)) / float(1u << 31);
    }

    std::vector<float> _samples;
    bool _loops;
    uint32_t _noise = 1;
};

} // namespace

void Check(const SoundClipConfig& config, Problems& problems) {
    if (config.Layers.empty()) problems.Add("Layers", "a sound has at least one");
    for (const SoundLayer& layer : config.Layers) {
        if (layer.Pitch <= 0 || layer.EndPitch.value_or(1) <= 0 || layer.Length <= 0 || layer.Rise <= 0 || layer.Beat <= 0 ||
            layer.Times < 1)
            problems.Add("Layers", "pitch, length, rise, beat and times are above 0");
        EachPart(layer.Notes, ' ', [&](std::string_view beat) {
            EachPart(beat, '+', [&](std::string_view note) {
                if (note != "." && note != "x" && !PitchOf(note)) problems.Add("Layers", std::string(note) + " is no note");
            });
        });
    }
}

std::shared_ptr<SoundClip> SoundClipNamed(std::string_view id) {
    return SharedResource(id, +[](const SoundClipConfig& config) { return std::make_shared<SoundClip>(config.Id, LengthOf(config)); });
}

std::shared_ptr<SoundMixer> SoundMixerNamed(std::string_view id) {
    return SharedResource(
        id, +[](const SoundMixerConfig& config) {
            std::map<std::string, float, std::less<>> values;
            // SetValue refuses unknown names, so each must be entered here.
            for (const std::string& name : config.Values) values[name] = 0;
            return std::make_shared<SoundMixer>(std::move(values));
        });
}

float LengthOf(const SoundClipConfig& config) {
    float end = 0;
    for (const SoundLayer& layer : config.Layers) end = std::max(end, EndOf(layer, config.Loops));
    // A loop gets no extra time, because AddRoom carries its echoes over to its beginning.
    return config.Room > 0 && !config.Loops ? end + RoomTime : end;
}

std::vector<int16_t> MakeSamples(const SoundClipConfig& config) {
    Mix mix(size_t(std::lround(LengthOf(config) * SoundRate)), config.Loops);
    for (const SoundLayer& layer : config.Layers) mix.Add(layer);
    if (config.Room > 0) mix.AddRoom(config.Room);
    return mix.Finish();
}

} // namespace Vantor::Platform
