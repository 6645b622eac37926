#include "platform/physics/Body.h"
#include "platform/physics/Kinds.h"
#include "platform/scene/Frame.h"
#include "platform/time/Clock.h"

#include <benchmark/benchmark.h>
#include <btBulletDynamicsCommon.h>

#include <array>
#include <chrono>
#include <cmath>
#include <memory>
#include <vector>

// A busy yard: people running about, cars driving round, and far more things that just lie there. Beside it the same bodies, moved the same
// way by the library alone; the ratio of the two does not depend on the machine.
using namespace Vantor::Platform;

namespace {

constexpr int People = 40, Cars = 30, Props = 2000, Houses = 300;
constexpr int Ground = 7, Walls = 8, Persons = 9, Things = 14, Traffic = 16;

Vector3 PlaceOf(int index, int inRow, float apart) {
    return {
        static_cast<float>(index % inRow) * apart - static_cast<float>(inRow) * apart / 2, 0, static_cast<float>(index / inRow) * apart};
}

Vector3 PropPlace(int i) { return PlaceOf(i, 50, 3) + Vector3(0, 0.25f, 0); }

Vector3 HousePlace(int i) { return PlaceOf(i, 30, 12) + Vector3(0, 0, -300); }

Vector3 PersonPlace(int i) { return PlaceOf(i, 10, 8) + Vector3(0, 0, -100); }

Vector3 CarPlace(int i) { return PlaceOf(i, 10, 25) + Vector3(0, 0, 150); }

Vector3 Round(int i, int step, float speed) { // in circles
    float angle = static_cast<float>(i) + static_cast<float>(step) * 0.02f;
    return {speed * std::cos(angle), 0, speed * std::sin(angle)};
}

class Ours {
public:
    Ours() {
        AddPhysicsKinds();
        Clock::UseFixedDelta(0.02f);
        PhysicsSettings settings;
        settings.Meets.fill(~0u);
        settings.Solid = 1u << Ground | 1u << Walls;
        settings.Footing = settings.Solid | 1u << Things | 1u << Traffic;
        Physics::SetUp(settings);

        Add({0, -1, 0}, Ground, Shape::Box({500, 1, 500}));
        for (int i = 0; i < Houses; ++i) Add(HousePlace(i), Walls, Shape::Box({4, 3, 4}));
        for (int i = 0; i < Props; ++i) Add(PropPlace(i), Things, Shape::Box(Vector3(0.25f))).Add<Body>();
        for (int i = 0; i < People; ++i) {
            Object& person = Add(PersonPlace(i), Persons, Shape::Capsule({0, 0.6f, 0}, {0, 1.5f, 0}, 0.3f));
            _people.push_back(&person.Add<Body>());
            _people.back()->SetMass(70);
            _people.back()->SetFeet(Feet());
            _people.back()->SetInterpolation(Interpolation::Blend);
        }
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

    static void Drive(Body& body, Vector3 velocity) { body.SetVelocity({velocity.x, body.Velocity().y, velocity.z}); }

    std::vector<Body*> _people, _cars;
    int _step = 0;
};

// Capsules that stand on the ground, cars on four smooth balls.
class LibraryAlone {
public:
    LibraryAlone() {
        _world.setForceUpdateAllAabbs(false);
        _world.setGravity({0, -9.81f, 0});
        Add({0, -1, 0}, 0, Keep(new btBoxShape({500, 1, 500})));
        btCollisionShape& house = Keep(new btBoxShape({4, 3, 4}));
        btCollisionShape& prop = Keep(new btBoxShape({0.25f, 0.25f, 0.25f}));
        btCollisionShape& capsule = Keep(new btCapsuleShape(0.3f, 1.2f));
        btCollisionShape& ball = Keep(new btSphereShape(0.2f));
        auto& car = static_cast<btCompoundShape&>(Keep(new btCompoundShape));
        car.addChildShape(At({0, 0.25f, 0}), &Keep(new btBoxShape({0.9f, 0.5f, 2})));
        for (float x : {-0.8f, 0.8f}) {
            for (float z : {-1.4f, 1.4f}) car.addChildShape(At({x, -0.3f, z}), &ball);
        }
        for (int i = 0; i < Houses; ++i) Add(HousePlace(i), 0, house);
        for (int i = 0; i < Props; ++i) Add(PropPlace(i), 1, prop);
        for (int i = 0; i < People; ++i) _people.push_back(&Add(PersonPlace(i) + Vector3(0, 0.9f, 0), 70, capsule));
        for (int i = 0; i < Cars; ++i) _cars.push_back(&Add(CarPlace(i) + Vector3(0, 0.5f, 0), 1000, car));
        for (btRigidBody* person : _people) person->setAngularFactor({0, 1, 0});
        for (auto* list : {&_people, &_cars}) {
            for (btRigidBody* body : *list) body->setFriction(0);
        }
        for (int i = 0; i < 200; ++i) Step();
    }

    ~LibraryAlone() {
        for (auto& body : _bodies) _world.removeRigidBody(body.get());
    }

    void Step() {
        ++_step;
        for (int i = 0; i < People; ++i) Drive(*_people[static_cast<size_t>(i)], Round(i, _step, 6));
        for (int i = 0; i < Cars; ++i) Drive(*_cars[static_cast<size_t>(i)], Round(i, _step, 10));
        _world.stepSimulation(0.02f, 0);
    }

private:
    static btTransform At(Vector3 place) { return btTransform(btQuaternion::getIdentity(), {place.x, place.y, place.z}); }

    btCollisionShape& Keep(btCollisionShape* shape) { return *_shapes.emplace_back(shape); }

    btRigidBody& Add(Vector3 at, float mass, btCollisionShape& shape) {
        btVector3 inertia(0, 0, 0);
        if (mass > 0) shape.calculateLocalInertia(mass, inertia);
        _bodies.emplace_back(new btRigidBody(mass, nullptr, &shape, inertia));
        _bodies.back()->setWorldTransform(At(at));
        _world.addRigidBody(_bodies.back().get());
        return *_bodies.back();
    }

    static void Drive(btRigidBody& body, Vector3 velocity) {
        body.setLinearVelocity({velocity.x, body.getLinearVelocity().y(), velocity.z});
        body.activate();
    }

    btDefaultCollisionConfiguration _configuration;
    btCollisionDispatcher _dispatcher{&_configuration};
    btDbvtBroadphase _broadphase;
    btSequentialImpulseConstraintSolver _solver;
    btDiscreteDynamicsWorld _world{&_dispatcher, &_broadphase, &_solver, &_configuration};
    std::vector<std::unique_ptr<btCollisionShape>> _shapes;
    std::vector<std::unique_ptr<btRigidBody>> _bodies;
    std::vector<btRigidBody*> _people, _cars;
    int _step = 0;
};

Ours& Yard() {
    static Ours& yard = *new Ours;
    return yard;
}

void Step(benchmark::State& state) {
    Yard();
    LibraryAlone library;
    std::chrono::nanoseconds ours{0}, alone{0};
    for (auto _ : state) {
        auto start = std::chrono::steady_clock::now();
        Yard().Step();
        auto middle = std::chrono::steady_clock::now();
        library.Step();
        ours += middle - start;
        alone += std::chrono::steady_clock::now() - middle;
    }
    auto steps = static_cast<double>(state.iterations());
    state.counters["ours_us"] = static_cast<double>(ours.count()) / 1000 / steps;
    state.counters["library_us"] = static_cast<double>(alone.count()) / 1000 / steps;
    state.counters["ratio"] = static_cast<double>(ours.count()) / static_cast<double>(alone.count());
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
