#include "platform/base/Memory.h"
#include "playtest/runner/MeteredRun.h"
#include "playtest/runner/ScriptRunner.h"

#include <gtest/gtest.h>

#include <cstddef>
#include <map>
#include <string>
#include <utility>

namespace Vantor {

namespace {

// Counts the frames in which nothing spawns, and those of them that leave more memory in use than before, for each scene of the script.
struct SceneMeter final : IFrameMeter {
    struct Count {
        int Steady = 0, Growing = 0;
    };

    void Resume() override { _growth -= static_cast<ptrdiff_t>(MemoryInUse()); }

    void Pause() override { _growth += static_cast<ptrdiff_t>(MemoryInUse()); }

    void EndFrame(FrameKind kind) override {
        bool hasGrown = std::exchange(_growth, 0) > 0;
        if (Scene.empty() || kind != FrameKind::Steady) return;
        ++Counts[Scene].Steady;
        Counts[Scene].Growing += hasGrown;
    }

    std::string Scene; // empty: nothing is counted
    std::map<std::string, Count> Counts;

private:
    ptrdiff_t _growth = 0; // bytes
};

// To find what keeps memory, run the script in heaptrack.
TEST(SteadyFramesTest, FramesInWhichNothingSpawnsKeepNoMemory) {
    SceneMeter meter;
    ScriptRunner::AddAction("measure", [&](const std::string& scene) { meter.Scene = scene; });
    ASSERT_TRUE(PlayMetered("tests/playtest/steady_frames.txt", 1, meter));
    EXPECT_EQ(meter.Counts.size(), 5u);
    for (const auto& [scene, count] : meter.Counts) {
        EXPECT_GT(count.Steady, 300) << scene;
        EXPECT_LT(count.Growing, count.Steady / 2) << scene; // a fight reaches a fifth, a leak in each frame more than half
    }
}

} // namespace

} // namespace Vantor
