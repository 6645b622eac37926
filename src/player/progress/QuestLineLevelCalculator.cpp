/*
 * Walks the quest line in order, adding a level for each passed quest that brings one and
 * restarting the progress count there. The first unpassed level quest ends the walk.
 */
#include "player/progress/QuestLineLevelCalculator.h"

#include "story/LastingSteps.h"

namespace Vantor {

static bool HasNewLevel(const QuestConfig& quest) {
    return std::ranges::any_of(quest.StepLists(), [](const SegmentConfigs* steps) {
        return std::ranges::any_of(*steps, [](const OneOf<ISegmentConfig>& step) { return step.As<NewLevelConfig>() != nullptr; });
    });
}

void QuestLineLevelCalculator::UpdateLevelState() {
    int completed = 0, all = 0;
    Level = 0;
    for (const auto& [quest, isPassed] : ListQuests(_chapters, _state)) {
        ++all;
        completed += isPassed;
        if (!HasNewLevel(quest)) continue;
        // This quest is already counted in all. With three quests up to it and one passed,
        // progress is 1/3, or 2/3 while a completion is shown.
        if (!isPassed) break;
        ++Level;
        completed = all = 0;
    }
    if (_state.IsQuestPassed) completed = std::min(completed + 1, all); // the bar fills while the quest's completion is shown
    Progress = all > 0 ? static_cast<float>(completed) / static_cast<float>(all) : 0;
}

} // namespace Vantor
