#pragma once

#include "core/Core.h"
#include "platform/base/Tables.h"

#include <cstdint>

namespace Vantor {

// A timer that runs on while the game is closed: its start is compared with the wall clock.
struct TimerState {
    bool Started = false;
    int64_t StartedTimeStamp = 0; // unix seconds
    SavedList<int> NotificationsId = nullptr; // ids of the local notifications scheduled for its end
};

} // namespace Vantor
