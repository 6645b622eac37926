#include "City.h"
#include "Timing.h"
#include "Yard.h"
#include "platform/base/Memory.h"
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

constexpr int FramesOfATurn = 120;

double Median(std::vector<double> values) {
    std::ranges::sort(values);
    return values[values.size() / 2];
}

// What 20 and 80 cars that drive in circles, on a field above the city, add to a frame. The city's own cost drifts as its streets fill and
// as other programs run, so the three fleets take turns in one city, and each counts with the median of its turns.
void DrivingCars(benchmark::State& state) {
    constexpr int few = 20, many = 80;
    City city;
    LibraryYard library;
    Content::Read("templates/car_field.txt", "{name: car_field, layer: Ground, Collider: {Box: [2000, 2, 2000], Center: [0, 49, 0]}}");
    Clone(Content::Get<Object>("car_field"));
    CirclingDriver driver;
    auto& cars = Services::Get<TransportService>();
    ptrdiff_t growth = 0;
    auto frameWith = [&](int count) {
        std::vector<Car*> fleet;
        for (int i = 0; i < count; ++i) {
            Vector3 place(static_cast<float>(i % 10 * 90 - 450), 50, static_cast<float>(i / 10 * 90 - 450));
            cars.SetControls(*fleet.emplace_back(&cars.InstantiateTransport({&Content::Get<Car>("car_small"), place})), driver, true);
        }
        MicrosecondsPerFrame(FramesOfATurn, App::RunFrame); // until they are under way
        ptrdiff_t before = MemoryTaken();
        double frame = MicrosecondsPerFrame(FramesOfATurn, App::RunFrame);
        if (count == many) growth += MemoryTaken() - before;
        for (Car* car : fleet) cars.DestroyCar(*car);
        App::RunFrame();
        return frame;
    };

    frameWith(many); // fills the pool
    growth = 0;
    std::vector<double> addedByFew, addedByMany, yardstick;
    for (auto _ : state) {
        double withFew = frameWith(few), without = frameWith(0), withMany = frameWith(many);
        addedByFew.push_back(withFew - without);
        addedByMany.push_back(withMany - without);
        yardstick.push_back(MicrosecondsPerFrame(FramesOfATurn, [&] { library.Step(); }));
    }
    state.counters["added_by_20_us"] = Median(addedByFew);
    state.counters["added_by_80_us"] = Median(addedByMany);
    state.counters["20_of_yardstick"] = Median(addedByFew) / Median(yardstick);
    state.counters["80_to_20"] = Median(addedByMany) / Median(addedByFew);
    state.counters["growth"] = benchmark::Counter(static_cast<double>(growth) / FramesOfATurn, benchmark::Counter::kAvgIterations);
}

} // namespace

BENCHMARK(DrivingCars)->Iterations(31)->Unit(benchmark::kMillisecond);

} // namespace Vantor
