#include "../tests/Allocations.h"
#include "City.h"
#include "Yard.h"
#include "platform/navigation/NavAgent.h"
#include "platform/physics/Collider.h"
#include "player/hub/PlayerScripts.h"
#include "player/input/StickFinger.h"
#include "units/bars/HealthBarService.h"
#include "units/character/Humanoids.h"
#include "units/model/CharacterUnitService.h"

#include <benchmark/benchmark.h>
#include <btBulletDynamicsCommon.h>

#include <chrono>

namespace Vantor {

static void StartOfTheGame(benchmark::State& state) {
    for (auto _ : state) {
        City city;
        state.counters["frames"] = static_cast<double>(Clock::Frame());
    }
}

// Somebody stands at home: everything but the drawing.
static void FrameOfTheCity(benchmark::State& state) {
    City city;
    for (int i = 0; i < 600; ++i) App::RunFrame();
    size_t before = allocations;
    for (auto _ : state) App::RunFrame();
    state.counters["allocations"] = benchmark::Counter(static_cast<double>(allocations - before), benchmark::Counter::kAvgIterations);
}

// The city's colliders and somebody who runs, in the physics library alone. The ratio of the two does not depend on the machine.
class LibraryAlone {
public:
    LibraryAlone() {
        std::vector<Collider*> colliders;
        Scenes::FindAll(colliders, Inactive::Skip);
        for (const Collider* collider : colliders) {
            Box box = collider->WorldBounds();
            if (collider->AttachedBody() || collider->IsTrigger()) continue;
            Add(Keep(new btBoxShape({box.HalfSize.x, box.HalfSize.y, box.HalfSize.z})), 0, box.Center);
        }
        _runner = &Add(Keep(new btCapsuleShape(0.3f, 1.2f)), 70, {-98, 1, 0});
        _runner->setAngularFactor({0, 1, 0});
        _runner->setFriction(0);
        _world.setForceUpdateAllAabbs(false);
    }

    ~LibraryAlone() {
        for (auto& body : _bodies) _world.removeRigidBody(body.get());
    }

    void Frame(float angle) {
        _runner->setLinearVelocity({5.5f * std::cos(angle), _runner->getLinearVelocity().y(), 5.5f * std::sin(angle)});
        _runner->activate();
        _world.stepSimulation(1 / 60.0f, 1, 0.02f);
    }

private:
    btCollisionShape& Keep(btCollisionShape* shape) { return *_shapes.emplace_back(shape); }

    btRigidBody& Add(btCollisionShape& shape, float mass, Vector3 place) {
        btVector3 inertia(0, 0, 0);
        if (mass > 0) shape.calculateLocalInertia(mass, inertia);
        btRigidBody& body = *_bodies.emplace_back(new btRigidBody(mass, nullptr, &shape, inertia));
        body.setWorldTransform(btTransform(btQuaternion::getIdentity(), {place.x, place.y, place.z}));
        _world.addRigidBody(&body);
        return body;
    }

    btDefaultCollisionConfiguration _configuration;
    btCollisionDispatcher _dispatcher{&_configuration};
    btDbvtBroadphase _broadphase;
    btSequentialImpulseConstraintSolver _solver;
    btDiscreteDynamicsWorld _world{&_dispatcher, &_broadphase, &_solver, &_configuration};
    std::vector<std::unique_ptr<btCollisionShape>> _shapes;
    std::vector<std::unique_ptr<btRigidBody>> _bodies;
    btRigidBody* _runner;
};

static void FrameOfARunner(benchmark::State& state) {
    City city;
    LibraryAlone library;
    PutPlayer({-98, 0});
    StickFinger finger;
    std::chrono::nanoseconds ours{0}, alone{0};
    float angle = 0;
    for (auto _ : state) {
        angle += 0.02f; // in circles
        finger.Hold({std::cos(angle), std::sin(angle)});
        auto start = std::chrono::steady_clock::now();
        App::RunFrame();
        auto middle = std::chrono::steady_clock::now();
        library.Frame(angle);
        ours += middle - start;
        alone += std::chrono::steady_clock::now() - middle;
    }
    finger.Hold({});
    auto frames = static_cast<double>(state.iterations());
    state.counters["ours_us"] = static_cast<double>(ours.count()) / 1000 / frames;
    state.counters["library_us"] = static_cast<double>(alone.count()) / 1000 / frames;
    state.counters["ratio"] = static_cast<double>(ours.count()) / static_cast<double>(alone.count());
}

// The city as full as it will be: 40 people who run, 25 of them with bars, 30 cars, 2,000 things that lie there.
static void FrameOfAFullCity(benchmark::State& state) {
    City city;
    int bars = 25;
    BusyYard yard([&](Vector3 place) -> Body& {
        auto& person = Clone(Content::Get<Object>("citizen"), Pose{place}).Get<Citizen>();
        person.Init();
        person.Agent()->SetEnabled(false);
        Services::Get<CharacterUnitService>().CreateNpcCharacterUnit(person, UnitRole::Neutral, 100, {});
        if (bars-- > 0) Services::Get<HealthBarService>().CreateBandit(person, 1, BanditFeatureFlags::None);
        return *person.PhysicsBody();
    });
    Compare(state, yard);
}

static double ProcessorSeconds() { // of this thread: others may be busy, too
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

// From one end of the city to the other: all its parts go off and on. What counts is the longest frame.
static void SwitchOfParts(benchmark::State& state) {
    City city;
    double longest = 0;
    for (auto _ : state) {
        for (Vector2 place : {Vector2(98, 48), {-104, 24}, {60, -98}, {-98, 0}}) {
            PutPlayer(place);
            for (int i = 0; i < 300; ++i) {
                double start = ProcessorSeconds();
                App::RunFrame();
                longest = std::max(longest, ProcessorSeconds() - start);
            }
        }
    }
    state.counters["longest_ms"] = longest * 1000;
}

BENCHMARK(StartOfTheGame)->Unit(benchmark::kMillisecond);
BENCHMARK(FrameOfTheCity)->Unit(benchmark::kMicrosecond);
BENCHMARK(FrameOfARunner)->Unit(benchmark::kMicrosecond);
BENCHMARK(FrameOfAFullCity)->Unit(benchmark::kMicrosecond);
BENCHMARK(SwitchOfParts)->Unit(benchmark::kMillisecond);

} // namespace Vantor
