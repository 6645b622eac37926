/*
 * A gtest fixture that gives each test a fresh physics setup and short builders for what stands in
 * it. SetUp runs before the test body: it adds the physics kinds, fixes the frame time at 0.02 and
 * hands the layer table to Physics. The builders then create objects, set the layer and add a
 * collider, with a body for what moves. Run lets time pass, one frame for each step.
 */
#pragma once

#include "platform/physics/Joints.h"
#include "platform/physics/Kinds.h"
#include "platform/frame/Frame.h"
#include "platform/time/Clock.h"
#include "platform/view/Mesh.h"

#include <gtest/gtest.h>

#include <functional>

namespace Vantor::Platform {

enum Layers { Plain = 0, Ground = 7, Walls = 8, People = 9, Cars = 16, Items = 19, Fences = 23 };

// Each layer number becomes one bit, so Bits({7, 8}) is 128 + 256 = 384. A layer must lie between
// 0 and 31, since a larger shift of a 32-bit value is undefined. Duplicates do no harm.
constexpr LayerMask Bits(std::initializer_list<int> layers) {
    LayerMask bits = 0;
    for (int layer : layers) bits |= 1u << layer;
    return bits;
}

inline constexpr LayerMask Everything = ~0u;

// An empty yard, and what stands about in it. Each frame is one physics step.
class Yard : public testing::Test {
protected:
    void SetUp() override {
        // A static local is initialized once per process, while SetUp runs for each test, so the
        // kinds are not added twice.
        [[maybe_unused]] static const bool isAdded = (AddPhysicsKinds(), true);
        Clock::UseFixedDelta(0.02f);
        PhysicsSettings settings;
        settings.Solid = Bits({Ground, Walls});
        settings.Footing = Bits({Ground, Walls, Cars});
        // Sets both directions, so that the table stays symmetric: People with Fences sets bit 23
        // in row 9 and bit 9 in row 23.
        auto meet = [&](int a, std::initializer_list<int> others) {
            for (int b : others) {
                settings.Meets[static_cast<size_t>(a)] |= 1u << b;
                settings.Meets[static_cast<size_t>(b)] |= 1u << a;
            }
        };
        meet(Plain, {Plain, Ground, Walls, People, Cars, Items});
        meet(Ground, {People, Cars, Items});
        meet(Walls, {People, Cars, Items});
        meet(People, {People, Cars, Fences});
        meet(Cars, {Cars, Fences});
        Physics::SetUp(settings);
    }

    // The action runs before its frame, so what it sets counts in that same frame. An empty
    // function is skipped.
    static void Run(int steps, const std::function<void()>& each = {}) {
        for (int i = 0; i < steps; ++i) {
            if (each) each();
            App::RunFrame();
        }
    }

    // Standing on its origin.
    static Collider& Block(Vector3 at, Vector3 size, int layer = Ground, Vector3 turn = {}, Object* parent = nullptr) {
        Object& object = Object::Create("block", Pose{at, FromEuler(turn)}, parent);
        object.SetLayer(layer);
        auto& collider = object.Add<Collider>();
        // Raised by half its height: a block 2 high has its centre at 1 and its bottom at the
        // origin.
        collider.SetShape(Shape::Box(size / 2), {0, size.y / 2, 0});
        return collider;
    }

    // One high from y = -1, so its top lies at y = 0.
    static Collider& Street() { return Block({0, -1, 0}, {400, 1, 400}); }

    // A sheet of small triangles: height(x, z) over a square around the origin.
    static Collider& Terrain(float half, float cell, const std::function<float(float x, float z)>& height, int layer = Ground) {
        auto mesh = std::make_shared<Mesh>();
        // Points per side: half 10 and cell 1 give 21. The cast rounds down, so with half 5 and
        // cell 3 the points are -5, -2, 1 and 4, short of the far edge.
        int count = static_cast<int>(2 * half / cell) + 1;
        mesh->Parts.emplace_back();
        for (int row = 0; row < count; ++row) {
            for (int column = 0; column < count; ++column) {
                float x = static_cast<float>(column) * cell - half, z = static_cast<float>(row) * cell - half;
                mesh->Vertices.push_back({x, height(x, z), z});
                if (row == 0 || column == 0) continue;
                int corner = row * count + column;
                // Two triangles close the cell behind this corner, with the same winding. With
                // count 3, corner 4 gives 0, 3, 4 and 0, 4, 1, all of them vertices pushed
                // already.
                for (int i : {corner - count - 1, corner - 1, corner, corner - count - 1, corner, corner - count})
                    mesh->Parts[0].push_back(i);
            }
        }
        Object& object = Object::Create("terrain");
        object.SetLayer(layer);
        auto& collider = object.Add<Collider>();
        collider.SetMesh(mesh, false);
        return collider;
    }

    static Body& Person(Vector3 feet) {
        Object& object = Object::Create("person", Pose{feet});
        object.SetLayer(People);
        object.Add<Collider>().SetShape(Shape::Capsule({0, 0.6f, 0}, {0, 1.5f, 0}, 0.3f));
        auto& body = object.Add<Body>();
        body.SetMass(70);
        body.SetFeet(Feet());
        return body;
    }

    static Body& Car(Vector3 at, float mass = 1000) {
        Object& object = Object::Create("car", Pose{at});
        object.SetLayer(Cars);
        object.Add<Collider>().SetShape(Shape::Box({0.9f, 0.5f, 2}), {0, 0.75f, 0});
        auto& body = object.Add<Body>();
        body.SetMass(mass);
        // Lower than the middle of the box, which is at 0.75.
        body.SetCenterOfMass({0, 0.5f, 0});
        body.SetSprings(Springs{{Vector3(-0.8f, 0, 1.4f), {0.8f, 0, 1.4f}, {-0.8f, 0, -1.4f}, {0.8f, 0, -1.4f}}});
        return body;
    }

    // Unlike a block, an item is centred on its origin.
    static Body& Item(Vector3 at, Vector3 size = Vector3(0.3f), int layer = Items) {
        Object& object = Object::Create("item", Pose{at});
        object.SetLayer(layer);
        object.Add<Collider>().SetShape(Shape::Box(size / 2));
        return object.Add<Body>();
    }
};

} // namespace Vantor::Platform
