/*
 * Turns the configured time spans into seconds and reports mistakes in the notification texts and
 * ids.
 */
#include "online/notifications/LocalNotificationsConfig.h"

#include "core/Core.h"
#include "core/utility/FormatText.h"

#include <set>

namespace Vantor {

std::chrono::seconds NotificationTimeSpan::GetTimeSpan() const {
    using namespace std::chrono;
    // A span that is not enabled counts as zero, whatever its fields hold. One day and 2 hours
    // make 93600 s.
    return IsEnable ? days(Days) + hours(Hours) + minutes(Minutes) + seconds(Seconds) : seconds(0);
}

void Check(const LocalNotificationsConfig& config, Problems& problems) {
    // One set for all groups, because ScheduleNotification looks an id up across them and takes
    // the first match.
    std::set<std::string_view> ids;
    for (const NotificationGroupConfig& group : config.Groups) {
        for (const NotificationConfig& notification : group.Notifications) {
            if (notification.Contents.empty()) problems.Add("Groups", notification.Id + " says nothing");
            for (const NotificationContentConfig& content : notification.Contents)
                if (std::string mistake = FindFormatMistake(content.Title + " " + content.Text, 1); !mistake.empty())
                    problems.Add("Groups", mistake);
            if (!ids.insert(notification.Id).second) problems.Add("Groups", "there are two " + notification.Id);
        }
    }
}

} // namespace Vantor
