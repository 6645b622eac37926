#include "platform/time/Routine.h"

#include "platform/scene/Frame.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

namespace Vantor::Platform {

namespace {

struct Person : Owner {};

Routine Deep(Person& who, int depth) {
    if (depth > 0)
        co_await Deep(who, depth - 1);
    else
        co_await NextFrame();
}

int FramesUntilOver(RoutineHandle handle) {
    int frames = 0;
    for (; handle.IsRunning(); ++frames) App::RunFrame();
    return frames;
}

TEST(RoutineTest, WaitsTakeTheirFrames) {
    Person who;
    auto takes = [&](Wait wait) { return FramesUntilOver(who.StartRoutine([&]() -> Routine { co_await wait; })); };
    EXPECT_EQ(takes(Frames(0)), 0);
    EXPECT_EQ(takes(Frames(1)), 1);
    EXPECT_EQ(takes(Frames(7)), 7);
    EXPECT_EQ(takes(Seconds(0)), 1);
    EXPECT_EQ(takes(Seconds(0.2f)), 12);
    EXPECT_EQ(takes(Seconds(0.3f)), 18);
    EXPECT_EQ(takes(Seconds(1)), 60);
    EXPECT_EQ(takes(Seconds(6, TimeKind::Real)), 360);
    EXPECT_EQ(FramesUntilOver(who.StartRoutine(Deep(who, 5))), 1);
    EXPECT_EQ(FramesUntilOver(who.StartRoutine([]() -> Routine { co_await Until([] { return true; }); })), 1);
}

} // namespace

} // namespace Vantor::Platform
