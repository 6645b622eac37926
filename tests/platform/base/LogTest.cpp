/*
 * Checks how errors become log lines and who gets to hear them. Guarded runs a piece of work,
 * turns what it throws into a line and returns false; each open Scope adds its name to the text.
 * The fixture subscribes to LogWritten and collects the lines.
 */
#include "platform/base/Log.h"

#include "platform/base/Ref.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <thread>
#include <vector>

using namespace Vantor::Platform;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

namespace {

struct Reader : Owner {};

struct LogTest : testing::Test {
    std::vector<LogLine> lines;
    // Declared after lines, so it is destroyed first and its subscription ends while the list
    // still exists.
    Reader listener;

    LogTest() {
        LogWritten().Subscribe(listener, [this](const LogLine& line) { lines.push_back(line); });
    }
};

TEST_F(LogTest, AnErrorTakesAlongWhatWasBeingDone) {
    bool isDone = Guarded("The frame", [] {
        Scope service("PlayerService.Update");
        Scope step("moving");
        *Ref<Reader>();
    });
    EXPECT_FALSE(isDone);
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_EQ(lines[0].Kind, LogKind::Error);
    EXPECT_THAT(lines[0].Text, StartsWith("The frame: "));
    EXPECT_THAT(lines[0].Text, HasSubstr("Reader: the thing is gone, or was never there, in moving, in PlayerService.Update"));
    EXPECT_THAT(lines[0].Stack, HasSubstr("ThrowGone"));
}

TEST_F(LogTest, AnErrorThatWasDealtWithLeavesNoTrace) {
    // The scope is left by an error that is caught outside Guarded. Its name must not turn up in
    // the next line, which is why the texts are compared as a whole.
    try {
        Scope old("old");
        throw InvalidData("dealt with");
    } catch (const Error&) {}
    Guarded("Then", [] { throw std::runtime_error("new"); });
    Guarded("Last", [] { throw 5; });
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_EQ(lines[0].Text, "Then: new");
    EXPECT_EQ(lines[1].Text, "Last: an unknown error");
}

TEST_F(LogTest, ListenersMayLogAndFail) {
    Reader other;
    LogWritten().Subscribe(other, [] {
        LogError("from a listener");
        throw InvalidOperation("of its own");
    });
    EXPECT_FALSE(Guarded("Working", [] { throw InvalidData("broken"); }));
    LogError("afterwards");
    // The two lines are the broken work and afterwards. Neither what a listener logs during a call
    // nor the error it throws is passed on to the listeners, which would otherwise never end.
    EXPECT_EQ(lines.size(), 2u);
}

TEST_F(LogTest, OtherThreadsOnlyWrite) {
    std::thread([] {
        EXPECT_FALSE(IsMainThread());
        LogError("from elsewhere");
    }).join();
    EXPECT_TRUE(lines.empty());
    Log("from here", &listener);
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_THAT(lines[0].Text, StartsWith("from here ("));
}

} // namespace
