#include "activities/daily_quests/TrackedIndexSwitcher.h"

namespace Vantor {

TrackedIndexSwitcher::TrackedIndexSwitcher(int storedIndex)
    : CurrentStoredIndex(storedIndex >= 0 && storedIndex < DailySlotCount ? storedIndex : -1) {
    _questStatus.fill(QuestStatus::Completed);
}

// The status is recorded first, so that the search for the next quest can't find the one that has just been completed.
void TrackedIndexSwitcher::SetQuestStatus(int index, QuestStatus questStatus) {
    bool wasRunning = std::exchange(_questStatus[index], questStatus) == QuestStatus::Running;
    bool isTracked = index == CurrentTrackedIndex;
    switch (questStatus) {
    case QuestStatus::Standby:
        if (!isTracked) break;
        CurrentTrackedIndex = CurrentStoredIndex;
        _questRunningDisabled[index] = false;
        if (wasRunning) IsTrackedStoppedRunning = true;
        break;
    case QuestStatus::Running:
        if (!wasRunning) CurrentTrackedIndex = index;
        IsTrackedStoppedRunning = false;
        break;
    case QuestStatus::Completed:
        if (index == CurrentStoredIndex) CurrentStoredIndex = -1;
        if (isTracked && AutoSwitchingEnabled)
            SetTrackedAndStoredIndex(GetFirstAvailableQuestIndex(index + 1));
        else if (isTracked)
            CurrentTrackedIndex = -1;
        break;
    case QuestStatus::Failed: break;
    }
}

bool TrackedIndexSwitcher::IsCurrentTrackedRunning() const {
    int index = CurrentTrackedIndex;
    return index >= 0 && !_questRunningDisabled[index] && _questStatus[index] == QuestStatus::Running;
}

int TrackedIndexSwitcher::GetFirstAvailableQuestIndex(int currentIndex) const {
    for (int step = 0; step < DailySlotCount; ++step)
        if (int index = (std::max(currentIndex, 0) + step) % DailySlotCount; _questStatus[index] < QuestStatus::Completed) return index;
    return -1;
}

void TrackedIndexSwitcher::EnableAutoSwitcher() {
    AutoSwitchingEnabled = true;
    SetTrackedAndStoredIndex(GetFirstAvailableQuestIndex(CurrentStoredIndex));
}

void TrackedIndexSwitcher::TemporaryDisableQuestActivity() {
    for (int index = 0; index < DailySlotCount; ++index)
        if (_questStatus[index] == QuestStatus::Running) _questRunningDisabled[index] = true;
}

void TrackedIndexSwitcher::Update() {
    if (AutoSwitchingEnabled && CurrentTrackedIndex < 0) SetTrackedAndStoredIndex(GetFirstAvailableQuestIndex(0));
}

} // namespace Vantor
