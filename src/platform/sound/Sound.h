#pragma once

#include "platform/data/Type.h"
#include "platform/scene/Object.h"
#include "platform/view/Listed.h"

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

// Changes how loud all the sources are that go through it. Its named values are decibels, and add up.
class SoundMixer {
public:
    explicit SoundMixer(std::map<std::string, float, std::less<>> values) : _values(std::move(values)) {}

    std::optional<float> Value(std::string_view parameter) const; // none: it has no such value
    bool SetValue(std::string_view parameter, float value);
    float Gain() const;

private:
    std::map<std::string, float, std::less<>> _values;
};

// Plays a clip at its object's place. It begins, goes on and ends by the game's clock, whether or not anybody hears it.
class SoundSource : public Component {
public:
    std::shared_ptr<const SoundClip> Clip; // another one is heard from the next `Play` on
    float Volume = 1, Pitch = 1;
    float Positional = 1; // 0: as loud everywhere
    float Doppler = 0;
    bool Loops = false, Muted = false, PlaysWhenSwitchedOn = false;

    ~SoundSource() override { Stop(); } // one that ended before it was switched on never hears OnDisabled

    void Play(); // from the beginning
    void Stop();

    bool IsPlaying() const { return _played != nullptr; }

    float Time() const { return float(_time); }

    void SetTime(float seconds);

    SoundMixer* Output() const { return _output.get(); } // none: straight to the speakers

    static void Describe(Describer<SoundSource>& type);
    void OnEnabled() override;

    void OnDisabled() override { Stop(); }

    void OnPause(bool isPaused) override;

    static void MoveAll(); // by a frame's time
    static void HearAll(); // from the speakers, where there is a window

private:
    friend class Speakers;
    std::shared_ptr<SoundMixer> _output;
    std::shared_ptr<const SoundClip> _played; // none: silent
    double _time = 0; // in the clip
    uint32_t _run = 0; // a new number whenever it goes on from somewhere else
};

// The first one that is on hears what has a place. Without any, only flat sounds are heard.
class SoundListener : public Listed<SoundListener> {
public:
    static void Describe(Describer<SoundListener>&) {}
};

// Without a window: every sound that began, in order.
struct StartedSound {
    std::shared_ptr<const SoundClip> Clip;
    Vector3 Place;
    float Volume;
};

std::span<const StartedSound> StartedSounds();

} // namespace Vantor::Platform
