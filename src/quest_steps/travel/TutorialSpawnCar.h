#pragma once

#include "quests/steps/Segment.h"
#include "story/LastingSteps.h"

namespace Vantor {

// Introduces the button that calls the player's own car: nothing else shows until it is pressed.
class TutorialSpawnCar final : public RoutineSegment<TutorialSpawnCarConfig> {
public:
    using RoutineSegment::RoutineSegment;

    void Stop() override {
        StopRoutines();
        _status = QuestStatus::Failed;
    }

private:
    Routine Run() override;
};

} // namespace Vantor
