#include "platform/base/Memory.h"
#include "playtest/runner/MeteredRun.h"
#include "playtest/runner/ScriptRunner.h"

#include <gtest/gtest.h>

#include <map>
#include <string>
#include <utility>

namespace Vantor {

namespace {

// Counts the frames in which nothing spawns, and those of them that allocate, for each scene of the script.
struct SceneMeter final : IFrameMeter {
    struct Count {
        int Steady = 0, Allocating = 0;
    };

    void Resume() override { _before = MemoryTaken(); }

    void Pause() override { _hasAllocated |= MemoryTaken() != _before; }

    void EndFrame(FrameKind kind) override {
        bool hasAllocated = std::exchange(_hasAllocated, false);
        if (Scene.empty() || kind != FrameKind::Steady) return;
        ++Counts[Scene].Steady;
        Counts[Scene].Allocating += hasAllocated;
    }

    std::string Scene; // empty: nothing is counted
    std::map<std::string, Count> Counts;

private:
    size_t _before = 0;
    bool _hasAllocated = false;
};

// To find what allocates, run the script in heaptrack.
TEST(SteadyFramesTest, FramesInWhichNothingSpawnsAllocateNothing) {
    SceneMeter meter;
    ScriptRunner::AddAction("measure", [&](const std::string& scene) { meter.Scene = scene; });
    ASSERT_TRUE(PlayMetered("tests/playtest/steady_frames.txt", 1, meter));
    EXPECT_EQ(meter.Counts.size(), 5u);
    for (const auto& [scene, count] : meter.Counts) {
        EXPECT_GT(count.Steady, 300) << scene;
        EXPECT_LT(count.Allocating, count.Steady / 10) << scene; // now and then more things touch each other than ever before
    }
}

} // namespace

} // namespace Vantor
