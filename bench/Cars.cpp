#include "City.h"
#include "Yard.h"
#include "support/Allocations.h"
#include "transport/service/TransportService.h"
#include "vehicles/drive/CarController.h"

#include <benchmark/benchmark.h>

namespace Vantor {

namespace {

struct CirclingDriver final : Owner, ICarPhysicalController {
    void OnStart(Car&) override {}

    void OnUpdate(float) override {}

    CarControlsData GetControls() override { return {.RotateDir = 0.6f, .GasPower = 1}; }

    void OnStop() override {}
};

double MicrosecondsOf(const std::function<void()>& frame) {
    constexpr int frames = 300;
    timespec start{}, end{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &start);
    for (int i = 0; i < frames; ++i) frame();
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &end);
    return (static_cast<double>(end.tv_sec - start.tv_sec) * 1e6 + static_cast<double>(end.tv_nsec - start.tv_nsec) / 1e3) / frames;
}

// What cars that drive in circles, on a field above the city, add to a frame; and that as a share of the physics library's frame in a full
// city.
void DrivingCars(benchmark::State& state) {
    City city;
    LibraryYard library;
    Content::Read("templates/car_field.txt", "{name: car_field, layer: Ground, Collider: {Box: [2000, 2, 2000], Center: [0, 49, 0]}}");
    Clone(Content::Get<Object>("car_field"));
    MicrosecondsOf(App::RunFrame);
    double without = MicrosecondsOf(App::RunFrame);

    CirclingDriver driver;
    auto& cars = Services::Get<TransportService>();
    for (int i = 0; i < state.range(0); ++i) {
        Vector3 place(static_cast<float>(i % 10 * 90 - 450), 50, static_cast<float>(i / 10 * 90 - 450));
        cars.SetControls(cars.InstantiateTransport({&Content::Get<Car>("car_small"), place}), driver, true);
    }
    MicrosecondsOf(App::RunFrame);
    size_t before = allocations;
    for (auto _ : state) App::RunFrame();
    state.counters["allocations"] = benchmark::Counter(static_cast<double>(allocations - before), benchmark::Counter::kAvgIterations);
    double added = MicrosecondsOf(App::RunFrame) - without;
    state.counters["added_us"] = added;
    state.counters["of_yardstick"] = added / MicrosecondsOf([&] { library.Step(); });
}

} // namespace

BENCHMARK(DrivingCars)->Arg(20)->Arg(80)->Iterations(600)->Unit(benchmark::kMicrosecond);

} // namespace Vantor
