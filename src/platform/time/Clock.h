#pragma once

#include <chrono>
#include <cstdint>

namespace Vantor::Platform {

enum class TimeKind { Scaled, Real };

// All clocks of the game. They move between frames only, so everyone within a frame reads the same.
struct Clock {
    static int64_t Frame();
    static float Delta(); // 0 while time is frozen: never divide by it unasked
    static float RealDelta();
    static float FixedStep(); // of physics
    static void SetFixedStep(float seconds);
    static float Scale();
    static void SetScale(float scale); // for the deltas of the next frame on

    static double Time(); // sums of the deltas
    static double UnscaledTime();
    static double LevelTime(); // scaled, 0 when a level becomes the active one
    static double RealTime(); // since the app's start, suspended time included

    static std::chrono::system_clock::time_point DeviceUtc();
    static std::chrono::local_time<std::chrono::milliseconds> DeviceLocal();

    // Without a window, and in tests: every frame lasts so long, on all clocks. 0: measured again.
    static void UseFixedDelta(float seconds = 1 / 60.0f);
    static bool HasFixedDelta();
    static void SetDeviceUtc(std::chrono::system_clock::time_point now); // tests
};

} // namespace Vantor::Platform
