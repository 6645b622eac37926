/*
 * Walks the chapters in order and hands each step to a callback, together with whether its quest
 * lies before the saved position; the header's templates filter this one walk by step type.
 */
#include "quests/line/QuestLineStateService.h"

namespace Vantor {

void QuestLineStateService::EachSegment(const std::function<void(const OneOf<ISegmentConfig>&, bool)>& see) const {
    const LevelQuestLineState state = _provider->GetState();
    int chapterIndex = 0;
    for (const ChapterConfig* chapter : _provider->GetChapters()) {
        int questIndex = 0;
        for (const auto* quests : {&chapter->PreQuests, &chapter->Quests, &chapter->PostQuests}) {
            for (const QuestConfig& quest : *quests) {
                // The index runs on through pre-quests, quests and post-quests. With chapter 1,
                // quest 2 saved, chapter 0 is done, and so are quests 0 and 1 of chapter 1; quest
                // 2 is not, even if begun.
                bool isDone = chapterIndex < state.ChapterIndex || (chapterIndex == state.ChapterIndex && questIndex < state.QuestIndex);
                for (const SegmentConfigs* segments : {&quest.Segments, &quest.PreSegments, &quest.PostSegments})
                    for (const OneOf<ISegmentConfig>& segment : *segments) see(segment, isDone);
                ++questIndex;
            }
        }
        ++chapterIndex;
    }
}

} // namespace Vantor
