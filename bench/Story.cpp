// The test player plays the whole story, and every frame of the game is measured, without drawing. The yardstick is a step of the busy
// yard in the physics library alone. It is timed every five seconds of the game, because the machine's load changes during the run.
#include "Timing.h"
#include "Yard.h"
#include "platform/base/Memory.h"
#include "platform/base/Text.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/MeteredRun.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <numeric>
#include <sys/resource.h>

namespace Vantor {

namespace {

constexpr size_t FramesOfAMinute = 3600, FramesOfASample = 300;

// The test player's turns are left out, so this is read dozens of times a frame. Reading the processor's time would make the frame a sixth
// longer.
double Seconds() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

class StoryMeter final : public IFrameMeter {
public:
    void Resume() override {
        if (_seconds == 0) _start = ProcessorSeconds();
        _growth -= MemoryTaken();
        _seconds -= Seconds();
    }

    void Pause() override {
        _seconds += Seconds();
        _growth += MemoryTaken();
    }

    void EndFrame(FrameKind kind) override {
        // Another program may have interrupted the frame. The processor's time leaves that out, though not the test player's turns.
        double seconds = std::min(std::exchange(_seconds, 0), ProcessorSeconds() - _start);
        bool hasGrown = std::exchange(_growth, 0) > 0;
        if (kind == FrameKind::Loading) return;
        if (_frames.size() % FramesOfASample == 0) TakeSample();
        _frames.push_back(seconds * 1e6);
        _spawning += kind == FrameKind::Spawning;
        _reporting += kind == FrameKind::Reporting;
        _steadyAllocating += kind == FrameKind::Steady && hasGrown;
    }

    void Report(benchmark::State& state) const {
        std::vector<double> costs(_frames.size()); // in yardsticks
        for (size_t i = 0; i < costs.size(); ++i) costs[i] = _frames[i] / _samples[i / FramesOfASample].Yardstick;

        std::vector<double> sums(costs.size() + 1);
        std::partial_sum(costs.begin(), costs.end(), sums.begin() + 1);
        auto minuteFrom = [&](size_t first) { return (sums[first + FramesOfAMinute] - sums[first]) / FramesOfAMinute; };
        size_t busiest = 0;
        for (size_t i = 0; i + FramesOfAMinute <= costs.size(); ++i)
            if (minuteFrom(i) > minuteFrom(busiest)) busiest = i;
        std::printf("The busiest minute begins %s\n", Where(busiest).c_str());

        std::vector<size_t> worst(costs.size());
        std::iota(worst.begin(), worst.end(), 0);
        std::ranges::sort(worst, std::greater(), [&](size_t frame) { return costs[frame]; });
        for (size_t frame : std::span(worst).first(10)) std::printf("A frame of %.1f yardsticks %s\n", costs[frame], Where(frame).c_str());

        auto count = static_cast<double>(costs.size());
        state.counters["frames"] = count;
        state.counters["mean_us"] = std::accumulate(_frames.begin(), _frames.end(), 0.0) / count;
        state.counters["mean"] = sums.back() / count;
        state.counters["busiest_minute"] = minuteFrom(busiest); // the goal: below 1.1
        state.counters["999th"] = costs[worst[costs.size() / 1000]]; // the goal: below 3
        state.counters["worst"] = costs[worst.front()]; // the goal: below 10
        state.counters["spawning"] = _spawning;
        state.counters["reporting"] = _reporting; // the only frames besides the spawning ones that may allocate
        state.counters["steady_allocating"] = _steadyAllocating; // the goal: 0
    }

private:
    struct Sample {
        double Yardstick; // microseconds
        std::string Quest, Step;
    };

    void TakeSample() {
        auto step = [&] { _yard.Step(); };
        MicrosecondsPerFrame(3, step); // fills the caches, so that the yardstick is not too long
        _samples.push_back({MicrosecondsPerFrame(12, step), TextOf(*GameFacts::Find("quest")), TextOf(*GameFacts::Find("quest.step"))});
    }

    std::string Where(size_t frame) const {
        const Sample& sample = _samples[frame / FramesOfASample];
        return Format("at {0} s, near quest {1}, step {2}", frame / 60, sample.Quest, sample.Step);
    }

    LibraryYard _yard;
    std::vector<double> _frames; // microseconds
    std::vector<Sample> _samples;
    double _seconds = 0, _start = 0;
    ptrdiff_t _growth = 0;
    int _spawning = 0, _reporting = 0, _steadyAllocating = 0;
};

void WholeStory(benchmark::State& state) {
    StoryMeter meter;
    for (auto _ : state)
        if (!PlayMetered("tests/play/long/story.txt", 1, meter)) return state.SkipWithError("The story was not played to its end");
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    meter.Report(state);
    state.counters["peak_MB"] = static_cast<double>(usage.ru_maxrss) / 1000; // with the yard and the measurements; the goal: below 95
}

} // namespace

BENCHMARK(WholeStory)->Iterations(1)->Unit(benchmark::kSecond);

} // namespace Vantor
