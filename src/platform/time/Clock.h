#pragma once

#include <chrono>
#include <cstdint>

namespace Vantor::Platform {

enum class TimeKind { Scaled, Real };

// The game's clocks. They advance only between frames, so all code within a frame reads the same times.
struct Clock {
    static int64_t Frame();
    static float Delta(); // seconds, scaled; 0 while time is frozen, so check before dividing by it
    static float RealDelta();
    static float FixedStep(); // seconds of one physics step
    static void SetFixedStep(float seconds);
    static float Scale();
    static void SetScale(float scale); // takes effect from the next frame on

    static double Time(); // seconds: the sum of the deltas
    static double UnscaledTime();
    static double TimeOf(TimeKind kind); // Time or UnscaledTime
    static double LevelTime(); // scaled, 0 when a level becomes the active one
    static double RealTime(); // since the app's start, suspended time included

    static std::chrono::system_clock::time_point DeviceUtc();
    static std::chrono::local_time<std::chrono::milliseconds> DeviceLocal();

    // For headless runs and tests: every frame lasts this long on all clocks. 0 returns to measured time.
    static void UseFixedDelta(float seconds = 1 / 60.0f);
    static bool HasFixedDelta();
    static void SetDeviceUtc(std::chrono::system_clock::time_point now); // tests
};

} // namespace Vantor::Platform
