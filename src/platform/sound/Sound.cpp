/*
 * Keeps the playback state of sources apart from the device, so that time passes alike with and
 * without sound. Play puts a source in the playing list and Stop takes it out; MoveAll advances
 * each listed source, and HearAll hands the list to the speakers. A new run number tells the
 * speakers that playback has begun or jumped.
 */
#include "platform/sound/Sound.h"

#include "platform/base/Reset.h"
#include "platform/device/Window.h"
#include "platform/sound/Speakers.h"
#include "platform/time/Clock.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace Vantor::Platform {

namespace {

Renewed<std::vector<SoundSource*>> playing;
Renewed<std::vector<StartedSound>> started;
uint32_t runs = 0;

} // namespace

std::optional<float> SoundMixer::Value(std::string_view parameter) const {
    auto found = _values.find(parameter);
    return found == _values.end() ? std::nullopt : std::optional(found->second);
}

bool SoundMixer::SetValue(std::string_view parameter, float value) {
    auto found = _values.find(parameter);
    if (found == _values.end()) return false;
    found->second = value;
    return true;
}

// Adding decibels multiplies gains: -20 and 0 dB give 0.1. Without values the gain is 1.
float SoundMixer::Gain() const {
    float decibels = 0;
    for (const auto& [name, value] : _values) decibels += value;
    return std::pow(10.0f, decibels / 20);
}

void SoundSource::Play() {
    // Stopping first keeps a source from being listed twice and sets its time back to 0.
    Stop();
    if (!Clip || !IsEnabled() || !IsActiveInTree()) return;
    _played = Clip;
    _run = ++runs;
    playing.push_back(this);
    if (Window::Current().IsShown()) return;
    constexpr int remembered = 512; // a long run must not grow
    if (started.size() == 2 * remembered) started.erase(started.begin(), started.begin() + remembered);
    started.push_back({Clip, GetObject().Position(), Volume});
}

void SoundSource::Stop() {
    if (!_played) return;
    _played = nullptr;
    _time = 0;
    std::erase(playing, this);
}

void SoundSource::SetTime(float seconds) {
    if (!_played) return;
    _time = std::clamp(seconds, 0.0f, _played->Length);
    _run = ++runs;
}

void SoundSource::OnEnabled() {
    if (PlaysWhenSwitchedOn) Play();
}

void SoundSource::OnPause(bool isPaused) {
    if (Speakers* speakers = Speakers::Current()) speakers->SetPaused(isPaused);
}

void SoundSource::MoveAll() {
    for (size_t i = playing.size(); i-- > 0;) { // backwards, because finished sources leave the list
        SoundSource& source = *playing[i];
        double length = source._played->Length;
        source._time += double(Clock::RealDelta()) * double(std::max(source.Pitch, 0.0f));
        if (source._time < length) continue;
        // A loop keeps what it ran over: 2.1 s into a 2 s clip becomes 0.1 s. A clip of length 0
        // stops, since fmod by 0 gives no number.
        if (source.Loops && length > 0)
            source._time = std::fmod(source._time, length);
        else
            source.Stop();
    }
}

void SoundSource::HearAll() {
    static bool isTried = false;
    if (!isTried && Window::Current().IsShown()) {
        // Set before opening, so that a missing device is not tried again every frame.
        isTried = true;
        Speakers::Open();
    }
    if (Speakers* speakers = Speakers::Current()) speakers->Play(playing);
}

std::span<const StartedSound> StartedSounds() { return started; }

} // namespace Vantor::Platform
