#include "quest_steps/Kinds.h"
#include "quests/steps/SegmentFactory.h"

namespace Vantor {

void AddSwitchSteps() { AddSegments<>(); }

} // namespace Vantor
