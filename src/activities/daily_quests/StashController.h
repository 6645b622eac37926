#pragma once

#include "activities/daily_quests/DailyQuestsConfig.h"
#include "core/persistence/QuestStates.h"
#include "online/analytics/RepeatedAdInteractionTracker.h"
#include "platform/base/Event.h"

namespace Vantor {

// The daily stash: it fills with every claimed quest and pays once it is full. A wall-clock timer then runs until the slots give quests
// again.
class StashController final : public Owner {
public:
    StashController(DailyQuestsState& state, const DailyQuestsConfig& config) : _state(state), _config(config) {}

    Event<> StashResetted;

    bool IsStashFull() const { return _state.StashProgress >= _config.GetStashQuests(_state.StashTakenCount); }

    TimeSpan GetTimeLeft() const; // negative once it has passed
    void IncreaseStashProgressIfNeeded();
    void GenerateFreshState();
    bool OnStashClick(); // returns false if there is nothing to claim
    void OnStashSkipClick();
    void Update();

private:
    Routine ShowRewardedAndSkip();
    std::string OfferId() const;

    DailyQuestsState& _state;
    const DailyQuestsConfig& _config;
    RepeatedAdInteractionTracker<std::string> _interactionTracker;
};

} // namespace Vantor
