#pragma once

#include "core/persistence/QualityLevel.h"
#include "platform/time/Routine.h"

namespace Vantor {

// Chooses a quality level by measuring the frame rate of ordinary play.
struct QualityTestBenchmark {
    static Platform::RoutineOf<QualityLevel> Run(); // takes 22 seconds

    static QualityLevel LevelFor(int averageFps);
};

} // namespace Vantor
