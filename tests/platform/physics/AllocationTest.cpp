/*
 * Measures whether a busy scene stops taking memory once it runs steadily. The same step is used
 * to warm up and to measure, so buffers have grown to their size before the first reading.
 */
#include "Yard.h"
#include "platform/base/Memory.h"

using namespace Vantor::Platform;

namespace {

class PhysicsAllocationTest : public Yard {};

// A busy street: people run, cars drive, items lie about, with contact listeners and queries.
TEST_F(PhysicsAllocationTest, ASteadyStepKeepsNoMemory) {
    Street();
    Owner listener;
    std::vector<Body*> people, cars;
    int touches = 0;
    for (int i = 0; i < 20; ++i) {
        float x = static_cast<float>(i) * 4 - 40;
        people.push_back(&Person({x, 0, 0}));
        cars.push_back(&Car({x, 0, 20}));
        Item({x, 0.2f, -5});
        cars.back()->ContactBegan.Subscribe(listener, [&] { ++touches; });
    }
    std::array<Hit, 8> hits;
    auto step = [&](int i) {
        // The direction turns by 3 degrees a step, so 120 steps make a full circle and the
        // measured round repeats the ones before. Vertical speeds are kept, which leaves falling
        // to the physics.
        Vector3 way = FromEuler({0, static_cast<float>(i) * 3, 0}) * Vector3(0, 0, 4);
        for (auto* bodies : {&people, &cars}) {
            for (Body* body : *bodies) body->SetVelocity({way.x, body->Velocity().y, way.z});
        }
        Physics::Sweep(Shape::Box(Vector3(0.5f)), {{0, 1, 0}}, {1, 0, 0}, 20, Everything);
        Physics::SweepAll(Shape::Sphere(0.5f), {{0, 1, 0}}, {1, 0, 0}, 20, Everything, hits);
        App::RunFrame();
    };
    for (int i = 0; i < 240; ++i) step(i); // twice round
    size_t before = MemoryInUse();
    for (int i = 0; i < 120; ++i) step(i);
    // Memory may shrink, but not grow.
    EXPECT_LE(MemoryInUse(), before);
}

} // namespace
