/*
 * Drives single bodies, cars, motorbikes and people through short scenes and checks where they end
 * up, how they lean and what the game may write to them. A scene is built from Yard's helpers, run
 * for a number of steps of 0.02 s and then compared with values worked out by hand. Tests that
 * play several scenes call ResetPlatform and then SetUp between them, as the next scene needs an
 * empty world that is set up again. Random scenes use a fixed seed, so a failing ride can be
 * repeated.
 */
#include "Yard.h"

#include "platform/base/Log.h"
#include "platform/base/Random.h"
#include "platform/base/Reset.h"

#include <cmath>
#include <functional>

using namespace Vantor::Platform;

namespace {

class BodyTest : public Yard {};

TEST_F(BodyTest, NothingFallsThroughTheStreet) {
    Terrain(30, 1, [](float, float) { return 0.0f; }); // one sheet, without any thickness
    std::vector<Body*> items;
    for (int i = 0; i < 300; ++i) {
        // The items form a grid of 20 by 15, 2 m apart. Each starts 1 cm higher than the one
        // before, so they meet the sheet at different moments within a step.
        float x = static_cast<float>(i % 20) * 2 - 20, z = static_cast<float>(i / 20) * 2 - 15;
        Body& item = Item({x + 0.1f, 1 + 0.01f * static_cast<float>(i), z + 0.3f}, {0.4f, 0.1f, 0.3f});
        // At 30 m/s an item moves 0.6 m in a step, six times its thickness, so looking at its
        // place after each step would miss the sheet.
        const float speeds[] = {3, 15, 30};
        item.SetVelocity({1, -speeds[i % 3], 0});
        items.push_back(&item);
    }
    // With its collider off this one has to fall through, which shows that it is the contact that
    // holds the others.
    Body& sinking = Item({0, 1, 0.5f});
    sinking.GetObject().Get<Collider>().SetEnabled(false);
    Run(250);
    for (Body* item : items) EXPECT_GT(item->Position().y, 0);
    EXPECT_LT(sinking.Position().y, -10);
}

TEST_F(BodyTest, NoBallPassesTheStreetOrAThinWall) {
    Terrain(30, 1, [](float, float) { return 0.0f; });
    Block({1.5f, 0, 0}, {0.02f, 20, 60}, Walls);
    std::vector<Body*> balls;
    for (int i = 0; i < 200; ++i) {
        float speed = 2 + 0.15f * static_cast<float>(i); // from a sixth of its radius in a step to more than two
        // Small shifts in x change the distance to the wall, so the balls reach it at different
        // parts of a step. Balls with an odd number fly at the wall, the others at the ground.
        Body& ball = Item({-0.003f * static_cast<float>(i), 1, 0.2f * static_cast<float>(i) - 20});
        ball.GetObject().Get<Collider>().SetShape(Shape::Sphere(0.25f));
        ball.SetVelocity(i % 2 ? Vector3(speed, 0, 0) : Vector3(0, -speed, 0));
        balls.push_back(&ball);
    }
    Run(100);
    for (Body* ball : balls) {
        EXPECT_GT(ball->Position().y, 0);
        EXPECT_LT(ball->Position().x, 1.5f);
    }
}

TEST_F(BodyTest, CarsStayUprightAndKeepTheirSpeed) {
    struct Case {
        const char* Name;
        std::function<void()> Build;
    };

    const Case cases[] = {
        {"seams of boxes",
            [] {
                // The tops of these boxes are all at y = 0, so the road is flat and just the seams
                // between them could catch a car.
                for (int i = -4; i < 60; ++i) Block({0, -1, static_cast<float>(i) * 2}, {8, 1, 2});
            }},
        {"a sheet", [] { Terrain(90, 1.5f, [](float, float) { return 0.0f; }); }},
        {"a kerb",
            [] {
                Street();
                Block({0, 0, 40}, {10, 0.15f, 40});
            }},
        {"a ramp", [] { Terrain(90, 1.5f, [](float, float z) { return z > 20 && z < 40 ? 0.15f * (z - 20)
                                                                      : z >= 40        ? 3.0f
                                                                                       : 0.0f; }); }},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(test.Name);
        test.Build();
        Body& car = Car({0, 0, 0});
        Run(50);
        EXPECT_NEAR(car.Position().y, 0, 0.01f);
        car.SetVelocity({0, 0, 15});
        float leastUp = 1;
        Run(200, [&] { leastUp = std::min(leastUp, (car.Rotation() * WorldUp).y); });
        // An upward part of 0.9 allows a lean of about 26 degrees.
        EXPECT_GT(leastUp, 0.9f);
        // No drive keeps the car going, so speed lost at a seam or a kerb would still be missing
        // here.
        EXPECT_NEAR(car.Velocity().z, 15, 0.8f);
        // The car is gone after this, so its reference must not be used again.
        ResetPlatform();
        SetUp();
    }
}

static Body& Motorbike(Pose pose = {}) {
    Object& object = Object::Create("motorbike", pose);
    object.SetLayer(Cars);
    // The box reaches from 0.25 to 1.05 m above the origin, with its middle at 0.65. The center of
    // mass lies 0.25 m below that middle.
    object.Add<Collider>().SetShape(Shape::Box({0.25f, 0.4f, 1}), {0, 0.65f, 0});
    auto& bike = object.Add<Body>();
    bike.SetMass(250);
    bike.SetCenterOfMass({0, 0.4f, 0});
    // Each wheel is a pair of springs 0.4 m apart, so that the bike stands on four points.
    bike.SetSprings(Springs{{Vector3(-0.2f, 0, 0.7f), {0.2f, 0, 0.7f}, {-0.2f, 0, -0.7f}, {0.2f, 0, -0.7f}}});
    return bike;
}

// Supported on one line it would wobble.
TEST_F(BodyTest, AMotorbikeStaysUp) {
    Street();
    Block({0, 0, 40}, {10, 0.15f, 40});
    Body& bike = Motorbike();
    Run(50);
    bike.SetVelocity({0, 0, 15});
    float leastUp = 1;
    Run(200, [&] {
        // A slow turn is forced in each step, while the other two parts of the spin stay as the
        // physics left them.
        bike.SetSpin({bike.Spin().x, 0.1f, bike.Spin().z});
        leastUp = std::min(leastUp, (bike.Rotation() * WorldUp).y);
    });
    EXPECT_GT(leastUp, 0.95f);
    EXPECT_GT(bike.Position().z, 50);
}

// A leaning motorbike's middle is nearer to the wall than its center of mass.
TEST_F(BodyTest, AMotorbikeFallsIntoNoWall) {
    RandomSource random(1);
    for (int ride = 0; ride < 300; ++ride) {
        SCOPED_TRACE(ride);
        Street();
        Block({5, 0, 0}, {4, 40, 200}, Walls); // its face is at x = 3
        // Even the worst start is in front of the wall: at x = 2.3 and lying flat towards it, the
        // middle of the box is at 2.3 + 0.65 = 2.95.
        Body& bike = Motorbike({{random.Between(0, 2.3f), 0.3f, 0}, FromEuler({0, random.Between(-180, 180), random.Between(-90, 90)})});
        Vector3 push{random.Between(2, 25), 0, random.Between(-20, 20)};
        float roll = random.Between(-12, 12), free = 100; // rad/s, m
        Run(50, [&] {
            // The push is renewed in each step, so the bike is pressed against the wall for the
            // whole second, at up to 0.5 m per step. The vertical speed is left to gravity and the
            // springs.
            bike.SetVelocity(push + WorldUp * bike.Velocity().y);
            bike.SetSpin(bike.Rotation() * Vector3(0, 0, roll));
            // This is the distance from the middle of the box to the wall's face. The smallest one
            // is kept, so a bike that goes in and comes out again is noticed too.
            free = std::min(free, 3 - (bike.Position() + bike.Rotation() * Vector3(0, 0.65f, 0)).x);
        });
        EXPECT_GT(free, 0);
        ResetPlatform();
        SetUp();
    }
}

// Being pushed out of one sheet must not take it through the other.
TEST_F(BodyTest, MotorbikesStayInCornersOfThinFences) {
    constexpr float spacing = 20; // m between the corners

    struct Ride {
        Body& Bike;
        Vector3 Corner, Push;
        float Roll;
    };

    RandomSource random(1);
    std::vector<Ride> rides;
    Street();
    for (int i = 0; i < 150; ++i) {
        // The corners form a grid of 15 by 10. The fences are about 10 m long, so at a spacing of
        // 20 m all rides share one world without touching each other's fences.
        Vector3 corner{static_cast<float>(i % 15 - 7) * spacing, 0, static_cast<float>(i / 15 - 5) * spacing};
        // This fence has its face at the corner's x and the next one at the corner's z, both 0.15
        // m thick. The bike starts 0.7 to 3 m before both faces and is pushed towards both.
        Block(corner + Vector3(0.075f, 0, -4.8f), {0.15f, 2.3f, 10.4f}, Walls);
        Block(corner + Vector3(-5, 0, 0.075f), {10, 2.3f, 0.15f}, Walls);
        Vector3 start = corner - Vector3(random.Between(0.7f, 3), 0, random.Between(0.7f, 3));
        Body& bike = Motorbike({start, FromEuler({0, random.Between(-180, 180), 0})});
        rides.push_back({bike, corner, {random.Between(2, 25), 0, random.Between(2, 25)}, random.Between(-12, 12)});
    }
    Run(50, [&] {
        for (auto& [bike, corner, push, roll] : rides) {
            bike.SetVelocity(push + WorldUp * bike.Velocity().y);
            bike.SetSpin(bike.Rotation() * Vector3(0, 0, roll));
        }
    });
    for (const Ride& ride : rides) {
        Vector3 middle = ride.Bike.Position() + ride.Bike.Rotation() * Vector3(0, 0.65f, 0) - ride.Corner;
        // The larger of the two decides, so the middle of the box must be on the inner side of
        // both fences.
        EXPECT_LT(std::max(middle.x, middle.z), 0);
    }
}

// The car drives away under the person's feet.
TEST_F(BodyTest, SomebodyOnTheRoofOfACar) {
    Street();
    Body& car = Car({0, 0, 0});
    Body& person = Person({0, 1.25f, 0});
    Run(50);
    EXPECT_NEAR(person.Position().y, 1.25f, 0.05f);
    EXPECT_TRUE(person.IsOnGround());
    float highest = 0;
    Run(100, [&] {
        // The car's speed is set anew in each step, so the person's weight cannot slow it. In 2 s
        // it moves 10 m, which leaves the person to drop to the street without being thrown up
        // first.
        car.SetVelocity({0, car.Velocity().y, 5});
        highest = std::max(highest, person.Position().y);
    });
    EXPECT_LT(highest, 1.3f);
    EXPECT_NEAR(person.Position().y, 0, 0.01f);
    EXPECT_GT(car.Position().z, 9);
}

TEST_F(BodyTest, AParkedCarStaysOnASlope) {
    // A rise of 0.577 is the tangent of 30 degrees, the angle by which the car is turned below.
    Terrain(30, 1, [](float, float z) { return z * 0.577f; });
    Body& car = Car({0, 0.2f, 0});
    car.GetObject().SetRotation(FromEuler({-30, 0, 0}));
    Run(100);
    Vector3 place = car.Position();
    // After 2 s to settle, it may creep less than 1 cm in the next 10 s.
    Run(500);
    EXPECT_LT(Distance(car.Position(), place), 0.01f);
}

// Writing an object's position places the body, writing its rotation only turns it.
TEST_F(BodyTest, TheGameWritesPoses) {
    Street();
    Body& body = Item({0, 5, 0});
    Object& object = body.GetObject();
    body.SetUsesGravity(false);
    body.SetDrag(0);
    body.SetInterpolation(Interpolation::Blend);
    body.SetVelocity({6, 0, 0});
    EXPECT_EQ(body.Velocity(), Vector3(6, 0, 0));

    // Frames of 0.03 s over steps of 0.02 s take one step or two in turn.
    Clock::UseFixedDelta(0.03f); // frames stand between steps
    for (int i = 0; i < 100; ++i) {
        App::RunFrame();
        Quaternion turn = FromEuler({0, static_cast<float>(i), 0});
        object.SetRotation(turn);
        EXPECT_LT(Angle(object.Rotation(), turn), 0.1f);
        // The blended object trails its body by one step at most: 6 m/s * 0.02 s = 0.12 m. Writing
        // the rotation in each frame must not pull the body back to that trailing place.
        EXPECT_LE(object.Position().x, body.Position().x);
        EXPECT_GT(object.Position().x, body.Position().x - 0.121f);
    }
    EXPECT_NEAR(body.Position().x, 18, 0.13f); // 3 s at full speed

    Clock::SetScale(0);
    Run(2);
    float stopped = body.Position().x;
    Run(10);
    EXPECT_EQ(body.Position().x, stopped);
    Clock::SetScale(1);

    // A written position reaches the body and the rays at once, without a step in between, and
    // leaves the velocity alone.
    object.SetPosition({50, 5, 0});
    EXPECT_EQ(body.Position(), Vector3(50, 5, 0));
    EXPECT_EQ(body.Velocity(), Vector3(6, 0, 0));
    EXPECT_TRUE(Physics::CastRay({{50, 10, 0}, {0, -1, 0}}, 5, Bits({Items})));

    object.SetActive(false);
    EXPECT_FALSE(Physics::CastRay({{50, 10, 0}, {0, -1, 0}}, 5, Bits({Items})));
    // Place and mass written while the object is off must hold once it is on again; just the
    // velocity is lost.
    object.SetPosition({60, 5, 0});
    body.SetMass(3);
    object.SetActive(true);
    EXPECT_EQ(body.Velocity(), Vector3()); // switched on, it starts at rest
    EXPECT_EQ(body.Position(), Vector3(60, 5, 0));
    EXPECT_EQ(body.Mass(), 3);
}

TEST_F(BodyTest, ForcesMassesAndModes) {
    Body& body = Item({0, 5, 0});
    body.SetUsesGravity(false);
    body.SetMass(2);
    // An impulse works at once: 4 / 2 kg = 2 m/s. The continuous force needs a step: 100 / 2 kg *
    // 0.02 s adds 1 m/s.
    body.Push({4, 0, 0}, Force::Impulse);
    EXPECT_EQ(body.Velocity(), Vector3(2, 0, 0));
    body.Push({100, 0, 0}, Force::Continuous);
    Run(1);
    EXPECT_NEAR(body.Velocity().x, 3, 0.001f);
    EXPECT_EQ(body.Spin(), Vector3());
    // The velocity stays as it was, though the momentum becomes ten times as large.
    body.SetMass(20);
    EXPECT_NEAR(body.Velocity().x, 3, 0.001f);

    // A step takes away drag * 0.02 of the speed: 3 * (1 - 0.1) = 2.7. With a drag of 1000 that
    // share would be 20, and the body must stop instead of flying backwards.
    body.SetDrag(5);
    Run(1);
    EXPECT_NEAR(body.Velocity().x, 2.7f, 0.001f);
    body.SetDrag(1000);
    Run(1);
    EXPECT_EQ(body.Velocity().x, 0);

    // Spin is held to 60 rad/s, whatever is asked for.
    body.SetSpin({0, 500, 0});
    Run(1);
    EXPECT_LE(body.Spin().Length(), 60.01f);

    body.SetVelocity({1, 0, 0});
    body.SetKinematic(true);
    EXPECT_EQ(body.Velocity(), Vector3());
    std::vector<std::string> complaints;

    struct : Owner {
    } listener;

    LogWritten().Subscribe(listener, [&](const LogLine& line) { complaints.push_back(line.Text); });
    body.SetVelocity({1, 0, 0});
    body.Push({100, 0, 0}, Force::Impulse);
    Body& away = Object::CreateOutside("away").Add<Body>();
    away.Push({1, 0, 0}, Force::Continuous);
    body.SetVelocity({}), away.Push({}, Force::Continuous); // change nothing, so nobody is wrong
    // Two calls on the kinematic body and one on the body outside the world are misuse, which
    // makes three complaints where misuse is reported at all.
    EXPECT_EQ(complaints.size(), HearsMisuse() ? 3u : 0u);
    if (HearsMisuse()) EXPECT_EQ(complaints.back(), "A body outside the world was pushed: away");
    Vector3 place = body.Position();
    Run(5);
    EXPECT_EQ(body.Position(), place);
    body.SetKinematic(false);
    EXPECT_EQ(body.Velocity(), Vector3());

    Vector3 before = body.Position();
    body.SetDrag(0);
    // The upward part of the velocity set below must be without effect, to the last bit of y.
    body.SetLocks(PositionY | RotationX | RotationY | RotationZ);
    body.SetVelocity({1, 1, 0});
    Run(50);
    EXPECT_NEAR(body.Position().x, before.x + 1, 0.01f);
    EXPECT_EQ(body.Position().y, before.y);
}

TEST_F(BodyTest, PartsAreSwitchedSingly) {
    Street();
    Body& body = Item({0, 2, 0}, Vector3(0.4f));
    Object& leg = Object::Create("leg", Pose{{0, 1.5f, 0}}, &body.GetObject());
    leg.SetLayer(Items);
    auto& collider = leg.Add<Collider>();
    // The leg reaches from y = 1 to y = 2, so its foot is 1 m below the body's middle. Without it
    // the body rests on its own box, at half of 0.4 m.
    collider.SetShape(Shape::Box({0.1f, 0.5f, 0.1f}));
    body.SetLocks(RotationX | RotationZ);
    Run(100);
    EXPECT_NEAR(body.Position().y, 1, 0.03f); // it stands on its leg
    collider.SetEnabled(false);
    Run(100);
    EXPECT_NEAR(body.Position().y, 0.2f, 0.03f);

    Vector3 place = body.Position();
    // Moving the center of mass must not move the object itself.
    body.SetCenterOfMass({0, 0.1f, 0});
    Run(1);
    EXPECT_LT(Distance(body.Position(), place), 0.001f);

    body.SetCollides(false);
    Run(50);
    EXPECT_LT(body.Position().y, -2);

    Body& ghost = Item({5, 2, 0});
    ghost.GetObject().Get<Collider>().SetTrigger(true);
    Run(100);
    EXPECT_LT(ghost.Position().y, -5); // nothing holds a trigger, but it falls
}

// An object's physics components can be removed while the object stays.
TEST_F(BodyTest, AThingMayBeStripped) {
    Street();
    Body &car = Car({0, 0, 0}), &door = Item({1, 1, 0}, {0.1f, 1, 1}, Cars);
    door.GetObject().SetParent(&car.GetObject(), Keep::World);
    door.GetObject().Add<HingeJoint>().Connected = car;
    Run(50);
    // The parts of the car and of its door are taken off one by one, so for a while a body, a
    // collider or the hinge is left without the others.
    std::vector<Ref<Component>> parts;
    car.GetObject().FindAllDown(parts, Inactive::Include);
    Ref<Object> object = car.GetObject();
    for (const Ref<Component>& part : parts) part->RemoveNow();
    Run(5);
    // The box reaches from y = 1 to y = 11 and would touch a shape left behind in the physics
    // world.
    EXPECT_FALSE(Physics::Touches(Shape::Box(Vector3(5)), {{0, 6, 0}}, Bits({Cars})));
    EXPECT_NEAR(object->Position().y, 0, 0.05f);
}

// A sleeping body wakes for every change that affects it.
TEST_F(BodyTest, SleepersWake) {
    Collider& table = Block({0, 0, 0}, {2, 1, 2});
    Street();
    Body& item = Item({0, 1.15f, 0});
    Body& other = Item({20, 0.15f, 0});
    // Six seconds let both items fall asleep. One is then woken by a velocity, the other by losing
    // the table under it.
    Run(300);
    other.SetVelocity({1, 3, 0});
    Run(5);
    EXPECT_GT(other.Position().y, 0.3f);
    table.GetObject().Destroy();
    Run(50);
    EXPECT_NEAR(item.Position().y, 0.15f, 0.02f);
}

TEST_F(BodyTest, ThingsBelowABodyRideAlong) {
    Object& root = Object::Create("car root");
    Body& base = Item({0, 10, 0}, {2, 1, 4}, Cars);
    base.GetObject().SetParent(&root, Keep::World);
    base.SetUsesGravity(false);
    base.SetInterpolation(Interpolation::Blend);
    Object& door = Object::Create("door", Pose{{1.1f, 10, 0}}, &base.GetObject());
    door.SetLayer(Cars);
    door.Add<Collider>().SetShape(Shape::Box({0.05f, 0.4f, 0.5f}));
    // The door has a body of its own but is kinematic, so it has to follow the hull it hangs on,
    // keeping its local place. The empty root above the hull must not move.
    Body& hung = door.Add<Body>();
    hung.SetKinematic(true);
    base.SetVelocity({0, 0, 10});
    Run(50);
    EXPECT_EQ(root.Position(), Vector3());
    EXPECT_NEAR(base.Position().z, 10, 0.01f); // the door inside the hull does not push it
    EXPECT_NEAR(hung.Position().z, 10, 0.01f);
    EXPECT_NEAR(door.LocalPosition().x, 1.1f, 0.001f);
    // The ray starts beside the moved hull, so it shows that the shapes can be found at the new
    // place.
    EXPECT_TRUE(Physics::CastRay({{5, 10, base.Position().z}, {-1, 0, 0}}, 5, Bits({Cars})));
}

TEST_F(BodyTest, MoveSlidesAndPushes) {
    Street();
    Body& item = Item({0, 0.15f, 1.5f});
    Body& pusher = Item({0, 0.5f, 0}, Vector3(1), Walls);
    pusher.SetKinematic(true);
    Run(50, [&] { pusher.Move({0, 0, 0.04f}); });
    // 50 moves of 0.04 m make 2 m, and the item in the way does not shorten them. The pusher's
    // front is then at 2.5, so the item's middle is at about 2.65.
    EXPECT_NEAR(pusher.Position().z, 2, 0.001f);
    EXPECT_GT(item.Position().z, 2.6f);

    Body& walker = Person({10, 0, 0});
    Block({10, 0, 1}, {2, 2, 0.5f}, Walls);
    // The walker asks for 5 m in all, but the wall's face is at z = 0.75 and stops him 0.3 m
    // before it.
    Run(50, [&] { walker.Move({0, 0, 0.1f}); });
    EXPECT_NEAR(walker.Position().z, 0.45f, 0.06f);
    Run(10);
    EXPECT_NEAR(walker.Velocity().Length(), 0, 0.01f); // the wall does not throw it back
}

TEST_F(BodyTest, TwoRunsEndAlike) {
    auto play = [&] {
        Terrain(20, 1, [](float x, float z) { return 0.3f * std::sin(x) + 0.2f * std::cos(z * 1.3f); });
        std::vector<Body*> bodies;
        for (int i = 0; i < 60; ++i) {
            float x = static_cast<float>(i % 8) * 0.7f, y = 1 + static_cast<float>(i) * 0.2f;
            bodies.push_back(&Item({x, y, static_cast<float>(i % 5) * 0.6f}, {0.4f, 0.3f, 0.5f}, Plain));
        }
        Body& person = Person({-5, 1, 0});
        bodies.push_back(&person);
        bodies.push_back(&Car({0, 1, -8}));
        bodies.back()->SetVelocity({0, 0, 12});
        Run(300, [&] { person.SetVelocity({2, person.Velocity().y, 0.3f}); });
        // The places are copied out, as the bodies themselves are gone after ResetPlatform.
        std::vector<Vector3> places;
        for (Body* body : bodies) places.push_back(body->Position());
        return places;
    };
    std::vector<Vector3> first = play();
    ResetPlatform();
    SetUp();
    // The positions are compared exactly, so a result that depends on addresses or on something
    // left over from the first run would show.
    EXPECT_EQ(play(), first);
}

} // namespace
