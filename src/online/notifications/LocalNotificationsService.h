#pragma once

#include "core/services/Services.h"
#include "online/notifications/LocalNotificationsConfig.h"
#include "platform/outside/Device.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor {

// Has the phone tell the player later what has happened in his city, and reports when one of these messages brought him back.
class LocalNotificationsService final : public Owner, public IService {
public:
    static constexpr int NoNotification = -1;

    explicit LocalNotificationsService(Own<INotificationCenter> center) : _center(std::move(center)) {}

    Task<> InitAsync(CancellationToken token); // whatever earlier runs have planned is off

    // At the device's local time. Returns the number to cancel it by; none of that id: NoNotification.
    int ScheduleNotification(std::string_view id, std::chrono::local_seconds fireDate, std::span<const std::string> arguments = {});
    void ScheduleGroupNotification(std::string_view groupName); // all of them from now on

    void CancelNotification(int localId);
    void CancelGroupNotification(std::string_view groupName);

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
