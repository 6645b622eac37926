#pragma once

#include "core/persistence/QualityLevel.h"
#include "platform/time/Routine.h"

namespace Vantor {

// Finds out how good a picture this machine has time for, by counting the frames of ordinary play.
struct QualityTestBenchmark {
    static Platform::RoutineOf<QualityLevel> Run(); // 22 seconds

    static QualityLevel LevelFor(int averageFps);
};

} // namespace Vantor
