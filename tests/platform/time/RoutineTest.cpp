/*
 * Checks how routines start, wait, wake, fail and are stopped. The routines write to the global
 * story as they go, and so do Local when it is destroyed and the Undo from Tell when it acts, so
 * one list shows the order of code, undoing and freeing. StartRoutine runs a routine up to its
 * first wait at once; after that the tests drive it with App::RunFrame, or by hand with Step and
 * Finish. The expected counts depend on frames of a sixtieth of a second.
 */
#include "platform/time/Routine.h"

#include "platform/frame/Frame.h"
#include "platform/time/TimeWork.h"
#include "platform/tweens/Tween.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <functional>
#include <string>
#include <vector>

namespace Vantor::Platform {

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Person : Owner {};

struct Walker : Component {};

std::vector<std::string> story; // of the test that runs

struct Local { // records its destruction
    std::string Name;

    // The locals of a coroutine that is cut short are destroyed together with its frame, so this
    // entry shows when a stopped routine is released.
    ~Local() { story.push_back(Name + " freed"); }
};

// The text is captured by copy, since the undo may act long after Tell has returned.
Undo Tell(std::string text) {
    return Undo([text] { story.push_back(text); });
}

void RunFrames(int count) {
    for (int i = 0; i < count; ++i) App::RunFrame();
}

// Gives 0 for a routine that is over as soon as it is started. There is no limit, so the routine
// has to end by itself.
int FramesUntilOver(RoutineHandle handle) {
    int frames = 0;
    for (; handle.IsRunning(); ++frames) App::RunFrame();
    return frames;
}

class RoutineTest : public testing::Test {
protected:
    // The list is global and would otherwise carry entries from one test into the next.
    RoutineTest() { story.clear(); }
};

// A routine stopped from inside runs on to its next co_await, and no further

struct {
    Own<Person> Maker;
    Walker* Host;
    RoutineHandle Running;
    std::function<void()> Stop;
} stage;

Routine Inner(Person&) {
    Local local{"inner"};
    Undo undo = Tell("inner undone");
    co_await NextFrame();
    // The undos act inside this call, the inner one first. The code after it still runs, with its
    // locals intact, up to the next co_await.
    stage.Stop();
    story.push_back("goes on");
    co_await Here();
    story.push_back("never");
}

Routine Outer(Person& maker) {
    Local local{"outer"};
    Undo undo = Tell("outer undone");
    co_await Inner(maker);
    story.push_back("never");
}

TEST_F(RoutineTest, StoppedFromInsideItEndsAtItsNextWait) {
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"by its handle", [] { stage.Running.Stop(); }},
        {"with all of its host", [] { stage.Host->StopRoutines(); }},
        {"host off", [] { stage.Host->SetActive(false); }},
        {"host off and on",
            [] {
                // Switching the host on again at once does not bring the stopped routine back.
                stage.Host->SetActive(false);
                stage.Host->SetActive(true);
            }},
        {"host destroyed", [] { stage.Host->GetObject().Destroy(); }},
        {"host removed", [] { stage.Host->RemoveNow(); }},
        {"maker gone", [] { stage.Maker.reset(); }},
    };
    for (const auto& [name, stop] : cases) {
        SCOPED_TRACE(name);
        story.clear();
        stage = {Make<Person>(), &Object::Create("Host").Add<Walker>(), {}, stop};
        // The routine depends on two objects, the host that starts it and the maker it was given
        // as an argument; the end of either stops it.
        stage.Running = stage.Host->StartRoutine(Outer(*stage.Maker));
        App::RunFrame();
        // First the undos, at the moment of the stop, then the rest of the running step, then the
        // locals from the inside out.
        EXPECT_THAT(story, ElementsAre("inner undone", "outer undone", "goes on", "inner freed", "outer freed"));
        EXPECT_FALSE(stage.Running.IsRunning());
        RunFrames(3);
        EXPECT_EQ(story.size(), 5);
    }
    // Ends the last Maker and drops the handle and the host pointer, so the global keeps nothing
    // of this test.
    stage = {};
}

TEST_F(RoutineTest, AnOuterOneGoesOnWhenTheInnerOneEndsEarly) {
    Person who;
    RoutineHandle stopped;
    who.StartRoutine([&]() -> Routine {
        Routine first = Routine([&]() -> Routine { co_await Seconds(100); });
        stopped = first.Handle();
        // Stopping the inner routine wakes this one in the next frame and not inside Stop, which
        // is why the story is still empty right after it. A plain Routine owes no result, so the
        // outer one simply goes on.
        co_await first;
        story.push_back("first over");
        try {
            // This one finishes without waiting, so its 5 arrives in the same frame as the entry
            // before it.
            int result = co_await RoutineOf<int>([]() -> RoutineOf<int> { co_return 5; });
            story.push_back(std::to_string(result));
            RoutineOf<int> second = RoutineOf<int>([]() -> RoutineOf<int> {
                co_await Seconds(100);
                co_return 1;
            });
            stopped = second.Handle();
            // A stopped RoutineOf has no value to hand back, so the wait throws Cancelled.
            co_await second;
        } catch (const Cancelled&) {
            story.push_back("no result");
        }
    });
    stopped.Stop();
    EXPECT_THAT(story, IsEmpty());
    App::RunFrame();
    EXPECT_THAT(story, ElementsAre("first over", "5"));
    stopped.Stop();
    App::RunFrame();
    EXPECT_THAT(story, ElementsAre("first over", "5", "no result"));
}

// Frames counted

Routine Chain(Person& who, int depth) {
    // The one wait at the bottom is all that costs a frame; returning through the levels above it
    // adds none.
    if (depth > 0)
        co_await Chain(who, depth - 1);
    else
        co_await NextFrame();
}

TEST_F(RoutineTest, WaitsTakeTheirFrames) {
    Person who;
    // The routine holds wait by reference, which works because FramesUntilOver runs it to its end
    // before this lambda returns.
    auto takes = [&](Wait wait) { return FramesUntilOver(who.StartRoutine([&]() -> Routine { co_await wait; })); };
    EXPECT_EQ(takes(Frames(-1)), 0);
    EXPECT_EQ(takes(Frames(7)), 7);
    EXPECT_EQ(takes(Seconds(0)), 1);
    // The seconds times 60, exactly: 0.35 gives 21. Rounding errors in the summed frame times must
    // not add or drop a frame, not even over 360 of them.
    for (auto [seconds, frames] : {std::pair{0.2f, 12}, {0.3f, 18}, {0.35f, 21}, {1.0f, 60}, {6.0f, 360}}) {
        EXPECT_EQ(takes(Seconds(seconds)), frames);
        EXPECT_EQ(takes(Seconds(seconds, TimeKind::Real)), frames);
    }
    EXPECT_EQ(FramesUntilOver(who.StartRoutine(Chain(who, 5))), 1);
    // The condition is true from the start, and the wait still takes a frame.
    EXPECT_EQ(FramesUntilOver(who.StartRoutine([]() -> Routine { co_await Until([] { return true; }); })), 1);
    // The loop awaits nothing, but a co_await in the body is what makes the lambda a coroutine.
    EXPECT_EQ(FramesUntilOver(who.StartRoutine([]() -> Routine {
        while (false) co_await NextFrame();
    })),
        0);

    Clock::SetScale(0);
    RoutineHandle scaled = who.StartRoutine([]() -> Routine { co_await Seconds(0.1f); });
    EXPECT_EQ(takes(Seconds(0.1f, TimeKind::Real)), 6);
    // 60 frames are ten times what the scaled wait would need, yet at scale 0 it does not end.
    RunFrames(60);
    EXPECT_TRUE(scaled.IsRunning());
}

TEST_F(RoutineTest, WakesInTheOrderOfTheStartsWhateverWasAwaited) {
    Person who;
    Object& moved = Object::Create("Moved");
    // The second tween moves another object but is bound to the moved one, so destroying that ends
    // it too.
    Tween killed = MoveTo(moved, {1, 0, 0}, 100), orphan = MoveTo(Object::Create("Other"), {1, 0, 0}, 100).BoundTo(moved);
    RoutineHandle stopped = who.StartRoutine([]() -> Routine { co_await Seconds(100); });
    bool isTrue = false;
    auto start = [&](const char* name, auto wait) {
        who.StartRoutine([name, wait]() -> Routine {
            co_await wait;
            story.push_back(name);
        });
    };
    start("tween killed", killed);
    start("time", Seconds(0.1f));
    start("object gone", orphan);
    start("routine stopped", stopped);
    who.StartRoutine([&]() -> Routine {
        co_await Until([&] { return isTrue; });
        story.push_back("condition");
    });
    start("frames", Frames(6));
    RunFrames(5);
    EXPECT_THAT(story, IsEmpty());
    // The waits for 0.1 seconds and for 6 frames are both due in the sixth frame. The others are
    // released here, in an order unlike that of their starts, to show that the starts decide.
    stopped.Stop();
    isTrue = true;
    moved.Destroy();
    killed.Kill();
    App::RunFrame();
    EXPECT_THAT(story, ElementsAre("tween killed", "time", "object gone", "routine stopped", "condition", "frames"));
}

TEST_F(RoutineTest, StepsOnceAFrameBesidesPhysicsAndTheFramesEnd) {
    Person who;
    who.StartRoutine([]() -> Routine {
        story.push_back("start " + std::to_string(Clock::Frame()));
        co_await EndOfFrame();
        story.push_back("end " + std::to_string(Clock::Frame()));
        co_await PhysicsStep();
        story.push_back("step " + std::to_string(Clock::Frame()));
        co_await PhysicsStep();
        co_await NextFrame();
        story.push_back("next " + std::to_string(Clock::Frame()));
    });
    RunFrames(5);
    // The second physics step comes in frame 3. NextFrame awaited from there means frame 4,
    // although the routines' turn in frame 3 is still to come.
    EXPECT_THAT(story, ElementsAre("start 0", "end 1", "step 2", "next 4"));
}

// Errors

TEST_F(RoutineTest, AnErrorEndsThoseWhoWaitForItAndIsLoggedOnce) {
    Person who;
    int logged = 0;
    LogWritten().Subscribe(who, [&](const LogLine&) { ++logged; });
    RoutineHandle failing = who.StartRoutine([]() -> Routine {
        co_await NextFrame();
        throw InvalidData("broken");
    });
    RoutineHandle waiting = who.StartRoutine([&]() -> Routine {
        co_await failing;
        story.push_back("never");
    });
    RoutineHandle catching = who.StartRoutine([&]() -> Routine {
        try {
            co_await failing;
        } catch (const InvalidData& error) {
            story.push_back(error.what());
        }
    });
    RoutineHandle condition = who.StartRoutine([]() -> Routine { co_await Until([]() -> bool { throw InvalidData("unanswerable"); }); });
    who.StartRoutine([]() -> Routine {
        co_await NextFrame();
        story.push_back("others go on");
    });
    App::RunFrame();
    EXPECT_THAT(story, ElementsAre("broken", "others go on"));
    EXPECT_TRUE(failing.HasFailed() && waiting.HasFailed() && condition.HasFailed());
    EXPECT_FALSE(catching.HasFailed());
    // One line for the broken routine, although the one waiting for it fails as well, and one for
    // the condition that throws. The error that is caught adds none.
    EXPECT_EQ(logged, 2);
}

TEST_F(RoutineTest, ClosuresAreHandedOverUncalled) {
    Person who;
    // A coroutine lambda reads its captures from the closure object, so that object has to live as
    // long as the routine. The text is too long for a string's inner buffer, so it lies on the
    // heap.
    auto closure = [text = std::string(100, 'x')]() -> Routine {
        co_await NextFrame();
        story.push_back(text.substr(0, 1));
    };
    // A direct call would leave the routine without a hold on its closure, and so it throws;
    // StartRoutine below is given the closure itself.
    EXPECT_THROW((void)closure(), InvalidOperation);
    who.StartRoutine(closure);
    App::RunFrame();
    EXPECT_THAT(story, ElementsAre("x"));
}

TEST_F(RoutineTest, AHostThatIsOffStartsNothing) {
    Walker& host = Object::Create("Host").Add<Walker>();
    host.SetActive(false);
    EXPECT_FALSE(
        host.StartRoutine([]() -> Routine {
                story.push_back("never");
                co_return;
            })
            .IsRunning());
    host.SetActive(true);
    host.SetEnabled(false); // a disabled component still hosts routines
    EXPECT_TRUE(host.StartRoutine([]() -> Routine { co_await NextFrame(); }).IsRunning());
    EXPECT_THAT(story, IsEmpty());
}

// By hand

TEST_F(RoutineTest, SteppedByHandEveryWaitIsOneStep) {
    Routine flow = Routine([]() -> Routine {
        co_await Seconds(100);
        co_await Routine([]() -> Routine { co_await Until([] { return false; }); });
        throw InvalidData("at last");
    });
    // The first step runs to the wait of 100 seconds. The second passes it and enters the inner
    // routine, up to its condition. The third passes that too, though it is still false, and
    // reaches the throw. After that nothing is left, so Step returns false.
    EXPECT_TRUE(flow.Step());
    EXPECT_TRUE(flow.Step());
    EXPECT_THROW(flow.Step(), InvalidData);
    EXPECT_FALSE(flow.Step());

    Person who;
    RoutineHandle quick = who.StartRoutine([]() -> Routine {
        for (int i = 0; i < 10; ++i) co_await NextFrame();
        story.push_back("done");
    });
    // Finish gets through all ten waits without a frame being run. For the wait of a second below
    // it throws instead and leaves that routine running.
    quick.Finish();
    EXPECT_THAT(story, ElementsAre("done"));
    RoutineHandle slow = who.StartRoutine([]() -> Routine { co_await Seconds(1); });
    EXPECT_THROW(slow.Finish(), InvalidOperation);
    EXPECT_TRUE(slow.IsRunning());
}

// Undo

struct Holder : Owner {
    // Members are destroyed in the reverse order of their declaration, so Second acts before
    // First.
    Undo First, Second;
};

TEST_F(RoutineTest, AnUndoActsWhenItsHolderEndsButNotWithItsLevel) {
    {
        Undo scope = Tell("scope");
        // The undo passes to the new object, so a single entry appears although both leave the
        // scope.
        Undo moved = std::move(scope);
    }
    EXPECT_THAT(story, ElementsAre("scope"));
    story.clear();

    Own<Holder> holder = Make<Holder>();
    holder->First = Tell("first");
    holder->Second = Tell("second");
    holder.reset();
    EXPECT_THAT(story, ElementsAre("second", "first"));
    story.clear();

    holder = Make<Holder>();
    holder->First = Tell("never");
    // While this is set, the end of the holder does not make the undo act, and the frame run
    // afterwards shows that it was not merely put off. The setting outlasts the holder, so it is
    // cleared again for later tests.
    TimeWork::SetUnloading(true);
    holder.reset();
    TimeWork::SetUnloading(false);
    App::RunFrame();
    EXPECT_THAT(story, IsEmpty());
}

TEST_F(RoutineTest, OneThatIsStoppedRightAfterItsInnerRoutineIsFreedOnce) {
    Person owner;
    RoutineHandle inner;
    RoutineHandle outer = owner.StartRoutine([&]() -> Routine {
        Local local{"outer"};
        Routine awaited = []() -> Routine { co_await Seconds(9); };
        inner = awaited.Handle();
        co_await std::move(awaited);
        story.push_back("went on");
    });
    App::RunFrame();
    After(owner, 0, [&] { // tweens come before routines, so the outer one is still queued when the routines' turn comes
        // The first call queues the outer routine to go on, and the second ends it before that
        // turn comes. Freeing it twice would show as a second entry.
        inner.Stop();
        outer.Stop();
    });
    RunFrames(3);
    EXPECT_THAT(story, ElementsAre("outer freed"));
}

} // namespace

} // namespace Vantor::Platform
