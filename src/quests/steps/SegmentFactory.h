#pragma once

#include "platform/base/Event.h"
#include "quests/steps/Segment.h"
#include "story/QuestConfig.h"

#include <vector>

namespace Vantor {

using Segments = std::vector<Own<ISegment>>;

// Creates steps from their config records. Every call makes a new step, which has not been initialised and refers to its record.
class SegmentFactory {
public:
    using Maker = Own<ISegment> (*)(const AnyRecord& config, const SegmentContext& context);
    static void Add(const Type& configType, Maker maker);

    static Own<ISegment> Create(const OneOf<ISegmentConfig>& config, const SegmentContext& context); // null for an empty or unknown kind
    static Segments Create(const SegmentConfigs& configs, const SegmentContext& context); // one entry for each record

    static bool CanCreate(const Type& configType);
    static bool IsBattleAreaActivitySegmentConfig(const OneOf<ISegmentConfig>& config); // these raise the bandits' level in the loop
};

void CheckStepsCanBePlayed(std::string_view field, const SegmentConfigs& steps, Problems& problems); // reports kinds without a class

// Raised by the runners for each step that was played to its end. Scripted runs count the kinds by it.
Event<const ISegment&>& SegmentCompleted();

template <class... Steps> void AddSegments() {
    (SegmentFactory::Add(TypeOf<typename Steps::Config>(),
         [](const AnyRecord& config, const SegmentContext& context) -> Own<ISegment> {
             return Make<Steps>(*config.As<typename Steps::Config>(), context);
         }),
        ...);
}

} // namespace Vantor
