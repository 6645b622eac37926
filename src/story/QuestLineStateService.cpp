#include "story/QuestLineStateService.h"

namespace Vantor {

void QuestLineStateService::EachSegment(const Function<void(const OneOf<ISegmentConfig>&, bool)>& see) const {
    // Main steps come first here, unlike in QuestConfig::StepLists.
    for (const auto& [quest, isDone] : ListQuests(_provider->GetChapters(), _provider->GetState()))
        for (const SegmentConfigs* segments : {&quest.Segments, &quest.PreSegments, &quest.PostSegments})
            for (const OneOf<ISegmentConfig>& segment : *segments) see(segment, isDone);
}

} // namespace Vantor
