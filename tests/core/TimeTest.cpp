/*
 * Runs the frame loop by hand and checks what depends on time: delayed calls, game speed and
 * pauses, timers, log lines, time texts, ids and tasks with a limit. A frame advances the clock by
 * a sixtieth of a second, so most expectations can be counted in frames. Routines run on a
 * component of a "level" object, whose destruction ends them. Where the date matters, the device
 * clock is set before the object that reads it is made.
 */
#include "core/logging/Logger.h"
#include "core/services/CoroutineHost.h"
#include "core/services/Delay.h"
#include "core/services/FrameSkipper.h"
#include "core/time/GameTimeService.h"
#include "core/time/LocalTimer.h"
#include "core/time/SystemClock.h"
#include "core/utility/DateTimeIdGenerator.h"
#include "core/utility/PairTimeFormatter.h"
#include "core/utility/TaskUtils.h"
#include "platform/base/Log.h"
#include "platform/frame/Frame.h"
#include "platform/time/Clock.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

using namespace Vantor;
using namespace std::chrono_literals;
using testing::ElementsAre;

namespace {

void RunFrames(int count) {
    for (int i = 0; i < count; ++i) App::RunFrame();
}

struct Host : Component {};

class TimeTest : public testing::Test {
protected:
    // Each test gets a new level, so a test may destroy it.
    Component& _host = Object::Create("level").Add<Host>();
};

TEST_F(TimeTest, DelayedActionsComeOnceAndInTime) {
    Delay delay(_host);
    Object& user = Object::Create("user");
    std::vector<std::string> calls;
    // The name is copied into the returned function, which runs long after this call has ended,
    // while the list is shared by reference.
    auto call = [&](std::string name) { return [&calls, name] { calls.push_back(name); }; };

    // A delay of zero frames runs within the call itself, before any frame.
    delay.AfterFrames(delay, 0, call("now"));
    EXPECT_THAT(calls, ElementsAre("now"));
    bool isReady = false;
    delay.AfterFrame(delay, call("1 frame"));
    delay.AfterFrames(delay, 3, call("3 frames"));
    // A tenth of a second is six frames.
    delay.AfterTime(delay, 0.1f, call("6 frames"));
    delay.WaitUntil(delay, [&] { return isReady; }, call("ready"));
    // This owner is destroyed before the first frame, so none of the three calls tied to it may
    // come, not even when the condition turns true later.
    auto& gone = user.Add<Host>();
    delay.AfterTime(gone, 0.1f, call("without its owner"));
    delay.AfterFrame(gone, call("without its owner"));
    delay.WaitUntil(gone, [&] { return isReady; }, call("without its owner"));
    // The handle is stopped before the frame in which the call was due.
    delay.StopCoroutine(delay.AfterFrame(delay, call("stopped")));
    user.Destroy();

    RunFrames(1);
    EXPECT_THAT(calls, ElementsAre("now", "1 frame"));
    // Five frames have now passed: more than 3, fewer than 6.
    RunFrames(4);
    EXPECT_THAT(calls, ElementsAre("now", "1 frame", "3 frames"));
    // The condition turns true just before the sixth frame, so two calls fall due together and
    // come in the order they were requested.
    isReady = true;
    RunFrames(1);
    EXPECT_THAT(calls, ElementsAre("now", "1 frame", "3 frames", "6 frames", "ready"));

    // Here the owner lives on and only the level goes, which must silence the call as well.
    delay.AfterFrame(delay, call("after the level"));
    _host.GetObject().Destroy();
    RunFrames(2);
    EXPECT_EQ(calls.size(), 5u);
}

// Each skipper says yes in one frame out of three. Six of them make two per frame only if new ones
// start at different phases; with a common phase all six would answer in the same frame.
TEST_F(TimeTest, PeriodicWorkOfManyIsSpreadOverTheFrames) {
    FrameSkipper skippers[6];
    std::vector<int> inFrame(9);
    for (int& count : inFrame)
        for (FrameSkipper& skipper : skippers) count += skipper.IncrementAndCheck(3);
    EXPECT_THAT(inFrame, testing::Each(2));
}

TEST_F(TimeTest, GameTimeIsTheModeTimesTheFreeze) {
    GameTimeService time(_host);
    time.SetTimeScaleMode(TimeScaleMode::Fast);
    time.SetTimeFrozenImmediately(_host, 0.5f);
    RunFrames(1);
    // The fast mode is a factor of 3, and half frozen this gives 3 * 0.5 = 1.5. The length of the
    // frame grows by the same factor.
    EXPECT_FLOAT_EQ(Clock::Scale(), 1.5f);
    EXPECT_FLOAT_EQ(Clock::Delta(), 1.5f / 60);
    // An unknown mode is refused and leaves the current scale as it was.
    EXPECT_THROW(time.SetTimeScaleMode(static_cast<TimeScaleMode>(9)), OutOfRange);
    EXPECT_FLOAT_EQ(time.CalculateTimeScale(), 1.5f);
    time.ResetTimeScale();
    EXPECT_EQ(time.CalculateTimeScale(), 1);
}

TEST_F(TimeTest, AFrozenWorldThawsUnlessAWindowPausesIt) {
    GameTimeService time(_host);
    // The freeze is gradual: after 9 frames it is under way, after 19 it is complete.
    _host.StartRoutine(time.FreezeRoutine(_host, 0));
    RunFrames(9);
    EXPECT_GT(time.FreezeTimeScale(), 0);
    EXPECT_LT(time.FreezeTimeScale(), 1);
    RunFrames(10);
    EXPECT_EQ(time.FreezeTimeScale(), 0);

    _host.StartRoutine(time.UnfreezeRoutine(_host));
    RunFrames(5);
    // Two windows pause the game in the middle of the thaw, and each holds an Undo of its own.
    Undo bag = time.Pause(), talents = time.Pause();
    RunFrames(30);
    // The thaw finishes although the game stands still, so it must not be measured in scaled time.
    EXPECT_EQ(time.FreezeTimeScale(), 1);
    // One window is still open, so the game stays paused until the second Undo as well.
    talents.Now();
    EXPECT_EQ(Clock::Scale(), 0);
    bag.Now();
    EXPECT_EQ(Clock::Scale(), 1);

    // Half a second is 30 frames. The world is still frozen after 29 and runs again after 31,
    // which leaves one frame of room on either side.
    _host.StartRoutine(time.ImmediateTimedFreezeRoutine(_host, 0.5f));
    RunFrames(29);
    EXPECT_EQ(Clock::Scale(), 0);
    RunFrames(2);
    EXPECT_EQ(Clock::Scale(), 1);
}

TEST_F(TimeTest, TheWallClockOfARunIsReadOnce) {
    UtcTime start = TimestampToDateTimeOffset(1'700'000'000);
    Clock::SetDeviceUtc(start);
    SystemClock clock;
    Clock::SetDeviceUtc(start + 24h); // the player changes the device's clock
    // 121 frames are a little over two seconds, so the timestamp moves on by two whole seconds
    // from the first reading. The same elapsed time is within a limit of 3 seconds and past one of
    // 2.
    RunFrames(121);
    EXPECT_EQ(GetNowTimestamp(clock), 1'700'000'002);
    EXPECT_TRUE(IsUnixTimerRunning(clock, 1'700'000'000, 3s));
    EXPECT_FALSE(IsUnixTimerRunning(clock, 1'700'000'000, 2s));
    // A moment before the epoch is rounded down to -1, not cut towards 0.
    EXPECT_EQ(DateTimeOffsetToTimestamp(UtcTime(-1ms)), -1);
}

class LocalTimerTest : public TimeTest {
protected:
    LocalTimerTest() {
        // The timers are built without being handed a host, so one is registered as a service.
        Services::Register<CoroutineHost>(_host.GetObject().Add<CoroutineHost>(), ServiceLifetime::Gameplay);
        Clock::SetDeviceUtc(_now);
    }

    // Handlers are attached before the start because events can come within Start itself. The 120
    // frames after Stop show that a stopped timer stays silent, and that stopping a completed one
    // adds no further event. The handlers refer to the local list, so the timer must raise nothing
    // once this returns.
    std::vector<std::string> Run(LocalTimer& timer, int frames) {
        std::vector<std::string> events;
        timer.Started.Subscribe(timer, [&] { events.push_back("started"); });
        timer.Ticked.Subscribe(timer, [&] { events.push_back("ticked"); });
        timer.Stopped.Subscribe(timer, [&] { events.push_back("stopped"); });
        timer.Completed.Subscribe(timer, [&] { events.push_back("completed"); });
        timer.Start();
        RunFrames(frames);
        timer.Stop();
        RunFrames(120);
        return events;
    }

    const UtcTime _now = std::chrono::sys_days(std::chrono::year(2024) / 5 / 17) + 12h;
};

TEST_F(LocalTimerTest, TicksUntilItsEnd) {
    // The first timer has two seconds left, the second ends at this very moment and the third has
    // a full hour to go.
    LocalTimer timer(_now - 10min, 10min + 2s), over(_now - 1h, 1h), longer(_now, 1h);
    EXPECT_EQ(timer.RemainsTime(), 2s);
    EXPECT_THAT(Run(timer, 180), ElementsAre("started", "ticked", "ticked", "completed", "stopped"));
    // A timer that is already over completes within Start, without a single frame.
    EXPECT_THAT(Run(over, 0), ElementsAre("started", "completed", "stopped"));
    // 90 frames are one and a half seconds, so there is one tick. Stopping early reports no
    // completion.
    EXPECT_THAT(Run(longer, 90), ElementsAre("started", "ticked", "stopped"));
}

TEST_F(LocalTimerTest, TimesAsTexts) {
    std::string now = LocalTimer::GetNowDateString();
    EXPECT_EQ(LocalTimer(now, 5).EndTime(), _now + 5min);
    UtcTime time;
    // 14:00 at an offset of two hours is noon in UTC. The hour is read on the 24-hour clock
    // although PM follows it.
    ASSERT_TRUE(LocalTimer::TryParseDateTimeString("05/17/2024 14:00:00 PM +0200", time));
    EXPECT_EQ(time, _now);
    for (std::string_view wrong : {"", "13/17/2024 14:00:00 PM +0200", "05/17/2024", "soon"}) {
        // The constructor throws for a text it can't read, while IsRunning merely answers no.
        EXPECT_THROW(LocalTimer(wrong, 5), ArgumentError);
        EXPECT_FALSE(LocalTimer::IsRunning(wrong, 10));
    }
    // Both numbers are minutes. A start exactly ten minutes ago still counts as running for a
    // duration of 10; one minute earlier does not.
    EXPECT_TRUE(LocalTimer::IsRunning(LocalTimer::GetNowDateString(-10), 10));
    EXPECT_FALSE(LocalTimer::IsRunning(LocalTimer::GetNowDateString(-11), 10));
    EXPECT_TRUE(LocalTimer::IsRunning(LocalTimer::GetNowDateDouble(), 1));
    // This form counts in days, so subtracting 1 goes back 24 hours, which is one minute more than
    // the duration given.
    EXPECT_FALSE(LocalTimer::IsRunning(LocalTimer::GetNowDateDouble() - 1, 24 * 60 - 1));
}

TEST(LoggerTest, TellsWhoWhenAndInWhichFrame) {
    RunFrames(3);
    // The time of day is matched only by its shape, since it differs from run to run.
    EXPECT_THAT(FormatLogMessage("Car", "stops"), testing::MatchesRegex("\\[Car\\] ..:..:..\\.... \\(frame=3\\): stops"));
    std::string other;
    // Another thread gets a note in place of the frame number. It is joined before the text is
    // read.
    std::thread([&] { other = FormatLogMessage("Car", "stops"); }).join();
    EXPECT_THAT(other, testing::EndsWith(" (non-main thread): stops"));
    const Logger<Clock>& logger = LoggerFactory().Create<Clock>();
    EXPECT_EQ(&logger, &LoggerFactory().Create<Clock>());
    EXPECT_EQ(logger.Tag(), "Clock");
}

TEST(TimeSpanTest, WrittenForTheHud) {
    using enum PairTimeFormatFlags;

    // The pair shows the largest unit and the one directly below it. If the lower one is zero it
    // is dropped unless the flag asks for it, so a day and five minutes become "1d". Seconds have
    // no lower unit and stay alone, and zero gets no plus sign. In the second text, days stand
    // alone and hours bring the full clock.
    struct Case {
        TimeSpan span;
        PairTimeFormatFlags flags;
        std::string pair, ui;
    } cases[] = {
        {24h + 5h + 3min, None, "1d 5h", "1D"},
        {3h, None, "3h", "03:00:00"},
        {3h, AppendZeroSecondaryValue, "3h 0min", "03:00:00"},
        {1h + 2min + 3s, None, "1h 2min", "01:02:03"},
        {24h + 5min, None, "1d", "1D"},
        {45s, AppendZeroSecondaryValue, "45sec", "45s"},
        {0s, ExplicitPlusSign, "0sec", "00s"},
        {90s, ExplicitPlusSign | AppendZeroSecondaryValue, "+1min 30sec", "01:30"},
        {-90s, ExplicitPlusSign, "-1min -30sec", "30s"},
    };

    for (const Case& test : cases) {
        EXPECT_EQ(PairTimeFormatter::Format(test.span, test.flags), test.pair);
        EXPECT_EQ(GetUITextValue(test.span), test.ui);
    }
    EXPECT_EQ(GetTimeString(125s), "02:05");
    // Minutes don't roll over into hours.
    EXPECT_EQ(GetTimeString(75min), "75:00");
}

TEST(DateTimeIdGeneratorTest, NeverTheSameTwice) {
    Clock::SetDeviceUtc(std::chrono::sys_days(std::chrono::year(2024) / 1 / 1));
    uint64_t first = std::stoull(DateTimeIdGenerator::Generate(), nullptr, 16);
    // The device time has not moved, so the next id is the previous one plus 1. Setting the clock
    // back four years must not lead to smaller ids either: the count simply goes on.
    EXPECT_EQ(std::stoull(DateTimeIdGenerator::Generate(), nullptr, 16), first + 1);
    Clock::SetDeviceUtc(std::chrono::sys_days(std::chrono::year(2020) / 1 / 1));
    EXPECT_EQ(std::stoull(DateTimeIdGenerator::Generate(), nullptr, 16), first + 2);
}

// How the awaiting of a task ended: its value, or what was thrown.
template <class T> std::string EndOf(Task<T> task, int frames) {
    // Remains the answer if the task has not ended within the given frames.
    std::string end = "waiting";
    Owner asker;
    asker.StartTask([&]() -> Task<> {
        // Handlers are tried from top to bottom, so the two special endings stand before the
        // general one, which returns the text of the error.
        try {
            end = std::to_string(co_await std::move(task));
        } catch (const TimedOut&) {
            end = "timed out";
        } catch (const Cancelled&) {
            end = "cancelled";
        } catch (const std::exception& error) {
            end = error.what();
        }
    });
    RunFrames(frames);
    return end;
}

// A negative answer stands for a failure, thrown only after the wait.
Task<int> Answer(int answer, float seconds) {
    co_await Seconds(seconds, TimeKind::Real);
    if (answer < 0) throw InvalidData("no answer");
    co_return answer;
}

TEST(TaskUtilsTest, WhoTakesTooLongIsNotWaitedFor) {
    Clock::SetScale(0); // it is real time that counts
    // Eight frames are 0.13 seconds: after the answer at 0.1 and before the limit at 0.2.
    EXPECT_EQ(EndOf(TaskUtils::AwaitWithTimeout(Answer(7, 0.1f), 0.2f), 8), "7");
    EXPECT_EQ(EndOf(TaskUtils::AwaitWithTimeout(Answer(-1, 0.1f), 0.2f), 8), "no answer");
    // The limit of 0.2 seconds is twelve frames, so ten are too few and fourteen are enough.
    EXPECT_EQ(EndOf(TaskUtils::AwaitWithTimeout(Answer(7, 100), 0.2f), 10), "waiting");
    EXPECT_EQ(EndOf(TaskUtils::AwaitWithTimeout(Answer(7, 100), 0.2f), 14), "timed out");

    CancellationSource source;
    // The cancellation comes at 0.1 seconds, ahead of the limit, and so decides how the wait ends.
    // The same source is used again below, where it is already cancelled and two frames suffice.
    source.CancelAfter(0.1f, TimeKind::Real);
    EXPECT_EQ(EndOf(TaskUtils::AwaitWithTimeout(Answer(7, 100), 0.2f, source.Token()), 8), "cancelled");
    EXPECT_EQ(EndOf(TaskUtils::AwaitWithTimeout(Answer(7, 100), 0.2f, source.Token()), 2), "cancelled");
}

TEST(TaskUtilsTest, WhoCanBeToldIsToldInGameTime) {
    auto work = [](CancellationToken token) -> Task<int> {
        co_await TaskAfter(100, TimeKind::Real, token);
        co_return 7;
    };
    // Work that accepts a token is told to stop when the limit of six frames is over, so it ends
    // as cancelled and not as timed out.
    EXPECT_EQ(EndOf(TaskUtils::AwaitWithTimeout(work, 0.1f), 9), "cancelled");
    // The limit counts game time here: with the scale at 0 it is never reached, even after a full
    // second of frames.
    Clock::SetScale(0);
    EXPECT_EQ(EndOf(TaskUtils::AwaitWithTimeout(work, 0.1f), 60), "waiting");
}

} // namespace
