/*
 * Times events, handles, map lookups and log scopes. Events, handles and maps are paired with a
 * plain counterpart that does the same work on the same numbers, so the two results of a pair can
 * be compared directly. What they work on is built before the timed loop.
 */
#include "platform/base/Event.h"
#include "platform/base/Log.h"
#include "platform/base/Tables.h"

#include <benchmark/benchmark.h>
#include <functional>
#include <unordered_map>
#include <vector>

using namespace Vantor::Platform;

// Each of ours beside the plainest thing that could do a part of its job.

namespace {

struct Car : Owner {
    int Speed = 1;

    void Hear(int speed) { Speed += speed; }
};

void RaiseEvent(benchmark::State& state) {
    Event<int> event;
    std::vector<Own<Car>> cars;
    for (int i = 0; i < 8; ++i) event.Subscribe(*cars.emplace_back(Make<Car>()), &Car::Hear);
    for (auto _ : state) event.Raise(1);
}

void CallFunctions(benchmark::State& state) {
    std::vector<std::function<void(int)>> calls;
    std::vector<Own<Car>> cars;
    // Each call keeps the plain pointer to its car, which stays good while the vector of owners
    // grows.
    for (int i = 0; i < 8; ++i) calls.emplace_back([car = cars.emplace_back(Make<Car>()).get()](int speed) { car->Hear(speed); });
    for (auto _ : state)
        for (auto& call : calls) call(1);
}

void RaiseUnheard(benchmark::State& state) {
    Event<int> event;
    for (auto _ : state) {
        // Shows the event's address to the outside, so the compiler cannot take it for known to be
        // empty and drop the raise.
        benchmark::DoNotOptimize(&event);
        event.Raise(1);
    }
}

template <class Handle> void ReadCars(benchmark::State& state) {
    std::vector<Own<Car>> cars;
    std::vector<Handle> remembered;
    for (int i = 0; i < 1000; ++i) remembered.emplace_back(cars.emplace_back(Make<Car>()).get());
    for (auto _ : state) {
        int sum = 0;
        for (auto& car : remembered) sum += car->Speed;
        benchmark::DoNotOptimize(sum);
    }
}

template <class Map> void FindKeys(benchmark::State& state) {
    Map map;
    // The keys are 0, 7, 14 up to 1393. The loop asks for 400 multiples of 7, so the first 200 are
    // found and the rest are missed; found ends at 19900.
    for (int i = 0; i < 200; ++i) map[i * 7] = i;
    for (auto _ : state) {
        int found = 0;
        for (int i = 0; i < 400; ++i) {
            // Picks the lookup by what the map offers: Find gives a pointer that is null on a
            // miss, find an iterator.
            if constexpr (requires { map.Find(i); }) {
                if (int* value = map.Find(i * 7)) found += *value;
            } else {
                if (auto place = map.find(i * 7); place != map.end()) found += place->second;
            }
        }
        benchmark::DoNotOptimize(found);
    }
}

void OpenScope(benchmark::State& state) {
    // The scope ends with each round, so its closing is timed too.
    for (auto _ : state) Scope scope("PlayerService.Update");
}

BENCHMARK(RaiseEvent);
BENCHMARK(CallFunctions);
BENCHMARK(RaiseUnheard);
BENCHMARK(ReadCars<Ref<Car>>);
BENCHMARK(ReadCars<Car*>);
BENCHMARK(FindKeys<OrderedMap<int, int>>);
BENCHMARK(FindKeys<std::unordered_map<int, int>>);
BENCHMARK(OpenScope);

} // namespace
