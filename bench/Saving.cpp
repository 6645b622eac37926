#include "platform/data/Saving.h"

#include "platform/base/Tables.h"
#include "platform/data/Describe.h"
#include "platform/data/Node.h"

#include <benchmark/benchmark.h>

namespace {

using namespace Vantor::Platform;

struct Weapon {
    SavedText Id;
    int Level = 1, Upgrade = 0, Tier = 0, Rarity = 2;
    SavedList<std::string> Addons;
    float Wear = 0.1f;
    bool Exists = true;
};

struct State {
    int Version = 3;
    SavedList<Weapon> Weapons;
    OrderedMap<std::string, int> Counts;
};

State LongGame() {
    State state;
    for (int i = 0; i < 700; ++i) {
        Weapon& weapon = state.Weapons.Add();
        weapon.Id = SavedText("b2f0c4d1e5a" + std::to_string(i));
        weapon.Level = i % 40;
        weapon.Wear = static_cast<float>(i) / 7;
        weapon.Addons.Add("scope");
        state.Counts["collectable_point_" + std::to_string(i)] = i;
    }
    return state;
}

void WritesSave(benchmark::State& run) {
    State state = LongGame();
    size_t size = 0;
    for (auto _ : run) size = WriteJson(state).size();
    run.SetBytesProcessed(static_cast<int64_t>(size) * run.iterations());
}

void ReadsSave(benchmark::State& run) {
    std::string text = WriteJson(LongGame());
    run.SetLabel(std::to_string(text.size() / 1000) + " KB");
    for (auto _ : run) benchmark::DoNotOptimize(TryReadJson<State>(text));
    run.SetBytesProcessed(static_cast<int64_t>(text.size()) * run.iterations());
}

void ReadsTreeAlone(benchmark::State& run) { // the part of ReadsSave that knows no types
    std::string text = WriteJson(LongGame());
    for (auto _ : run) benchmark::DoNotOptimize(NodeTree(text, NodeTree::Roots::One).Things().data());
    run.SetBytesProcessed(static_cast<int64_t>(text.size()) * run.iterations());
}

void CopiesState(benchmark::State& run) { // what the same records cost without any text
    State state = LongGame();
    for (auto _ : run) benchmark::DoNotOptimize(State(state));
}

BENCHMARK(WritesSave);
BENCHMARK(ReadsSave);
BENCHMARK(ReadsTreeAlone);
BENCHMARK(CopiesState);

} // namespace
