/*
 * Follows coroutine tasks through a Service that logs each step, so the order of the log shows
 * when a wait went on. Note awaits Ask, Ask awaits a CompletionSource, and the answer or the
 * cancellation travels back the same way. The tests start a task, feed or cancel its source, often
 * from outside the task, and then run frames. A task that is already waiting goes on during a
 * later frame or task run, not inside the call that gave the result.
 */
#include "platform/time/Task.h"

#include "platform/frame/Frame.h"
#include "platform/time/TimeWork.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <string>
#include <thread>
#include <vector>

namespace Vantor::Platform {

namespace {

using testing::ElementsAre;

struct Service : Owner {
    std::vector<std::string> Log;

    Task<int> Ask(CompletionSource<int> source, CancellationToken token = {}) {
        Log.push_back("asked");
        int answer = co_await source.Result(token);
        Log.push_back("answered");
        co_return answer;
    }

    Task<> Note(CompletionSource<int> source, CancellationToken token = {}) {
        try {
            int answer = co_await Ask(source, token);
            Log.push_back(std::to_string(answer));
        } catch (const Cancelled&) {
            // Thrown on after the entry, so the task itself ends as cancelled and not as one that
            // finished normally.
            Log.push_back("cancelled");
            throw;
        }
    }
};

TEST(TaskTest, GoesStraightOnWithWhatIsThereAndElseAtItsPlaceInTheFrame) {
    Own<Service> service = Make<Service>();
    CompletionSource<int> ready;
    EXPECT_TRUE(ready.TrySetResult(7));
    // The first result stays: the second attempt is refused and Note still logs 7.
    EXPECT_FALSE(ready.TrySetResult(8));
    service->StartTask(service->Note(ready));
    // No frame has run yet. A source that already has its result does not suspend Ask, so the log
    // is complete when StartTask returns.
    EXPECT_THAT(service->Log, ElementsAre("asked", "answered", "7"));

    service->Log.clear();
    CompletionSource<int> later;
    service->StartTask(service->Note(later));
    service->StartRoutine([&]() -> Routine {
        co_await NextFrame();
        later.TrySetResult(9);
        // Comes before "answered", since setting the result does not resume Ask inside the call.
        // Ask goes on later in the same frame, ahead of "next frame".
        service->Log.push_back("given");
        co_await NextFrame();
        service->Log.push_back("next frame");
    });
    App::RunFrame();
    EXPECT_THAT(service->Log, ElementsAre("asked", "given", "answered", "9"));
    App::RunFrame();
    service->Log.clear();

    // A task ends with its owner: the result given after the reset must not resume Note, so the
    // log stays at "asked".
    CompletionSource<int> tooLate;
    service->StartTask(service->Note(tooLate));
    Service* gone = service.get();
    service.reset();
    tooLate.TrySetResult(1);
    TimeWork::RunTasks();
    EXPECT_THAT(gone->Log, ElementsAre("asked"));
}

TEST(TaskTest, CancelEndsTheWaitAndCallsInside) {
    Service service;
    // The inner source is linked to the outer token, so cancelling the outer one reaches Note,
    // which holds just the inner token.
    CancellationSource outer, inner({outer.Token()});
    CompletionSource<int> never;
    service.StartTask(service.Note(never, inner.Token()));
    outer.Cancel();
    // Cancelling does not run the catch block at once; that happens in the next frame.
    EXPECT_THAT(service.Log, ElementsAre("asked"));
    App::RunFrame();
    EXPECT_THAT(service.Log, ElementsAre("asked", "cancelled"));

    CancellationSource timed;
    timed.CancelAfter(0.5f, TimeKind::Real);
    Task<> wait = TaskAfter(2, TimeKind::Real, timed.Token());
    // At 60 frames a second the cancellation after 0.5 seconds falls on frame 30, long before the
    // wait's own 2 seconds are over.
    for (int i = 0; i < 29; ++i) App::RunFrame();
    EXPECT_FALSE(wait.IsDone());
    App::RunFrame();
    EXPECT_TRUE(wait.IsDone());
}

TEST(TaskTest, RacesAndErrorsReachWhoAwaits) {
    Service service;
    std::string result;
    service.StartTask([&]() -> Task<> {
        Task<> slow = TaskAfter(10, TimeKind::Real), quick = TaskAfter(0.1f, TimeKind::Real);
        // Gives the index of the first one done. The quick task is the second argument, so the
        // result begins with "1".
        size_t first = co_await WhenAny(slow, quick);
        result = std::to_string(first);
        RoutineHandle failing = service.StartRoutine([]() -> Routine {
            co_await NextFrame();
            throw InvalidData("broken");
        });
        try {
            // Awaiting the handle throws here what the routine threw in its own body.
            co_await failing;
        } catch (const InvalidData& error) {
            result += error.what();
        }
    });
    for (int i = 0; i < 10; ++i) App::RunFrame();
    EXPECT_EQ(result, "1broken");
}

TEST(TaskTest, WhatNobodyAwaitsIsLoggedUnlessItWasCancelled) {
    Service service;
    std::vector<std::string> errors;
    // Collects what is logged during the test, so the single entry expected at the end shows that
    // the cancelled task wrote none.
    LogWritten().Subscribe(service, [&](const LogLine& line) { errors.push_back(line.Text); });
    CancellationSource source;
    CompletionSource<int> never;
    service.StartTask(service.Note(never, source.Token()));
    source.Cancel();
    service.StartTask([]() -> Task<> {
        co_await TaskAfter(0, TimeKind::Real);
        throw InvalidData("broken");
    });
    App::RunFrame();
    App::RunFrame();
    EXPECT_THAT(errors, ElementsAre(testing::HasSubstr("broken")));
}

TEST(TaskTest, WorkersAndOtherThreadsAnswerOnTheMainThread) {
    Service service;
    CompletionSource<int> source;
    service.StartTask(service.Note(source));
    // Joined before the check, so the result is certainly set by then; the log still at "asked"
    // shows that the other thread did not run Note itself.
    std::thread([source]() mutable { source.TrySetResult(3); }).join();
    EXPECT_THAT(service.Log, ElementsAre("asked"));
    App::RunFrame();
    EXPECT_THAT(service.Log, ElementsAre("asked", "answered", "3"));

    int sum = 0;
    service.StartTask([&]() -> Task<> {
        // Adds 1 if the work ran off the main thread, and the caught error adds 10, so a sum of 11
        // needs both.
        sum += co_await RunOnWorker<int>([] { return IsMainThread() ? 0 : 1; });
        EXPECT_TRUE(IsMainThread());
        try {
            co_await RunOnWorker<void>([] { throw InvalidData("bad"); });
        } catch (const InvalidData&) {
            sum += 10;
        }
    });
    App::RunFrame();
    App::RunFrame();
    EXPECT_EQ(sum, 11);
}

} // namespace

} // namespace Vantor::Platform
