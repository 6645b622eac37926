#include "player/progress/QuestLineLevelCalculator.h"

#include "quest_steps/LastingSteps.h"

namespace Vantor {

static bool HasNewLevel(const QuestConfig& quest) {
    return std::ranges::any_of(std::array{&quest.PreSegments, &quest.Segments, &quest.PostSegments}, [](const SegmentConfigs* steps) {
        return std::ranges::any_of(*steps, [](const OneOf<ISegmentConfig>& step) { return step.As<NewLevelConfig>() != nullptr; });
    });
}

void QuestLineLevelCalculator::UpdateLevelState() {
    struct Quest {
        bool IsPassed, HasNewLevel;
    };

    std::vector<Quest> line;
    for (int chapter = 0; chapter < std::ssize(_chapters); ++chapter) {
        int index = 0;
        for (const auto* quests : {&_chapters[chapter]->PreQuests, &_chapters[chapter]->Quests, &_chapters[chapter]->PostQuests})
            for (const QuestConfig& quest : *quests)
                line.push_back({std::pair(chapter, index++) < std::pair(_state.ChapterIndex, _state.QuestIndex), HasNewLevel(quest)});
    }

    int completed = 0, all = 0;
    Level = 0;
    for (const Quest& quest : line) {
        ++all;
        completed += quest.IsPassed;
        if (!quest.HasNewLevel) continue;
        if (!quest.IsPassed) break;
        ++Level;
        completed = all = 0;
    }
    Progress = all > 0 ? static_cast<float>(completed) / static_cast<float>(all) : 0;
}

} // namespace Vantor
