#pragma once

#include "platform/data/Type.h"
#include "platform/scene/Listed.h"
#include "platform/scene/Object.h"

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>

namespace Vantor::Platform {

struct SoundClip {
    std::string Name;
    float Length = 0; // seconds
};

// Scales the volume of the sources routed through it. Its named values are decibels, and add up.
class SoundMixer {
public:
    explicit SoundMixer(std::map<std::string, float, std::less<>> values) : _values(std::move(values)) {}

    std::optional<float> Value(std::string_view parameter) const; // empty if it has no such value
    bool SetValue(std::string_view parameter, float value);
    float Gain() const;

private:
    std::map<std::string, float, std::less<>> _values;
};

// Plays a clip at its object's position. Playback follows the game's clock, also in a run without sound.
class SoundSource : public Component {
public:
    std::shared_ptr<const SoundClip> Clip; // a change takes effect at the next Play
    float Volume = 1, Pitch = 1;
    float Positional = 1; // 0: equally loud everywhere; 1: fades with distance
    float Doppler = 0;
    bool Loops = false, PlaysWhenSwitchedOn = false;
    bool StopsWithTime = true; // a loop is silent while the game's time stands still; music is not

    ~SoundSource() override { Stop(); } // a source destroyed before it was enabled gets no OnDisabled

    void Play(); // from the beginning
    void Stop();

    bool IsPlaying() const { return _played != nullptr; }

    float Time() const { return float(_time); }

    void SetTime(float seconds);

    SoundMixer* Output() const { return _output.get(); } // null: straight to the speakers

    static void Describe(Describer<SoundSource>& type);
    void OnEnabled() override;

    void OnDisabled() override { Stop(); }

    void OnPause(bool isPaused) override;

    static void MoveAll(); // advances all sources by one frame
    static void HearAll(); // sends them to the speakers, if there is a window

private:
    friend class Speakers;
    std::shared_ptr<SoundMixer> _output;
    std::shared_ptr<const SoundClip> _played; // null while silent
    double _time = 0; // seconds into the clip
    uint32_t _run = 0; // changes whenever playback starts or jumps
};

// The first enabled listener hears the positional sounds. Without one, only non-positional sounds are heard.
class SoundListener : public Listed<SoundListener> {
public:
    static void Describe(Describer<SoundListener>&) {}
};

// Headless runs record every sound that starts, in order.
struct StartedSound {
    std::shared_ptr<const SoundClip> Clip;
    Vector3 Place;
    float Volume;
};

std::span<const StartedSound> StartedSounds();

} // namespace Vantor::Platform
