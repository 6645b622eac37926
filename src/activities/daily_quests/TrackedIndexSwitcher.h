#pragma once

#include "activities/daily_quests/DailyQuestsConfig.h"
#include "core/persistence/QuestStates.h"
#include "quests/steps/Segment.h"

namespace Vantor {

// The one place that knows which day work the HUD follows, if any. It decides by the quests' statuses and the player's choices. Each level
// begins with the quest line.
class TrackedIndexSwitcher {
public:
    // What can be tracked besides a slot
    static constexpr int QuestLine = -1;
    static constexpr int NoQuestLeft = -2; // day work, of which only rewards are left

    explicit TrackedIndexSwitcher(DailyQuestsState& state);

    int CurrentTrackedIndex() const;

    bool AutoSwitchingEnabled() const { return _followed == Follow::EveryQuest; }

    void SetQuestStatus(int index, QuestStatus questStatus); // every frame while a slot's quest is played, and once when it is completed
    void TrackQuestManually(int index);
    void EnableAutoSwitcher(); // tracks the chosen quest, and then one after the other
    void DisableAutoSwitcher(); // tracks the quest line
    void TemporaryDisableQuestActivity(); // the quests that are running now no longer take over the tracking

private:
    enum class Follow { QuestLine, ChosenQuest, EveryQuest }; // the last one: one after the other

    void OnCompleted(int index, bool isTracked);
    void OnStoodBy(int index);

    bool IsAvailable(int index) const { return index >= 0 && _questStatus[index] < QuestStatus::Completed; }

    int GetFirstAvailableQuestIndex(int currentIndex) const; // that slot, or the next one with a quest

    int& _storedIndex; // the slot that the player chose, or -1; saved
    Follow _followed = Follow::QuestLine;
    int _runningIndex = -1; // the quest that began to run last: until it stops, it is tracked in place of the followed one
    std::array<QuestStatus, DailySlotCount> _questStatus;
    std::array<bool, DailySlotCount> _questRunningDisabled{};
};

} // namespace Vantor
