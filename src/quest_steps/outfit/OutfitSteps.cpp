#include "quest_steps/Kinds.h"
#include "quests/steps/SegmentFactory.h"

namespace Vantor {

void AddOutfitSteps() { AddSegments<>(); }

} // namespace Vantor
