#pragma once

#include "quests/hud/QuestViewModel.h"
#include "quests/steps/Segment.h"
#include "story/QuestConfig.h"

#include <vector>

namespace Vantor {

struct BuiltStep {
    std::string_view Kind;
    Own<ISegment> Segment;
};

using BuiltSteps = std::vector<BuiltStep>;

// A quest that is ready to run: its row's model and its initialised steps.
struct BuiltQuest {
    enum class Origin { Chapter, Loop }; // decides the order in which the three lists are initialised

    BuiltQuest(const QuestConfig& config, SegmentContext context, Origin origin); // adds this quest's model to the context

    const QuestConfig& Config;
    Own<QuestViewModel> Model = Make<QuestViewModel>();
    BuiltSteps MainSegments, PreSegments, PostSegments;
};

} // namespace Vantor
