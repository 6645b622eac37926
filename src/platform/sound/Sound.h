#pragma once

#include "platform/scene/Object.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace Vantor::Platform {

struct SoundClip {
    std::string Name;
    float Length = 0;
};

class SoundMixer {
public:
    std::optional<float> Value(std::string_view parameter) const;
    bool SetValue(std::string_view parameter, float value);
};

class SoundSource : public Component {
public:
    std::shared_ptr<const SoundClip> Clip;
    float Volume = 1, Pitch = 1, Positional = 1, Doppler = 0;
    bool Loops = false, Muted = false, PlaysWhenSwitchedOn = false;
    void Play();
    void Stop();
    bool IsPlaying() const;
    float Time() const;
    void SetTime(float seconds);
    SoundMixer* Output() const;
};

class SoundListener : public Component {};

} // namespace Vantor::Platform
