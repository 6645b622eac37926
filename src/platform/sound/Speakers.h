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

// Makes heard what plays: the nearest sources, through the voices of a sound device.
class Speakers : public Owner {
public:
    explicit Speakers(ALCdevice* device, const ALCint* attributes = nullptr); // makes the samples of all clips, on other threads
    ~Speakers() override;

    static Speakers* Current() { return _current; } // none: nobody hears anything

    static void Open(); // the machine's own, if it has any

    void Play(std::span<SoundSource* const> playing); // once a frame
    void SetPaused(bool isPaused);

private:
    static constexpr size_t MostHeard = 32;

    struct Voice {
        uint32_t Number = 0;
        uint32_t Run = 0; // which source plays through it, and since when; 0: none, and what is left of its sound rings out
        Vector3 Place; // from the listener
    };

    struct Heard {
        const SoundSource* Source;
        Vector3 Place;
    };

    void FindNearest(std::span<SoundSource* const> playing);
    void FreeVoices();
    Voice* VoiceOf(const Heard& heard);
    static void Adjust(Voice& voice, const Heard& heard);

    static inline Speakers* _current = nullptr;
    ALCdevice* _device;
    ALCcontext* _context;
    std::array<Voice, MostHeard + 8> _voices; // some more, for those that ring out
    std::map<std::string, uint32_t, std::less<>> _buffers; // the clips that are made already
    std::vector<Heard> _nearest;
};

} // namespace Vantor::Platform
