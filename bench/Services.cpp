#include "core/services/Services.h"
#include "core/services/Hooks.h"
#include "platform/base/Memory.h"

#include <benchmark/benchmark.h>

// The registry with as many services as a level has, and as many of their hooks.

namespace Vantor {

namespace {

int calls = 0;

template <int N> struct Silent : Owner, IService {};

template <int N> struct Updated : Owner, IService, IUpdate {
    void OnUpdate() override { ++calls; }
};

template <int N> struct UpdatedLate : Owner, IService, IUpdate, ILateUpdate {
    void OnUpdate() override { ++calls; }

    void OnLateUpdate() override { ++calls; }
};

template <int N> struct Stepped : Owner, IService, IFixedUpdate {
    void OnFixedUpdate() override { ++calls; }
};

template <template <int> class Service, int... N> void Register(std::integer_sequence<int, N...>) {
    (Services::Register<Service<N>>(Make<Service<N>>(), ServiceLifetime::Gameplay), ...);
}

void RegisterLevel() {
    Register<Silent>(std::make_integer_sequence<int, 110>());
    Register<Updated>(std::make_integer_sequence<int, 40>());
    Register<UpdatedLate>(std::make_integer_sequence<int, 16>());
    Register<Stepped>(std::make_integer_sequence<int, 4>());
}

void FrameOf170Services(benchmark::State& state) {
    RegisterLevel();
    ptrdiff_t before = MemoryTaken();
    for (auto _ : state) {
        Services::FixedUpdate(ServiceLifetime::Gameplay);
        Services::Update(ServiceLifetime::Gameplay);
        Services::LateUpdate(ServiceLifetime::Gameplay);
    }
    state.counters["growth"] = static_cast<double>(MemoryTaken() - before);
    Services::Clear();
}

void Get10000(benchmark::State& state) {
    RegisterLevel();
    for (auto _ : state) {
        for (int i = 0; i < 2500; ++i) {
            benchmark::DoNotOptimize(&Services::Get<Silent<7>>());
            benchmark::DoNotOptimize(&Services::Get<Silent<70>>());
            benchmark::DoNotOptimize(&Services::Get<Updated<7>>());
            benchmark::DoNotOptimize(&Services::Get<Stepped<1>>());
        }
    }
    Services::Clear();
}

void RegisterAndClear(benchmark::State& state) {
    for (auto _ : state) {
        RegisterLevel();
        Services::Clear();
        Slots::FreeEnded();
    }
}

BENCHMARK(FrameOf170Services);
BENCHMARK(Get10000);
BENCHMARK(RegisterAndClear)->Unit(benchmark::kMicrosecond);

} // namespace

} // namespace Vantor
