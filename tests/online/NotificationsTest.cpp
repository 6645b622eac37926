/*
 * Runs LocalNotificationsService against a device that logs its calls, and compares the log. The
 * test reads two groups from text, starts the service, runs frames until the question for
 * permission is answered, and then schedules and cancels. Device hands out ids from 1 upwards
 * across all groups, so the numbers expected depend on the order of the calls.
 */
#include "Online.h"

#include "online/notifications/LocalNotificationsService.h"
#include "platform/base/Random.h"

using namespace Vantor;
using testing::ElementsAre;

namespace {

// A fake notification center that records its calls.
struct Device : INotificationCenter {
    explicit Device(std::vector<std::string>& log) : Log(log) {}

    void Initialize(std::string channel) override { Log.push_back("channel " + channel); }

    void AddChannel(std::string name) override { Log.push_back("channel " + name); }

    // The refusal takes 0.1 s, so the start has to wait for it and then go on without permission.
    Task<bool> AskPermission() override {
        co_await TaskAfter(0.1f, TimeKind::Real);
        co_return false;
    }

    std::optional<Notification> OpenedBy() const override { return Notification{.Data = "complete_construction"}; }

    void CancelAll() override { Log.push_back("cancel all"); }

    void Cancel(int id) override { Log.push_back("cancel " + std::to_string(id)); }

    int Send(const Notification& notification, std::string channel, std::chrono::local_seconds at, std::chrono::seconds repeat) override {
        // The time is logged as seconds from now, so the expected text does not depend on the
        // date.
        Log.push_back(Format("{0}: {1} / {2} in {3} s, every {4} s", channel, notification.Title, notification.Text,
            (at - floor<std::chrono::seconds>(Clock::DeviceLocal())).count(), repeat.count()));
        return ++LastId;
    }

    std::vector<std::string>& Log;
    int LastId = 0;
};

TEST_F(OnlineTest, NotificationsArePlannedAndCancelled) {
    Problems problems = Content::Read("a.txt", R"(
        LocalNotifications {Groups: [
            {Name: Work, Notifications: [
                {Id: done, Contents: [{Title: A, Text: "{0} is done"}, {Title: B, Text: "{0} is done"}]},
                {Id: later, Contents: [{Title: C, Text: "{0} waits"}], Delay: {IsEnable: true, Hours: 1}, Repeat: {IsEnable: true, Days: 1}},
            ]},
            {Name: Hello, LaunchAtStart: true, Notifications: [{Id: hello, Contents: [{Title: D, Text: "Come back"}], Delay: {Days: 3}}]},
        ]})");
    ASSERT_THAT(problems.Texts(), testing::IsEmpty());
    // Drops the events sent so far, so that only those of the start are compared below.
    TakeSent();
    std::vector<std::string> log;
    LocalNotificationsService notifications(Make<Device>(log));
    notifications.StartTask(notifications.InitAsync({}));
    EXPECT_THAT(log, ElementsAre("channel Main", "channel Work", "channel Hello"));
    Run(0.2f);
    EXPECT_THAT(TakeSent(), ElementsAre("launch_from_notification notification_id=complete_construction"));
    EXPECT_THAT(std::exchange(log, {}), testing::Contains("Hello: D / Come back in 0 s, every 0 s"));

    auto now = floor<std::chrono::seconds>(Clock::DeviceLocal());
    std::string place = "The mill";
    // An unknown name gives -1 and uses up no id. The greeting took 1 at the start, so 2 and 3
    // come next.
    EXPECT_EQ(notifications.ScheduleNotification("lost", now), -1);
    EXPECT_EQ(notifications.ScheduleNotification("later", now, {&place, 1}), 2);
    EXPECT_EQ(notifications.ScheduleNotification("later", now + std::chrono::seconds(5)), 3);
    // The delay of an hour is added to the time given: 3600 s, and 3605 s for now + 5 s. Without a
    // value the placeholder stays in the text.
    EXPECT_THAT(log, ElementsAre("Work: C / The mill waits in 3600 s, every 86400 s", "Work: C / {0} waits in 3605 s, every 86400 s"));
    std::set<char> titles;
    for (int i = 0; i < 30; ++i) {
        notifications.ScheduleNotification("done", now);
        // Character 6 is the title, right after "Work: ".
        titles.insert(log.back()[6]);
    }
    EXPECT_THAT(titles, ElementsAre('A', 'B'));

    log.clear();
    notifications.CancelNotification(3);
    notifications.CancelNotification(-1);
    notifications.CancelGroupNotification("Work");
    // Two single cancels, that of -1 included, then 31 for the group: id 2 and the thirty of
    // "done". Id 3 is already cancelled and does not come again.
    EXPECT_EQ(log.size(), 2 + 31);
    EXPECT_EQ(log[2], "cancel 2");
}

} // namespace
