/*
 * Checks the order of work within one App::RunFrame and how the clock feeds it. Ticking records
 * its hooks as they are called, and tweens, routines and tasks started on the same component write
 * to the same list, which then shows the order of them all. The clock's fixed delta and scale are
 * changed to see a very long frame and frozen time, and the last test watches memory.
 */
#include "platform/frame/Frame.h"
#include "platform/base/Memory.h"
#include "platform/time/Task.h"
#include "platform/tweens/Tween.h"

#include <gmock/gmock.h>

namespace Vantor::Platform {

namespace {

using testing::ElementsAre;

struct Ticking : Component {
    int Steps = 0;
    // Starts at a value that no frame gives, so a recorded 0 proves that OnFrame ran.
    float LastDelta = -1;
    std::vector<std::string> Order;

    void OnPhysicsStep() override { ++Steps; }

    void OnFrame() override {
        LastDelta = Clock::Delta();
        Order.emplace_back("frame");
    }

    void OnLateFrame() override { Order.emplace_back("late"); }

    float Height() const { return GetObject().Position().y; }

    void SetHeight(float height) { GetObject().SetPosition({0, height, 0}); }
};

struct FrameTest : testing::Test {
    Ticking& Thing = Object::Create("thing").Add<Ticking>();
};

TEST_F(FrameTest, TweensComeBeforeRoutinesAndTasksBeforeTheLateHooks) {
    // Task, routine and tween are set up in the reverse of the expected order, so the result comes
    // from the phases of the frame and not from who started first.
    CompletionSource<int> answer;
    Thing.StartTask([&]() -> Task<> {
        co_await answer.Result();
        Thing.Order.emplace_back("task");
    });
    Thing.StartRoutine([&]() -> Routine {
        co_await NextFrame();
        Thing.Order.emplace_back("routine");
        answer.TrySetResult(1);
    });
    After(Thing, 0, [&] { Thing.Order.emplace_back("tween"); });
    App::RunFrame();
    EXPECT_THAT(Thing.Order, ElementsAre("frame", "tween", "routine", "task", "late"));
}

TEST_F(FrameTest, AfterAHitchNothingLeaps) {
    Clock::UseFixedDelta(3);
    App::RunFrame();
    EXPECT_EQ(Clock::RealTime(), 3);
    EXPECT_EQ(Clock::Delta(), 0.1f);
    EXPECT_EQ(Clock::RealDelta(), 0.1f);
    EXPECT_EQ(Thing.Steps, 5);
}

TEST_F(FrameTest, FramesGoOnWhileTimeIsFrozen) {
    App::RunFrame();
    Clock::SetScale(0);
    EXPECT_GT(Clock::Delta(), 0); // takes effect from the next frame on
    int calls = 0;
    // Adding 1 or 10 tells the two apart: a total of 10 means that the one on real time fired,
    // once, and the other did not.
    After(Thing, 0.1f, [&] { ++calls; });
    After(Thing, 0.1f, [&] { calls += 10; }).On(TimeKind::Real);
    for (int i = 0; i < 60; ++i) App::RunFrame();
    EXPECT_EQ(Thing.LastDelta, 0);
    EXPECT_EQ(Thing.Steps, 0);
    EXPECT_EQ(calls, 10);
}

TEST_F(FrameTest, WhatWaitsOrMovesKeepsNoMemory) {
    for (int i = 0; i < 100; ++i) {
        Thing.StartRoutine([]() -> Routine { co_await Seconds(1000); });
        Thing.StartRoutine([]() -> Routine {
            for (;;) co_await Frames(2);
        });
        To(Thing, &Ticking::Height, &Ticking::SetHeight, 1, 1000);
    }
    // Two entries per frame over 110 frames need 220 places. Reserved up front, they cause no
    // growth that would be counted below.
    Thing.Order.reserve(1000);
    for (int i = 0; i < 10; ++i) App::RunFrame();
    size_t before = MemoryInUse();
    for (int i = 0; i < 100; ++i) App::RunFrame();
    EXPECT_LE(MemoryInUse(), before);
}

} // namespace

} // namespace Vantor::Platform
