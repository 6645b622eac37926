/*
 * Asks the physics world questions with rays, sweeps and overlaps and compares the answers with
 * distances worked out from simple shapes. Rays and sweeps give a hit with distance, point and
 * normal, or none; the variants for several hits fill a buffer of the caller and return the part
 * that was used. Most tests never call Run, so placing, moving and destroying must show in the
 * very next query. The last test does step, to see which collisions a car ignores.
 */
#include "Yard.h"

#include <limits>

using namespace Vantor::Platform;

namespace {

constexpr float Endless = std::numeric_limits<float>::infinity();

class QueryTest : public Yard {};

TEST_F(QueryTest, Rays) {
    Block({0, 0, 5}, {2, 2, 2}, Walls); // from 4 to 6
    Terrain(10, 1, [](float, float) { return -1.0f; });
    Collider& zone = Block({0, 0, 2}, {1, 2, 0.2f}, People);
    // Its near side is at z = 1.9, in front of the wall. A ray that skips triggers must pass
    // through it and report the wall at 4.
    zone.SetTrigger(true);
    Object& ball = Object::Create("ball", Pose{{20, 0, 0}});
    ball.Add<Collider>().SetShape(Shape::Sphere(1));
    Object& pole = Object::Create("pole", Pose{{30, 0, 0}});
    // It lies along x from 28 to 32, and the radius carries its ends to 27.5 and 32.5.
    pole.Add<Collider>().SetShape(Shape::Capsule({-2, 0, 0}, {2, 0, 0}, 0.5f));

    struct Case {
        const char* Name;
        Vector3 From, Direction;
        float Length, Found; // -1: none
        Vector3 Normal{};
        Triggers With = Triggers::Skip;
    };

    const Case cases[] = {
        {"a wall", {0, 1, 0}, {0, 0, 1}, 10, 4, {0, 0, -1}},
        {"any length of direction", {0, 1, 0}, {0, 0, 0.001f}, 10, 4, {0, 0, -1}},
        {"an endless ray", {0, 1, 0}, {0, 0, 5}, Endless, 4, {0, 0, -1}},
        {"too short", {0, 1, 0}, {0, 0, 1}, 3.9f, -1},
        {"no direction", {0, 1, 0}, {0, 0, 0}, 10, -1},
        {"no length", {0, 1, 0}, {0, 0, 1}, 0, -1},
        {"a negative length", {0, 1, 0}, {0, 0, 1}, -5, -1},
        {"from inside", {0, 1, 5}, {0, 0, 1}, 10, -1},
        {"a sheet from above", {3.3f, 1, 0.2f}, {0, -1, 0}, 5, 2, {0, 1, 0}},
        {"a sheet from below", {3.3f, -3, 0.2f}, {0, 1, 0}, 5, 2, {0, -1, 0}},
        {"a trigger", {0, 1, 0}, {0, 0, 1}, 10, 1.9f, {0, 0, -1}, Triggers::Hit},
        {"a ball", {20, 5, 0}, {0, -1, 0}, 10, 4, {0, 1, 0}},
        {"a lying capsule", {31, 5, 0}, {0, -1, 0}, 10, 4.5f, {0, 1, 0}},
        {"its end", {25, 0, 0}, {1, 0, 0}, 10, 2.5f, {-1, 0, 0}},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(test.Name);
        std::optional<Hit> hit = Physics::CastRay({test.From, test.Direction}, test.Length, Everything, test.With);
        EXPECT_EQ(hit.has_value(), test.Found >= 0);
        // A missing hit has been judged by the line above, and there is nothing more to compare.
        if (!hit) continue;
        EXPECT_NEAR(hit->Distance, test.Found, 0.001f);
        EXPECT_LT(Distance(hit->Normal, test.Normal), 0.001f);
        // The direction is normalized here because distances are in world units, however long the
        // direction given.
        EXPECT_LT(Distance(hit->Point, test.From + Normalize(test.Direction) * test.Found), 0.001f);
    }
    std::array<Hit, 2> buffer;
    // The zone at 1.9 and the wall at 4 both lie on this ray. With room for one hit, the result is
    // cut to one.
    EXPECT_EQ(Physics::CastRayAll({{0, 1, 0}, {0, 0, 1}}, 10, Everything, buffer).size(), 2);
    EXPECT_EQ(Physics::CastRayAll({{0, 1, 0}, {0, 0, 1}}, 10, Everything, std::span(buffer).first(1)).size(), 1);
    EXPECT_FALSE(Physics::CastRay({{0, 1, 0}, {0, 0, 1}}, 10, Bits({Cars})));
}

TEST_F(QueryTest, SweepsAndOverlaps) {
    Collider& wall = Block({0, 0, 5}, {2, 2, 2}, Walls);
    Collider& floor = Terrain(10, 1, [](float, float) { return 0.0f; });
    std::array<Hit, 8> hits;
    // All three reach 0.5 forward and 0.5 down from their origin, so the same numbers hold for
    // each. The wall begins at z = 4, which leaves 3.5 to travel from z = 0.
    const Shape shapes[] = {Shape::Sphere(0.5f), Shape::Box(Vector3(0.5f)), Shape::Capsule({0, 0, 0}, {0, 0.5f, 0}, 0.5f)};
    for (const Shape& shape : shapes) {
        SCOPED_TRACE(static_cast<int>(shape.Is));
        std::optional<Hit> hit = Physics::Sweep(shape, {{0, 1, 0}}, {0, 0, 2}, 10, Everything);
        ASSERT_TRUE(hit);
        EXPECT_NEAR(hit->Distance, 3.5f, 0.01f);
        EXPECT_EQ(hit->What, Ref<Collider>(wall));
        EXPECT_FALSE(Physics::Sweep(shape, {{0, 1, 0}}, {0, 0, 1}, 3.4f, Everything));

        // Resting on the floor, the shape slides over all its triangles up to the wall. Only SweepAll reports the floor.
        hit = Physics::Sweep(shape, {{0, 0.5f, 0}}, {0, 0, 1}, 10, Everything);
        ASSERT_TRUE(hit);
        EXPECT_EQ(hit->What, Ref<Collider>(wall));
        // Lowered by 0.05, the shape starts within the floor, which is reported with distance 0
        // and a normal that points up.
        auto all = Physics::SweepAll(shape, {{0, 0.45f, 0}}, {0, 0, 1}, 10, Everything, hits);
        ASSERT_EQ(all.size(), 2);
        // The order of the hits is not relied on.
        const Hit& touching = all[0].What == Ref<Collider>(floor) ? all[0] : all[1];
        EXPECT_EQ(touching.Distance, 0);
        EXPECT_GT(touching.Normal.y, 0.9f);

        // A wall that the shape starts in is skipped, in every direction.
        EXPECT_FALSE(Physics::Sweep(shape, {{0, 1, 4.2f}}, {0, 0, 1}, 10, Bits({Walls})));
        EXPECT_FALSE(Physics::Sweep(shape, {{0, 1, 4.2f}}, {0, 0, -1}, 10, Bits({Walls})));
        // The shape reaches to 4.2 and so starts 0.2 deep in the wall. SweepAll reports it
        // although the sweep leads away, with the normal pointing out of the wall.
        all = Physics::SweepAll(shape, {{0, 1, 3.7f}}, {0, 0, -1}, 10, Bits({Walls}), hits);
        ASSERT_EQ(all.size(), 1);
        EXPECT_LT(Distance(all[0].Normal, {0, 0, -1}), 0.05f);

        // From 3.6 the shape reaches 4.1 and is in the wall; from 3.4 it reaches 3.9 and is not.
        EXPECT_TRUE(Physics::Touches(shape, {{0, 1, 3.6f}}, Bits({Walls})));
        EXPECT_FALSE(Physics::Touches(shape, {{0, 1, 3.4f}}, Bits({Walls})));
        std::array<Ref<Collider>, 4> found;
        // At this height the shape is also 0.1 deep in the floor, so two colliders are found. A
        // smaller buffer shortens the answer, and an empty one gives an empty answer.
        EXPECT_EQ(Physics::Overlap(shape, {{0, 0.4f, 3.6f}}, Everything, found).size(), 2);
        EXPECT_EQ(Physics::Overlap(shape, {{0, 0.4f, 3.6f}}, Everything, std::span(found).first(1)).size(), 1);
        EXPECT_TRUE(Physics::Overlap(shape, {{0, 0.4f, 3.6f}}, Everything, {}).empty());
    }
}

// Barely grazing the side of a kerb must not give a hit high above it.
TEST_F(QueryTest, SweepsThatBrushAnEdge) {
    Street();
    Block({0, 0, 0}, {2, 0.15f, 2});
    for (int i = 0; i < 1000; ++i) {
        // The kerb's side is at x = 1 and the shapes are 0.25 wide to each side, so they go from
        // just touching it to 0.00999 over it. Their underside is at 0.3: the kerb's top is 0.15
        // below and the street 0.3, so no true hit is nearer than 0.15.
        Pose start{{1.25f - 0.00001f * static_cast<float>(i), 0.55f, 0}};
        for (const Shape& shape : {Shape::Sphere(0.25f), Shape::Box(Vector3(0.25f)), Shape::Capsule({}, {0, 0.5f, 0}, 0.25f)}) {
            std::optional<Hit> hit = Physics::Sweep(shape, start, {0, -1, 0}, 2, Everything);
            ASSERT_TRUE(hit);
            ASSERT_GT(hit->Distance, 0.14f) << i;
        }
    }
}

// A car is lowered from the sky to see whether it has room beside the city's outer wall.
TEST_F(QueryTest, SweepsOntoALongWall) {
    Street();
    Block({0, 0, 0}, {224, 3, 0.4f}, Walls, {0, 90, 0});
    for (int i = 0; i < 2000; ++i) {
        // Turned by 90 degrees, the wall runs along z from -112 to 112 and is 0.2 thick to each
        // side of x = 0. At any turn the box reaches at least 0.95 from x = -0.9, so it is over
        // the wall each time. Its underside falls from 24 to the wall's top at 3, which makes 21.
        Pose start{{-0.9f, 25, -100 + 0.1f * static_cast<float>(i)}, FromEuler({0, 7.0f * static_cast<float>(i), 0})};
        std::optional<Hit> hit = Physics::Sweep(Shape::Box({0.95f, 1, 1.8f}), start, {0, -1, 0}, 50, Bits({Walls}));
        ASSERT_TRUE(hit) << i;
        ASSERT_NEAR(hit->Distance, 21, 0.01f) << i;
    }
}

TEST_F(QueryTest, FindWhatWasPlacedInThisFrame) {
    Body& car = Car({50, 0, 0});
    Pose place{{50, 1, 0}, FromEuler({0, 45, 0})};
    EXPECT_TRUE(Physics::Touches(Shape::Box({1, 1, 2}), place, Bits({Cars})));
    car.GetObject().SetPosition({70, 0, 0});
    // No step has run since the move, and the old place must already be empty.
    EXPECT_FALSE(Physics::Touches(Shape::Box({1, 1, 2}), place, Bits({Cars})));
    Ref<Object> object = car.GetObject();
    std::optional<Hit> hit = Physics::CastRay({{70, 5, 0}, {0, -1, 0}}, 10, Bits({Cars}));
    ASSERT_TRUE(hit);
    EXPECT_EQ(hit->Find<Body>(), &car);
    Body& owner = Item({90, 0, 0});
    // From here on, Find gives the body named in BelongsTo and no longer the car.
    hit->What->BelongsTo = owner; // a part that came off
    EXPECT_EQ(hit->Find<Body>(), &owner);
    object->Destroy();
    EXPECT_EQ(hit->Find<Body>(), nullptr); // a hit on a destroyed collider finds nothing
    EXPECT_FALSE(Physics::CastRay({{70, 5, 0}, {0, -1, 0}}, 10, Bits({Cars})));
}

TEST_F(QueryTest, OneCollider) {
    Collider& box = Block({0, 0, 0}, {2, 2, 2}, Walls, {0, 90, 0});
    Vector3 inside{0.1f, 0.7f, -0.3f};
    // A point inside is its own closest point, returned without any rounding.
    EXPECT_EQ(box.ClosestPoint(inside), inside);
    EXPECT_LT(Distance(box.ClosestPoint({5, 1, 0}), {1, 1, 0}), 0.001f);
    // A cube turned by 90 degrees fills the same bounds, so the half size stays 1.
    EXPECT_LT(Distance(box.WorldBounds().HalfSize, Vector3(1)), 0.001f);
    EXPECT_EQ(box.LocalBox()->Center, Vector3(0, 1, 0));
    EXPECT_NEAR(box.CastRay({{0, 1, -5}, {0, 0, 1}}, 10)->Distance, 4, 0.001f);

    auto wedge = std::make_shared<Mesh>();
    // Corners alone, without triangles: the convex shape is made around them. Its slanted side
    // runs where x + y = 2, so the ray at x = 1 of the wedge meets it at y = 1, 4 below its start.
    wedge->Vertices = {{0, 0, 0}, {2, 0, 0}, {0, 2, 0}, {0, 0, 1}, {2, 0, 1}, {0, 2, 1}};
    auto& convex = Object::Create("wedge", Pose{{10, 0, 0}}).Add<Collider>();
    convex.SetMesh(wedge, true);
    EXPECT_NEAR(convex.CastRay({{11, 5, 0.5f}, {0, -1, 0}}, 10)->Distance, 4, 0.001f);
    EXPECT_NEAR(Distance(convex.ClosestPoint({12, 2, 0.5f}), {11, 1, 0.5f}), 0, 0.001f);
    // The centre is about 0.28 from the slanted side, less than the radius of 0.5.
    EXPECT_TRUE(Physics::Touches(Shape::Sphere(0.5f), {{11.2f, 1.2f, 0.5f}}, Everything));
}

TEST_F(QueryTest, PairsAndLayersCanBeIgnored) {
    Street();
    Collider& fence = Block({0, 0, 5}, {10, 2, 0.3f}, Fences);
    Body& car = Car({0, 0, 0});
    Run(30);
    car.IgnoreLayers(Bits({Fences})); // traffic, with its driver in
    car.SetVelocity({0, 0, 10});
    Run(100);
    EXPECT_GT(car.Position().z, 15);
    car.GetObject().SetPosition({0, 0, 0});
    // An empty mask takes back what was ignored, so the same fence must now stop the car.
    car.IgnoreLayers(0);
    // The forward speed is written anew in each step to keep the car pushing, while its vertical
    // speed is left to gravity.
    Run(100, [&] { car.SetVelocity({0, car.Velocity().y, 10}); });
    EXPECT_LT(car.Position().z, 3.2f);
    // Set while the car is already up against the fence; it must get through from there.
    Physics::IgnorePair(car.GetObject().Get<Collider>(), fence, true);
    Run(50, [&] { car.SetVelocity({0, car.Velocity().y, 10}); });
    EXPECT_GT(car.Position().z, 10);
}

} // namespace
