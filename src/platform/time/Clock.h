#pragma once

#include <chrono>
#include <cstdint>

namespace Vantor::Platform {

enum class TimeKind { Scaled, Real };

struct Clock {
    static float Delta();
    static float RealDelta();
    static int64_t Frame();
    static float FixedStep();
    static void SetFixedStep(float seconds);
    static float Scale();
    static void SetScale(float scale);
    static double Time();
    static double LevelTime();
    static double UnscaledTime(); // sums of the deltas
    static double RealTime(); // since the app's start, suspended time included
    static std::chrono::system_clock::time_point DeviceUtc();
    static std::chrono::local_time<std::chrono::milliseconds> DeviceLocal();
    static void UseFixedDelta(float seconds = 1 / 60.0f);
    static void SetDeviceUtc(std::chrono::system_clock::time_point now); // tests
};

} // namespace Vantor::Platform
