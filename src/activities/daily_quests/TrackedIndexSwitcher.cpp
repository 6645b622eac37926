/*
 * Works out which slot the HUD follows from two indices: the quest that began to run last and the
 * stored one, which lives in the saved state. SetQuestStatus feeds in the statuses and moves both
 * indices as quests start, pause or complete, while the player's choices set _followed and the
 * stored index. CurrentTrackedIndex changes nothing and ranks the running quest first, then the
 * stored one, then the quest line or NoQuestLeft.
 */
#include "activities/daily_quests/TrackedIndexSwitcher.h"

namespace Vantor {

TrackedIndexSwitcher::TrackedIndexSwitcher(DailyQuestsState& state) : _storedIndex(state.TrackedQuestIndex) {
    // Completed makes a slot unavailable, so a slot without any reported status is not picked.
    _questStatus.fill(QuestStatus::Completed);
}

int TrackedIndexSwitcher::CurrentTrackedIndex() const {
    if (_runningIndex >= 0 && !_questRunningDisabled[_runningIndex]) return _runningIndex;
    if (_followed != Follow::QuestLine && _storedIndex >= 0) return _storedIndex;
    return AutoSwitchingEnabled() ? NoQuestLeft : QuestLine;
}

void TrackedIndexSwitcher::SetQuestStatus(int index, QuestStatus questStatus) {
    bool wasRunning = std::exchange(_questStatus[index], questStatus) == QuestStatus::Running;
    if (questStatus == QuestStatus::Running) {
        // Only the change to Running counts. A quest that has been running for a while can't take
        // the tracking back from one that began later.
        if (!wasRunning) _runningIndex = index;
        return;
    }
    // Determined before the handlers below, because they change _storedIndex.
    bool isTracked = index == (_runningIndex >= 0 ? _runningIndex : _storedIndex);
    if (questStatus == QuestStatus::Completed)
        OnCompleted(index, isTracked);
    else if (isTracked)
        OnStoodBy(index);
    // Cleared after OnStoodBy, which compares the index with it.
    if (index == _runningIndex) _runningIndex = -1;
    if (AutoSwitchingEnabled() && _storedIndex < 0) _storedIndex = GetFirstAvailableQuestIndex(0);
}

void TrackedIndexSwitcher::OnCompleted(int index, bool isTracked) {
    if (index == _storedIndex) _storedIndex = -1;
    if (!AutoSwitchingEnabled())
        _followed = Follow::QuestLine;
    else if (isTracked)
        _storedIndex = GetFirstAvailableQuestIndex(index + 1);
}

// The player has stopped working on the tracked quest, and returns to the chosen one.
void TrackedIndexSwitcher::OnStoodBy(int index) {
    // Pausing lifts the block, so the quest can take over the tracking when it runs again.
    bool wasDisabled = std::exchange(_questRunningDisabled[index], false);
    if (index != _runningIndex || wasDisabled || AutoSwitchingEnabled()) return;
    if (IsAvailable(_storedIndex)) _followed = Follow::ChosenQuest;
}

int TrackedIndexSwitcher::GetFirstAvailableQuestIndex(int currentIndex) const {
    // Example with three slots: a start at 2 checks 2, 0 and 1. A start of -1 counts as 0, and one
    // past the last slot wraps to 0.
    for (int step = 0; step < DailySlotCount; ++step)
        if (int index = (std::max(currentIndex, 0) + step) % DailySlotCount; IsAvailable(index)) return index;
    return -1;
}

void TrackedIndexSwitcher::TrackQuestManually(int index) {
    _storedIndex = index;
    // The choice wins over a quest that is running now. That quest takes over again only after it
    // has stopped and started anew.
    _runningIndex = -1;
    if (!AutoSwitchingEnabled()) _followed = Follow::ChosenQuest;
}

void TrackedIndexSwitcher::EnableAutoSwitcher() {
    _followed = Follow::EveryQuest;
    // The stored quest stays if it is still available; otherwise the next available one replaces
    // it.
    _storedIndex = GetFirstAvailableQuestIndex(_storedIndex);
    if (_runningIndex != _storedIndex) _runningIndex = -1;
}

void TrackedIndexSwitcher::DisableAutoSwitcher() { _followed = Follow::QuestLine; }

void TrackedIndexSwitcher::TemporaryDisableQuestActivity() {
    for (int index = 0; index < DailySlotCount; ++index)
        if (_questStatus[index] == QuestStatus::Running) _questRunningDisabled[index] = true;
}

} // namespace Vantor
