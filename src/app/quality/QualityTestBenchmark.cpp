/*
 * Waits two seconds, then feeds the real frame times of twenty seconds to a counter and turns its
 * average into a level.
 */
#include "app/quality/QualityTestBenchmark.h"

#include "core/time/FpsCounter.h"
#include "platform/time/Clock.h"

namespace Vantor {

RoutineOf<QualityLevel> QualityTestBenchmark::Run() {
    constexpr float duration = 20;
    constexpr int frames = 300; // only the last frames are averaged
    co_await Seconds(2);
    FpsCounter counter(frames);
    for (float elapsed = 0; elapsed < duration; co_await NextFrame()) {
        counter.Update(Clock::RealDelta());
        elapsed += Clock::RealDelta();
    }
    co_return LevelFor(counter.Average());
}

QualityLevel QualityTestBenchmark::LevelFor(int averageFps) {
    constexpr int fpsLow = 20, fpsMedium = 45;
    // Each bound belongs to the level above it: 19 gives Low, 20 and 44 give Medium, 45 gives
    // High.
    return averageFps < fpsLow ? QualityLevel::Low : averageFps < fpsMedium ? QualityLevel::Medium : QualityLevel::High;
}

} // namespace Vantor
