#include "Yard.h"
#include "platform/physics/Body.h"
#include "platform/physics/Kinds.h"
#include "platform/frame/Frame.h"
#include "platform/time/Clock.h"

#include <benchmark/benchmark.h>

#include <array>

using namespace Vantor::Platform;

namespace {

constexpr int Ground = 7, Walls = 8, Persons = 9, Things = 14, Traffic = 16;

// The yardstick's bodies, moved the same way through the platform's physics.
class BusyYard {
public:
    BusyYard() {
        Add(Middle - WorldUp, Ground, Shape::Box({500, 1, 500}));
        for (int i = 0; i < Houses; ++i) Add(HousePlace(i), Walls, Shape::Box({4, 3, 4}));
        for (int i = 0; i < Props; ++i) Add(PropPlace(i), Things, Shape::Box(Vector3(0.25f))).Add<Body>();
        for (int i = 0; i < People; ++i) _people.push_back(&MakeCapsule(PersonPlace(i)));
        for (int i = 0; i < Cars; ++i) {
            Object& car = Object::Create("car", Pose{CarPlace(i)});
            car.SetLayer(Traffic);
            car.Add<Collider>().SetShape(Shape::Box({0.9f, 0.5f, 2}), {0, 0.75f, 0});
            _cars.push_back(&car.Add<Body>());
            _cars.back()->SetMass(1000);
            _cars.back()->SetCenterOfMass({0, 0.5f, 0});
            _cars.back()->SetSprings(Springs{{Vector3(-0.8f, 0, 1.4f), {0.8f, 0, 1.4f}, {-0.8f, 0, -1.4f}, {0.8f, 0, -1.4f}}});
            _cars.back()->SetInterpolation(Interpolation::Blend);
        }
        for (int i = 0; i < 200; ++i) Step(); // until the props sleep
    }

    void Step() {
        ++_step;
        for (int i = 0; i < People; ++i) Drive(*_people[static_cast<size_t>(i)], Round(i, _step, 6));
        for (int i = 0; i < Cars; ++i) Drive(*_cars[static_cast<size_t>(i)], Round(i, _step, 10));
        App::RunFrame();
    }

private:
    static Object& Add(Vector3 at, int layer, const Shape& shape) {
        Object& object = Object::Create("thing", Pose{at});
        object.SetLayer(layer);
        object.Add<Collider>().SetShape(shape);
        return object;
    }

    static Body& MakeCapsule(Vector3 place) {
        Body& person = Add(place, Persons, Shape::Capsule({0, 0.6f, 0}, {0, 1.5f, 0}, 0.3f)).Add<Body>();
        person.SetMass(70);
        person.SetFeet(Feet());
        person.SetInterpolation(Interpolation::Blend);
        return person;
    }

    static void Drive(Body& body, Vector3 velocity) { body.SetVelocity({velocity.x, body.Velocity().y, velocity.z}); }

    std::vector<Body*> _people, _cars;
    int _step = 0;
};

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

void Step(benchmark::State& state) {
    BusyYard& yard = Yard();
    LibraryYard library;
    Compare(state, [&] { yard.Step(); }, [&] { library.Step(); });
}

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
