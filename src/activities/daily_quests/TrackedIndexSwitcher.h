#pragma once

#include "activities/daily_quests/DailyQuestsConfig.h"
#include "quests/steps/Segment.h"

namespace Vantor {

// Decides which slot the HUD should track, from the quests' statuses and the player's choices. An index of -1 means none.
class TrackedIndexSwitcher {
public:
    explicit TrackedIndexSwitcher(int storedIndex);

    bool AutoSwitchingEnabled = false; // moves on to the next quest when the tracked one is done
    int CurrentTrackedIndex = -1; // what should be shown now: a quest that starts running takes over
    int CurrentStoredIndex; // the slot that the player chose
    bool IsTrackedStoppedRunning = false;

    void SetQuestStatus(int index, QuestStatus questStatus);
    bool IsCurrentTrackedRunning() const;
    int GetFirstAvailableQuestIndex(int currentIndex) const; // that slot, or the next one with a quest
    void EnableAutoSwitcher();
    void TemporaryDisableQuestActivity(); // the quests that are running now no longer take over the tracking
    void Update();

    void DisableAutoSwitcher() { AutoSwitchingEnabled = false; }

    void SetTrackedAndStoredIndex(int index) { CurrentTrackedIndex = CurrentStoredIndex = index; }

private:
    std::array<QuestStatus, DailySlotCount> _questStatus;
    std::array<bool, DailySlotCount> _questRunningDisabled{};
};

} // namespace Vantor
