#pragma once

#include "quests/hud/QuestViewModel.h"
#include "quests/line/QuestConfig.h"
#include "quests/steps/Segment.h"

#include <vector>

namespace Vantor {

struct BuiltStep {
    std::string_view Kind;
    Own<ISegment> Segment;
};

using BuiltSteps = std::vector<BuiltStep>;

// A quest that is ready to run: its row's model and its initialised steps. A record without a living step is logged and left out.
struct BuiltQuest {
    BuiltQuest(const QuestConfig& config, SegmentContext context); // the steps get the context with this quest's model

    const QuestConfig& Config;
    Own<QuestViewModel> Model = Make<QuestViewModel>();
    BuiltSteps MainSegments, PreSegments, PostSegments;
};

} // namespace Vantor
