#pragma once

#include "activities/daily_quests/DailyQuestsConfig.h"

namespace Vantor {

struct DailyQuestPopupSlotModel {
    enum class State { Locked, Active, Pending, Cooldown }; // also the names of the slot's clips

    std::string Id; // of the slot's latest quest; kept while the slot is empty
    State CurrentState = State::Locked;
    int CurrentProgress = 0, MaxProgress = 1;
};

// What the daily window shows. UIRefresher writes it every frame.
struct DailyQuestPopupModel {
    enum class State { InProgress, ReadyForLoot, WaitForReset };

    State StashState = State::InProgress;
    std::array<DailyQuestPopupSlotModel, DailySlotCount> SlotModels;
    int StashCurrentProgress = 0, StashTakenCount = 0;
    int SelectedIndex = -1;
    float StashResetTimeProgress = 0; // the share that has passed
    int StashResetTimeLeft = 0; // whole seconds
    bool IsResetedStash = false; // true from a reset until the window is opened
};

} // namespace Vantor
