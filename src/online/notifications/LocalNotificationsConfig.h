#pragma once

#include "platform/content/Content.h"

#include <chrono>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor {

struct NotificationTimeSpan {
    bool IsEnable = false;
    int Days = 0, Hours = 0, Minutes = 0, Seconds = 0;

    std::chrono::seconds GetTimeSpan() const;
};

struct NotificationContentConfig {
    std::string Title, Text; // the text may hold {0}
};

struct NotificationConfig {
    std::string Id;
    std::vector<NotificationContentConfig> Contents; // one is drawn each time
    NotificationTimeSpan Delay, Repeat;
};

struct NotificationGroupConfig {
    std::string Name; // also the name of its channel
    bool LaunchAtStart = false;
    std::vector<NotificationConfig> Notifications;
};

// The notifications that the phone may show while the game is closed.
struct LocalNotificationsConfig {
    static constexpr std::string_view CompleteConstruction = "complete_construction";
    static constexpr std::string_view CompleteConstructionRepeat = "complete_construction_repeat";
    static constexpr std::string_view CompleteBatUpgrade = "complete_bat_upgrade";
    static constexpr std::string_view CompleteBatUpgradeRepeat = "complete_bat_upgrade_repeat";
    static constexpr std::string_view CompleteProduce = "complete_produce";
    static constexpr std::string_view CompleteProduceRepeat = "complete_produce_repeat";

    std::vector<NotificationGroupConfig> Groups;
};

void Check(const LocalNotificationsConfig& config, Platform::Problems& problems);

} // namespace Vantor
