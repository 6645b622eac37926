/*
 * Turns a quest's configuration into steps that can run. All three lists are built before the
 * first step is initialised, and the origin then picks the order of the lists.
 */
#include "quests/line/BuiltQuest.h"

#include "platform/base/Text.h"
#include "quests/steps/SegmentFactory.h"

#include <array>

namespace Vantor {

static BuiltSteps BuildSteps(const SegmentConfigs& configs, const SegmentContext& context) {
    BuiltSteps steps;
    for (const auto& config : configs) {
        std::string_view kind = config ? std::string_view(config.Kind().KindName()) : "(empty)";
        // A step that the factory can't create is dropped, so a list may be shorter than its
        // configuration or even empty.
        if (Own<ISegment> segment = SegmentFactory::Create(config, context))
            steps.push_back({kind, std::move(segment)});
        else
            LogError(Format("The quest step {0} can't be played and is left out", kind)); // the content check reports it first
    }
    return steps;
}

BuiltQuest::BuiltQuest(const QuestConfig& config, SegmentContext context, Origin origin) : Config(config) {
    // The context was passed by value, so each quest puts its own model in its own copy. The steps
    // need it at creation, hence before the lists.
    context.Model = Model.get();
    MainSegments = BuildSteps(config.Segments, context);
    PreSegments = BuildSteps(config.PreSegments, context);
    PostSegments = BuildSteps(config.PostSegments, context);
    auto lists = origin == Origin::Chapter ? std::array{&MainSegments, &PreSegments, &PostSegments}
                                           : std::array{&PreSegments, &PostSegments, &MainSegments};
    for (const BuiltSteps* steps : lists)
        for (const BuiltStep& step : *steps) step.Segment->Init();
}

} // namespace Vantor
