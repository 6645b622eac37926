#pragma once

#include "core/Core.h"
#include "platform/base/Tables.h"

#include <cstdint>
#include <string>

namespace Vantor {

std::string NewGuid(); // a random id of 36 characters

// The counters for analytics, saved as "analytics_save.dat".
struct AnalyticsState {
    std::string Guid = NewGuid(); // of this installation
    float PlayTimeInSeconds = 0;
    int SessionNumber = 0;
    int64_t SessionLastFocusedTimestamp = 0; // unix seconds
    float SessionDuration = 0; // seconds
    OrderedMap<std::string, int> AdCounter;
    OrderedSet<std::string> StartedQuestIds;
    OrderedSet<std::string> CompletedTutorialIds;
    float LastCompletedTutorialPlayTime = 0; // seconds
    int WeaponGeneralUpgradeSum = 0;
    int MaxWeaponUpgrade = 0;
};

} // namespace Vantor
