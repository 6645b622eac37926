#include "online/notifications/LocalNotificationsConfig.h"

#include "core/Core.h"

#include <set>

namespace Vantor {

std::chrono::seconds NotificationTimeSpan::GetTimeSpan() const {
    using namespace std::chrono;
    return IsEnable ? days(Days) + hours(Hours) + minutes(Minutes) + seconds(Seconds) : seconds(0);
}

void Check(const LocalNotificationsConfig& config, Problems& problems) {
    std::set<std::string_view> ids;
    for (const NotificationGroupConfig& group : config.Groups) {
        for (const NotificationConfig& notification : group.Notifications) {
            if (notification.Contents.empty()) problems.Add("Groups", notification.Id + " says nothing");
            if (!ids.insert(notification.Id).second) problems.Add("Groups", "there are two " + notification.Id);
        }
    }
}

} // namespace Vantor
