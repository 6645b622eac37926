#include "quest_steps/Kinds.h"
#include "quests/steps/SegmentFactory.h"

namespace Vantor {

void AddTalentSteps() { AddSegments<>(); }

} // namespace Vantor
