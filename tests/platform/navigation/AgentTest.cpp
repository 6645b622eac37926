/*
 * Walkers are watched frame by frame on freshly baked ground: a test paves the ground, opens it,
 * sets a walker on it, gives it a goal and compares where it stands after a number of frames. A
 * frame lasts 0.02 s, so Run(50) is one second. The ground is opened before the walker is made,
 * because a new walker is put on the ground at once.
 */
#include "Town.h"

namespace Vantor::Platform {

class Walk : public Town {
protected:
    // A wall of 100 m across a field, open at its east end only.
    static void Field() {
        // The wall covers x from 0 to 100 and the field reaches to 110, which leaves a gap 10 m
        // wide.
        Pave(0, 0, 110, 60);
        Build({50, 1, 30}, {100, 2, 1});
        Open();
    }

    static bool IsNear(const NavAgent& agent, Vector3 place, float reach = 0.33f) {
        return Distance(agent.GetObject().Position(), place) < reach;
    }

    static Body& GiveBody(NavAgent& agent) {
        // The capsule's lowest point is 0.6 - 0.3 = 0.3 m above the object's origin, its highest
        // 1.8 m.
        agent.GetObject().Add<Collider>().SetShape(Shape::Capsule({0, 0.6f, 0}, {0, 1.5f, 0}, 0.3f));
        auto& body = agent.GetObject().Add<Body>();
        body.SetMass(70);
        body.SetFeet(Feet());
        return body;
    }
};

TEST_F(Walk, ItWalksToItsGoalAndStands) {
    Field();
    NavAgent& agent = Walker({5, 3, 5});
    // The walker's own height is used as the expected one, so this compares x and z exactly; the
    // height has its own tolerance below.
    EXPECT_EQ(agent.GetObject().Position(), Vector3(5, agent.GetObject().Position().y, 5));
    EXPECT_NEAR(agent.GetObject().Position().y, 0, 0.03f);
    EXPECT_TRUE(std::isinf(agent.RemainingDistance()));

    agent.SetDestination({5, 0, 20});
    EXPECT_NEAR(agent.RemainingDistance(), 15, 0.1f) << "at once";
    Run(50);
    agent.Stopped = true;
    // These 60 frames let it come to rest; after them not even the last bit of its position may
    // change.
    Run(60);
    Vector3 held = agent.GetObject().Position();
    Run(10);
    EXPECT_EQ(agent.GetObject().Position(), held);
    EXPECT_NEAR(Yaw(agent.GetObject().Forward()), 0, 1);
    agent.Stopped = false;
    Run(250);
    EXPECT_TRUE(IsNear(agent, {5, 0, 20}, 0.05f));
    EXPECT_NEAR(agent.RemainingDistance(), 0, 0.05f);

    agent.SetEnabled(false);
    EXPECT_TRUE(std::isinf(agent.RemainingDistance()));
    agent.GetObject().SetPosition({30, 5, 10});
    Run(5);
    EXPECT_EQ(agent.GetObject().Position(), Vector3(30, 5, 10));
    agent.SetEnabled(true);
    EXPECT_NEAR(agent.GetObject().Position().y, 0, 0.03f) << "back on the ground";
}

// An agent that gets a new goal in each step must not restart its path each time, or it never gets round the wall.
TEST_F(Walk, AMovingTargetBehindALongWallIsReached) {
    Field();
    // The goal is 12 m away through the wall, but the way is 60 m east and 60 m back. At 6 m/s
    // that takes 20 s, which leaves 6 s for starting and turning.
    NavAgent& agent = Walker({40, 0, 28});
    agent.Speed = 6;
    int still = 0, steps = 0;
    for (; steps < 2000 && !IsNear(agent, {40, 0, 40}, 3); ++steps) {
        agent.SetDestination({40 + std::sin(static_cast<float>(steps) / 20), 0, 40});
        Run(1);
        if (agent.DesiredVelocity() == Vector3()) ++still;
    }
    EXPECT_LT(steps * 0.02f, 26) << "round 120 m of wall";
    EXPECT_EQ(still, 0);
}

TEST_F(Walk, ItFindsAnotherWayWhenOneCloses) {
    Pave(0, 0, 60, 30);
    Open();
    NavAgent& agent = Walker({3, 0, 15});
    agent.SetDestination({57, 0, 15});
    std::vector<NavObstacle*> cars;
    int steps = 0;
    for (; steps < 1500 && !IsNear(agent, {57, 0, 15}); ++steps) {
        if (steps % 10 == 0) {
            // A new car stands 4 m in front of the walker, so the path it has just chosen is
            // closed again. From x = 50 on no car is added, which keeps the goal at x = 57 free.
            Vector3 ahead = agent.GetObject().Position() + agent.GetObject().Forward() * 4;
            if (ahead.x < 50) cars.push_back(&Close(ahead, {2, 2, 2}));
            if (cars.size() > 4) {
                cars.front()->GetObject().Destroy();
                cars.erase(cars.begin());
            }
        }
        Run(1);
    }
    EXPECT_TRUE(IsNear(agent, {57, 0, 15})) << agent.GetObject().Position().x;
}

TEST_F(Walk, AHitCarriesAWalkerAsideAndHeGoesOn) {
    Field();
    NavAgent& agent = Walker({10, 0, 10});
    Body& body = GiveBody(agent);
    agent.SetDestination({10, 0, 25});
    Run(50);
    EXPECT_GT(agent.GetObject().Position().z, 11);
    EXPECT_LT(body.Velocity().Length(), 0.01f) << "the walk is not the body's own velocity";
    body.SetVelocity({3, 0, 0});
    // Without any braking, 3 m/s would carry him 1.8 m in these 0.6 s; less than 0.9 m is allowed.
    Run(30);
    EXPECT_GT(agent.GetObject().Position().x, 10.3f);
    EXPECT_LT(agent.GetObject().Position().x, 10.9f);
    Run(300);
    EXPECT_TRUE(IsNear(agent, {10, 0, 25}));
    Run(300);
    agent.SetDestination({10, 0, 20});
    Run(200);
    EXPECT_TRUE(IsNear(agent, {10, 0, 20})) << "after a long rest";
}

TEST_F(Walk, HitsNeverCarryAnybodyOffTheGround) {
    Pave(0, 0, 10, 10);
    Open();
    std::vector<Body*> bodies;
    for (int i = 0; i < 10; ++i) bodies.push_back(&GiveBody(Walker({static_cast<float>(i), 0, 5})));
    int blows = 0;
    Run(500, [&] {
        // The count is raised before it is used, so the second body is hit first and each one gets
        // 50 of the 500 blows.
        Body& hit = *bodies[static_cast<size_t>(++blows) % bodies.size()];
        hit.SetVelocity(AngleAxis(static_cast<float>(blows) * 77, WorldUp) * Vector3(0, 4, 9));
    });
    for (Body* body : bodies) {
        Vector3 place = body->GetObject().Position();
        EXPECT_TRUE(Navigation::Nearest(place, 0.1f)) << place.x << " " << place.y << " " << place.z;
    }
}

TEST_F(Walk, ANewLevelHasItsOwnGround) {
    Field();
    NavAgent& agent = Walker({10, 0, 10});
    agent.SetDestination({20, 0, 10});
    Run(5);
    Object& next = Object::Create("next");
    Pave(0, 0, 30, 30, Walkable, [](float, float) { return 5.0f; });
    next.Add<NavSurface>().SetMesh(std::make_shared<BakedMesh>(BakeMesh(source)));
    source = {};
    Run(2);
    EXPECT_NEAR(agent.GetObject().Position().y, 5, 0.05f);
    // The first level still exists here, yet its ground does not come back.
    next.Destroy();
    Run(3);
    EXPECT_FALSE(Navigation::Nearest({10, 0, 10}, 100));
}

} // namespace Vantor::Platform
