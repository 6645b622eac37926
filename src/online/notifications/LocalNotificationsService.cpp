/*
 * Turns entries of the notification config into requests to the phone's notification center.
 * InitAsync comes first: it makes a channel for each group, clears what earlier runs left and
 * schedules the groups that launch at start. Scheduling by id and by group both end in Schedule,
 * which notes the returned number with its group, so that a whole group can be cancelled later.
 */
#include "online/notifications/LocalNotificationsService.h"

#include "core/logging/Logger.h"
#include "online/analytics/AnalyticsService.h"
#include "platform/base/Random.h"
#include "platform/base/Text.h"

#include <ctime>

namespace Vantor {

static std::chrono::local_seconds Now() { return floor<std::chrono::seconds>(Clock::DeviceLocal()); }

static std::string FireTimeText(std::chrono::local_seconds time) {
    std::time_t seconds = time.time_since_epoch().count(); // local already, so no time zone is applied
    std::tm fields;
    char text[32];
    // If the time can't be split into fields, the length is 0 and the text is empty.
    return {text, gmtime_r(&seconds, &fields) ? std::strftime(text, sizeof text, "%m/%d/%Y %H:%M", &fields) : 0};
}

Task<> LocalNotificationsService::InitAsync(CancellationToken token) {
    token.ThrowIfCancelled();
    const auto& config = Content::Only<LocalNotificationsConfig>();
    _center->Initialize("Main");
    for (const NotificationGroupConfig& group : config.Groups) _center->AddChannel(group.Name);
    co_await _center->AskPermission(); // a refusal changes nothing
    if (std::optional<Notification> opened = _center->OpenedBy())
        Services::Get<AnalyticsService>().SendLaunchedFromNotification(opened->Data);
    // Must come before the groups below are scheduled, or it would cancel them too.
    _center->CancelAll();
    for (const NotificationGroupConfig& group : config.Groups)
        if (group.LaunchAtStart) ScheduleGroup(group);
}

int LocalNotificationsService::ScheduleNotification(
    std::string_view id, std::chrono::local_seconds fireDate, std::span<const std::string> arguments) {
    for (const NotificationGroupConfig& group : Content::Only<LocalNotificationsConfig>().Groups)
        if (const NotificationConfig* notification = FindBy(group.Notifications, id, &NotificationConfig::Id))
            return Schedule(group, *notification, fireDate, arguments);
    return NoNotification;
}

void LocalNotificationsService::ScheduleGroupNotification(std::string_view groupName) {
    const auto& groups = Content::Only<LocalNotificationsConfig>().Groups;
    if (const NotificationGroupConfig* group = FindBy(groups, groupName, &NotificationGroupConfig::Name)) ScheduleGroup(*group);
}

void LocalNotificationsService::ScheduleGroup(const NotificationGroupConfig& group) {
    // The returned numbers are dropped, so these are cancelled through their group.
    for (const NotificationConfig& notification : group.Notifications) Schedule(group, notification, Now(), {});
}

int LocalNotificationsService::Schedule(const NotificationGroupConfig& group, const NotificationConfig& notification,
    std::chrono::local_seconds fireDate, std::span<const std::string> arguments) {
    const auto& contents = notification.Contents;
    // Needs at least one content; Check reports a notification that has none.
    const NotificationContentConfig& content = contents[size_t(GameRandom().Below(int(contents.size())))];
    std::string text = FormatAll(content.Text, std::vector<Argument>(arguments.begin(), arguments.end()));
    // A date of 12:00 with a delay of 1 hour fires at 13:00; a delay that is not enabled adds
    // nothing.
    std::chrono::local_seconds fireTime = fireDate + notification.Delay.GetTimeSpan();
    std::chrono::seconds repeat = notification.Repeat.GetTimeSpan();
    int localId =
        _center->Send({.Title = content.Title, .Text = text, .Data = notification.Id, .Group = group.Name}, group.Name, fireTime, repeat);
    Logger<LocalNotificationsService>().Log(
        "ScheduleNotification\nId: {0}\nCustom Id: {1}\nGroup: {2}\nTitle: {3}\nText: {4}\nFire Time: {5}{6}", localId, notification.Id,
        group.Name, content.Title, text, FireTimeText(fireTime), repeat.count() > 0 ? Format("\nRepeat Time: {0} s", repeat.count()) : "");
    // The entry keeps only a view of the group's name, so the config has to outlive it.
    _scheduled.push_back({localId, group.Name});
    return localId;
}

// A number that is not in the list removes nothing here but still goes to the center.
void LocalNotificationsService::CancelNotification(int localId) {
    std::erase_if(_scheduled, [&](const ScheduledNotification& scheduled) { return scheduled.LocalId == localId; });
    _center->Cancel(localId);
}

void LocalNotificationsService::CancelGroupNotification(std::string_view groupName) {
    // Each call removes the entry just found, which ends the loop. The number is passed by value,
    // as the pointer is no longer valid once the entry is erased.
    while (const ScheduledNotification* scheduled = FindBy(_scheduled, groupName, &ScheduledNotification::Group))
        CancelNotification(scheduled->LocalId);
}

} // namespace Vantor
