/*
 * Builds and steps a crowded yard directly in Bullet, and times game code against it. LibraryWorld
 * owns the world, shapes and bodies; LibraryYard fills it and drives its people and cars before
 * each step. The place functions are shared, so that another world can be laid out alike. Compare
 * runs one call of each side per iteration and reports both times and their ratio.
 */
#pragma once

#include "platform/math/Math.h"

#include <btBulletDynamicsCommon.h>

#include <chrono>
#include <cmath>
#include <functional>
#include <memory>
#include <vector>

// The yardstick: a busy yard in the physics library alone, with people running about, cars driving round, and far more things that just
// lie there. The game's times are given as multiples of its step, which does not depend on the machine.
namespace Vantor::Platform {

inline constexpr int People = 40, Cars = 30, Props = 2000, Houses = 300;

inline constexpr Vector3 Middle(2000, 0, 0);

// Rows are centred on Middle in x and follow each other in z. Index 57 with 50 in a row, 3 apart,
// is column 7 of row 1: x 2000 - 54 = 1946, z 3.
inline Vector3 PlaceOf(int index, int inRow, float apart) {
    return Middle + Vector3(static_cast<float>(index % inRow - inRow / 2), 0, static_cast<float>(index / inRow)) * apart;
}

// Lifted by half the height of a prop, so that it starts on the ground. Props fill z 0 to 117,
// houses -300 to -192, people -100 to -76 and cars 150 to 200, which keeps the groups apart.
inline Vector3 PropPlace(int i) { return PlaceOf(i, 50, 3) + Vector3(0, 0.25f, 0); }

inline Vector3 HousePlace(int i) { return PlaceOf(i, 30, 12) + Vector3(0, 0, -300); }

inline Vector3 PersonPlace(int i) { return PlaceOf(i, 10, 8) + Vector3(0, 0, -100); }

inline Vector3 CarPlace(int i) { return PlaceOf(i, 10, 25) + Vector3(0, 0, 150); }

inline Vector3 Round(int i, int step, float speed) { // in circles
    // At 0.02 seconds a step this is one radian per second, so the circle's radius in metres
    // equals the speed, and a round takes about 314 steps. The index shifts the angle, so
    // neighbours head different ways.
    float angle = static_cast<float>(i) + static_cast<float>(step) * 0.02f;
    return {speed * std::cos(angle), 0, speed * std::sin(angle)};
}

// The physics library alone, with what the game is compared to.
class LibraryWorld {
protected:
    LibraryWorld() {
        // Only the bounds of active bodies are updated then; resting props cost less.
        _world.setForceUpdateAllAabbs(false);
        _world.setGravity({0, -9.81f, 0});
    }

    ~LibraryWorld() {
        // Bodies must leave the world before they are deleted, as it holds plain pointers to them.
        for (auto& body : _bodies) _world.removeRigidBody(body.get());
    }

    static btTransform At(Vector3 place) { return btTransform(btQuaternion::getIdentity(), {place.x, place.y, place.z}); }

    // Takes ownership of the shape, which bodies refer to only by pointer.
    btCollisionShape& Keep(btCollisionShape* shape) { return *_shapes.emplace_back(shape); }

    btRigidBody& Add(Vector3 at, float mass, btCollisionShape& shape) {
        btVector3 inertia(0, 0, 0);
        // Mass 0 makes a static body, whose inertia stays zero.
        if (mass > 0) shape.calculateLocalInertia(mass, inertia);
        _bodies.emplace_back(new btRigidBody(mass, nullptr, &shape, inertia));
        // There is no motion state to supply the place, so it is set here, before the world works
        // out the body's bounds.
        _bodies.back()->setWorldTransform(At(at));
        _world.addRigidBody(_bodies.back().get());
        return *_bodies.back();
    }

    btRigidBody& AddPerson(Vector3 at) {
        // The height leaves out the round ends: 1.2 + 2 * 0.3 = 1.8 metres in all, hence the lift
        // of 0.9 in LibraryYard.
        btRigidBody& person = Add(at, 70, Keep(new btCapsuleShape(0.3f, 1.2f)));
        // Turns about the vertical axis only, so a person can't topple.
        person.setAngularFactor({0, 1, 0});
        person.setFriction(0);
        return person;
    }

    static void Drive(btRigidBody& body, Vector3 velocity) {
        // Keeps the body's own vertical speed, or gravity would be undone at each step.
        body.setLinearVelocity({velocity.x, body.getLinearVelocity().y(), velocity.z});
        // A sleeping body would not move, whatever its velocity.
        body.activate();
    }

private:
    btDefaultCollisionConfiguration _configuration;
    btCollisionDispatcher _dispatcher{&_configuration};
    btDbvtBroadphase _broadphase;
    btSequentialImpulseConstraintSolver _solver;
    // Members are destroyed in reverse order: the world first, then bodies, then the shapes they
    // point to, and last what the world was built on. Keep this order.
    std::vector<std::unique_ptr<btCollisionShape>> _shapes;
    std::vector<std::unique_ptr<btRigidBody>> _bodies;

protected:
    btDiscreteDynamicsWorld _world{&_dispatcher, &_broadphase, &_solver, &_configuration};
};

// Capsules that stand on the ground, cars on four smooth balls.
class LibraryYard : LibraryWorld {
public:
    LibraryYard() {
        Add(Middle - WorldUp, 0, Keep(new btBoxShape({500, 1, 500})));
        btCollisionShape& house = Keep(new btBoxShape({4, 3, 4}));
        btCollisionShape& prop = Keep(new btBoxShape({0.25f, 0.25f, 0.25f}));
        btCollisionShape& ball = Keep(new btSphereShape(0.2f));
        auto& car = static_cast<btCompoundShape&>(Keep(new btCompoundShape));
        car.addChildShape(At({0, 0.25f, 0}), &Keep(new btBoxShape({0.9f, 0.5f, 2})));
        // The balls reach down to -0.3 - 0.2 = -0.5, which is why cars are placed 0.5 above the
        // ground.
        for (float x : {-0.8f, 0.8f}) {
            for (float z : {-1.4f, 1.4f}) car.addChildShape(At({x, -0.3f, z}), &ball);
        }
        for (int i = 0; i < Houses; ++i) Add(HousePlace(i), 0, house);
        for (int i = 0; i < Props; ++i) Add(PropPlace(i), 1, prop);
        for (int i = 0; i < People; ++i) _people.push_back(&AddPerson(PersonPlace(i) + Vector3(0, 0.9f, 0)));
        for (int i = 0; i < Cars; ++i) _cars.push_back(&Add(CarPlace(i) + Vector3(0, 0.5f, 0), 1000, car));
        for (btRigidBody* car : _cars) car->setFriction(0);
        // Four simulated seconds, more than the two of near rest after which the library puts
        // bodies to sleep by default, so that lying props can be asleep before anything is timed.
        for (int i = 0; i < 200; ++i) Step();
    }

    void Step() {
        ++_step;
        for (int i = 0; i < People; ++i) Drive(*_people[static_cast<size_t>(i)], Round(i, _step, 6));
        for (int i = 0; i < Cars; ++i) Drive(*_cars[static_cast<size_t>(i)], Round(i, _step, 10));
        // With 0 substeps the library takes the given time as one single step, without splitting
        // or interpolating it.
        _world.stepSimulation(0.02f, 0);
    }

private:
    std::vector<btRigidBody*> _people, _cars;
    int _step = 0;
};

// A frame of the game and one of the library, side by side. The ratio of the two does not depend on the machine.
template <class State> void Compare(State& state, const std::function<void()>& game, const std::function<void()>& library) {
    // Both sides run in each iteration, so a busy machine slows them alike. 3 ms against 2 ms
    // gives a ratio of 1.5.
    std::chrono::nanoseconds ours{0}, alone{0};
    for (auto _ : state) {
        auto start = std::chrono::steady_clock::now();
        game();
        auto middle = std::chrono::steady_clock::now();
        library();
        ours += middle - start;
        alone += std::chrono::steady_clock::now() - middle;
    }
    auto frames = static_cast<double>(state.iterations());
    state.counters["ours_us"] = static_cast<double>(ours.count()) / 1000 / frames;
    state.counters["library_us"] = static_cast<double>(alone.count()) / 1000 / frames;
    state.counters["ratio"] = static_cast<double>(ours.count()) / static_cast<double>(alone.count());
}

} // namespace Vantor::Platform
