#pragma once

#include "core/services/Services.h"
#include "online/notifications/LocalNotificationsConfig.h"
#include "platform/outside/Device.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor {

// Schedules and cancels the phone's local notifications, and reports to analytics when one of them launched the game.
class LocalNotificationsService final : public Owner, public IService {
public:
    static constexpr int NoNotification = -1;

    explicit LocalNotificationsService(Own<INotificationCenter> center) : _center(std::move(center)) {}

    Task<> InitAsync(CancellationToken token); // cancels all notifications of earlier runs

    // `fireDate` is in the device's local time. Returns the number to cancel it by, or NoNotification for an unknown id.
    int ScheduleNotification(std::string_view id, std::chrono::local_seconds fireDate, std::span<const std::string> arguments = {});
    // Not used in this city.
    void ScheduleGroupNotification(std::string_view groupName); // schedules each of the group's, with delays counted from now

    void CancelNotification(int localId);
    void CancelGroupNotification(std::string_view groupName); // not used in this city

private:
    struct ScheduledNotification {
        int LocalId = 0;
        std::string_view Group;
    };

    int Schedule(const NotificationGroupConfig& group, const NotificationConfig& notification, std::chrono::local_seconds fireDate,
        std::span<const std::string> arguments);
    void ScheduleGroup(const NotificationGroupConfig& group);

    Own<INotificationCenter> _center;
    std::vector<ScheduledNotification> _scheduled; // in this run
};

} // namespace Vantor
