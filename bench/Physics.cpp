#include "Yard.h"
#include "platform/physics/Kinds.h"
#include "platform/time/Clock.h"

#include <benchmark/benchmark.h>

#include <array>

using namespace Vantor::Platform;

namespace {

BusyYard& Yard() {
    static BusyYard& yard = *[] {
        AddPhysicsKinds();
        Clock::UseFixedDelta(0.02f);
        PhysicsSettings settings;
        settings.Meets.fill(~0u);
        settings.Solid = 1u << Ground | 1u << Walls;
        settings.Footing = settings.Solid | 1u << Things | 1u << Traffic;
        Physics::SetUp(settings);
        return new BusyYard;
    }();
    return yard;
}

void Step(benchmark::State& state) { Compare(state, Yard()); }

BENCHMARK(Step)->Unit(benchmark::kMicrosecond);

// 200 queries, spread over the yard.
template <class F> void Ask(benchmark::State& state, F ask) {
    Yard();
    for (auto _ : state) {
        for (int i = 0; i < 200; ++i) benchmark::DoNotOptimize(ask(PropPlace(i * 10) + Vector3(0, 1.5f, 0.3f), Round(i, 0, 1)));
    }
}

std::array<Hit, 64> hits;
std::array<Ref<Collider>, 64> colliders;

BENCHMARK_CAPTURE(Ask, Ray, [](Vector3 from, Vector3 along) { return Physics::CastRay({from - WorldUp, along}, 30, ~0u); });
BENCHMARK_CAPTURE(Ask, RayAll, [](Vector3 from, Vector3 along) { return Physics::CastRayAll({from - WorldUp, along}, 30, ~0u, hits); });
BENCHMARK_CAPTURE(Ask, SweepSphere, [](Vector3 from, Vector3) { return Physics::Sweep(Shape::Sphere(0.4f), {from}, {0, -1, 0}, 3, ~0u); });
BENCHMARK_CAPTURE(Ask, SweepBox, [](Vector3 from, Vector3 along) {
    return Physics::SweepAll(Shape::Box({1, 0.5f, 2}), {from - WorldUp}, along, 0.7f, 1u << Things, hits);
});
BENCHMARK_CAPTURE(Ask, OverlapSphere, [](Vector3 from, Vector3) { return Physics::Overlap(Shape::Sphere(2), {from}, ~0u, colliders); });
BENCHMARK_CAPTURE(Ask, OverlapBox, [](Vector3 from, Vector3) { return Physics::Overlap(Shape::Box({1, 2, 2}), {from}, ~0u, colliders); });
BENCHMARK_CAPTURE(Ask, GroundBelow, [](Vector3 from, Vector3) { return Physics::GroundBelow(from, 0.25f, 5, ~0u); });

} // namespace
