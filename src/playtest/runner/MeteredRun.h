#pragma once

#include <cstdint>
#include <filesystem>

namespace Vantor {

enum class FrameKind {
    Loading, // behind the black screen
    Spawning, // the game has made an object, a component or another owner, or has taken one from a pool, or a part of the city is being
              // switched on
    Reporting, // the game has handed over a save or sent an analytics event; the texts for that are always allocated anew
    Steady,
};

// Measures something, such as time or allocations, while the game's own code runs.
struct IFrameMeter {
    virtual ~IFrameMeter() = default;
    virtual void Resume() = 0;
    virtual void Pause() = 0;
    virtual void EndFrame(FrameKind kind) = 0; // called while paused
};

// Plays a script headless in this process, for benchmarks and tests. The meter is paused between frames and during the routines of
// playtest/, so it sees neither the script runner nor the test player. Returns false if the script failed.
bool PlayMetered(const std::filesystem::path& script, uint32_t seed, IFrameMeter& meter);

} // namespace Vantor
