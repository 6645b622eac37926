#include "quest_steps/Kinds.h"
#include "quests/steps/SegmentFactory.h"

namespace Vantor {

void AddFarmSteps() { AddSegments<>(); }

} // namespace Vantor
