#include "Yard.h"
#include "platform/base/Reset.h"

#include <cmath>

using namespace Vantor::Platform;

namespace {

class FeetTest : public Yard {
protected:
    // As the run state of the player does it: the horizontal speed is written anew in each step.
    static void Walk(Body& person, Vector3 velocity) { person.SetVelocity({velocity.x, person.Velocity().y, velocity.z}); }
};

// At full speed over everything a city has underfoot: no hop, no stop, never off the ground.
TEST_F(FeetTest, RunsWithoutHopOrStop) {
    struct Case {
        const char* Name;
        std::function<void()> Build;
        float Rise = 0, Speed = 6; // of the ground under the last step, and what is kept of the speed
    };

    const Case cases[] = {
        {"boxes side by side",
            [] {
                for (int i = -2; i < 30; ++i) Block({0, -1, static_cast<float>(i)}, {4, 1, 1});
            }},
        {"a sheet of triangles", [] { Terrain(40, 1, [](float, float) { return 0.0f; }); }},
        {"a kerb",
            [] {
                Street();
                Block({0, 0, 15}, {10, 0.15f, 20});
            },
            0.15f},
        {"stairs",
            [] {
                Street();
                for (int i = 0; i < 10; ++i) Block({0, 0, 15 + static_cast<float>(i) * 0.4f}, {10, 0.2f * static_cast<float>(i + 1), 0.4f});
                Block({0, 0, 29}, {10, 2, 20.4f});
            },
            2},
        {"30 degrees up and down",
            [] { Terrain(40, 1, [](float, float z) { return z < 3 || z > 13 ? 0.0f : 0.577f * (z < 8 ? z - 3 : 13 - z); }); }},
        {"along a wall",
            [] {
                Street();
                Block({1.3f, 0, 0}, {2, 3, 100}, Walls);
            }},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(test.Name);
        test.Build();
        Body& person = Person({0, 0.02f, 0});
        Run(10);
        float worstRise = 0;
        int inTheAir = 0;
        Run(200, [&] {
            worstRise = std::max(worstRise, person.Velocity().y);
            inTheAir += !person.IsOnGround();
            Walk(person, {0, 0, 6});
        });
        EXPECT_NEAR(person.Position().z, 24, 0.2f);
        EXPECT_NEAR(person.Position().y, test.Rise, 0.03f);
        EXPECT_EQ(inTheAir, 0);
        EXPECT_EQ(worstRise, 0);
        Vantor::Platform::ResetPlatform();
        SetUp();
    }
}

TEST_F(FeetTest, StandsWhereItStops) {
    Street();
    Block({0, 0, 5}, {10, 0.15f, 4}); // the kerb's edge at 3
    Body& person = Person({0, 0, 0});
    Run(60, [&] { Walk(person, {0, 0, person.Position().z < 2.95f ? 6.0f : 0.0f}); });
    float height = person.Position().y;
    EXPECT_GT(height, 0.1f);
    Run(200);
    EXPECT_EQ(person.Position().y, height);
    EXPECT_TRUE(person.IsOnGround());
}

TEST_F(FeetTest, HighBoxesSteepSlopesAndWallsStopIt) {
    Street();
    Block({0, 0, 6}, {4, 0.35f, 4}); // up to 4
    Terrain(20, 1, [](float x, float z) { return x > 9 && z > 5 ? 1.8f * (z - 5) : -0.5f; });
    Block({-10, 0, 5}, {4, 3, 0.2f}, Walls);

    struct {
        float X, Z;
    } ends[] = {{0, 3.69f}, {12, 5}, {-10, 4.59f}};

    for (auto [x, z] : ends) {
        Body& person = Person({x, 0, 0});
        Run(100, [&] { Walk(person, {0, 0, 6}); });
        EXPECT_NEAR(person.Position().z, z, 0.12f) << x;
        EXPECT_NEAR(person.Position().y, 0, 0.35f) << x;
    }
}

TEST_F(FeetTest, NobodySinksIntoALongWall) {
    Street();
    Block({0, 0, 1}, {240, 3, 0.4f}, Walls);
    Body& person = Person({60, 0, 0});
    float farthest = 0;
    Run(1000, [&] {
        Walk(person, {0.3f, 0, 5.5f});
        farthest = std::max(farthest, person.Position().z);
    });
    EXPECT_NEAR(farthest, 0.5f, 0.08f); // the arrival falls between two steps
}

// The movement rules ask the ground probe in each step. A wall beside it, or the edge it left, is no ground.
TEST_F(FeetTest, FallsFromARoofAlongTheWall) {
    Street();
    Block({0, 0, -5}, {10, 8, 10}, Walls);
    Body& person = Person({0, 8, -0.5f});
    bool hasFallen = false;
    Run(200, [&] {
        Walk(person, {0, 0, person.IsOnGround() && !hasFallen ? 3.0f : 0.0f});
        Vector3 feet = person.Position();
        if (feet.z < 0.3f || feet.y < 0.2f) return;
        hasFallen = true;
        EXPECT_GT(Physics::GroundBelow(feet + WorldUp * 0.3f, 0.25f, 5, Bits({Ground, Walls, Cars})), 0.49f) << feet.y;
    });
    EXPECT_TRUE(hasFallen);
    EXPECT_TRUE(person.IsOnGround());
    EXPECT_NEAR(person.Position().y, 0, 0.001f);
}

TEST_F(FeetTest, FallsWhenTheGroundGoesAndMovesNoCar) {
    Street();
    Collider& platform = Block({20, 0, 0}, {3, 2, 3});
    Body& sleeper = Person({20, 2, 0});
    Body& car = Car({0, 0, 3});
    Body& runner = Person({0, 0, 0});
    Run(200, [&] {
        Walk(runner, {0, 0, 6});
        car.SetVelocity(car.Velocity() * 0.95f); // as its own wheels slow it
    });
    EXPECT_LT(car.Velocity().Length(), 0.5f);
    EXPECT_NEAR(sleeper.Position().y, 2, 0.001f);
    platform.SetEnabled(false);
    Run(60);
    EXPECT_NEAR(sleeper.Position().y, 0, 0.001f);
}

} // namespace
