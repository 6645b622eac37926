#pragma once

#include "platform/base/Ref.h"
#include "platform/math/Math.h"

#include <AL/alc.h>
#include <array>
#include <cstdint>
#include <functional>
#include <map>
#include <span>
#include <string>
#include <vector>

namespace Vantor::Platform {

class SoundListener;
class SoundSource;

// Plays the nearest sources through the voices of the sound device.
class Speakers : public Owner {
public:
    explicit Speakers(ALCdevice* device, const ALCint* attributes = nullptr); // synthesizes all clips on worker threads
    ~Speakers() override;

    static Speakers* Current() { return _current; } // null without a sound device

    static void Open(); // opens the default device, if there is one

    static inline bool IsMuted = false; // silences every source

    void Play(std::span<SoundSource* const> playing); // once a frame
    void SetPaused(bool isPaused);

private:
    static constexpr size_t MostHeard = 32;

    struct Voice {
        uint32_t Number = 0;
        uint32_t Run = 0; // the run of the source that it plays; 0: free, though a tail may still ring out
        Vector3 Place; // relative to the listener
        float Pitch = 1; // differs a little from run to run
    };

    struct Buffer {
        uint32_t Number = 0;
        float Variety = 0; // as in the clip's config
    };

    struct Heard {
        const SoundSource* Source;
        Vector3 Place;

        float Loudness() const;
    };

    void FindNearest(std::span<SoundSource* const> playing);
    Heard* TwinOf(const SoundSource& source);
    void FreeVoices();
    Voice* VoiceOf(const Heard& heard);
    void Adjust(Voice& voice, const Heard& heard) const;

    static inline Speakers* _current = nullptr;
    ALCdevice* _device;
    ALCcontext* _context;
    std::array<Voice, MostHeard + 8> _voices; // the extra voices let tails ring out
    std::map<std::string, Buffer, std::less<>> _buffers; // the clips that are synthesized so far
    std::vector<Heard> _nearest;
    float _worldGain = 1; // of the loops that stop with time
};

} // namespace Vantor::Platform
