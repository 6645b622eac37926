/*
 * Checks the gameplay helpers against small scenes whose answers can be worked out by hand. The
 * fixture tests register a DDraw service, place boxes on chosen layers and ask what the helpers
 * and casts meet; the static DDraw calls depend on that registration, which is dropped after each
 * test. The plain tests cover recoil, steering, the object tree, saved joints and delayed calls.
 * Where frames matter, a test moves the world on itself with App::RunFrame.
 */
#include "core/utility/GameplayUtility.h"
#include "core/geometry/CollisionHelper.h"
#include "core/geometry/DDraw.h"
#include "core/utility/LayerMasks.h"
#include "core/utility/RecoilData.h"
#include "core/utility/TransformExtensions.h"
#include "core/utility/UtilityExtensions.h"
#include "platform/physics/Kinds.h"
#include "platform/frame/Frame.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Vantor;
using testing::ElementsAre;

namespace {

constexpr Vector3 Ahead{0, 0, 1};

// A level with nothing but what a test puts there.
class GameplayUtilityTest : public testing::Test {
protected:
    void SetUp() override {
        // The comma expression runs AddPhysicsKinds while the static is initialised, so it happens
        // once per process although SetUp runs before each test.
        [[maybe_unused]] static const bool isAdded = (AddPhysicsKinds(), true);
        SetUpLayers();
        Services::Register<DDraw>(Object::Create("level").Add<DDraw>(), ServiceLifetime::Gameplay);
    }

    void TearDown() override { Services::Clear(ServiceLifetime::Gameplay); }

    // The size is the full edge length, while Shape::Box is given half of it.
    static Collider& Block(Vector3 center, Vector3 size, Layer layer) {
        Object& object = Object::Create("block", Pose{center});
        object.SetLayer(std::to_underlying(layer));
        auto& collider = object.Add<Collider>();
        collider.SetShape(Shape::Box(size / 2));
        return collider;
    }
};

TEST_F(GameplayUtilityTest, TheLastTenthOfALineOfFireIsFree) {
    // The line runs from z 0 to 10, so its free part begins at z 9. The wall is 0.2 deep: centred
    // at 9.6 its front is at 9.5 and does not count, centred at 8.9 its front is at 8.8 and
    // blocks.
    Collider& wall = Block({0, 1, 9.6f}, {2, 2, 0.2f}, Layer::Walls);
    EXPECT_FALSE(HasObstacleOrCar({0, 1, 0}, {0, 1, 10}));
    wall.GetObject().SetPosition({0, 1, 8.9f});
    EXPECT_TRUE(HasObstacleOrCar({0, 1, 0}, {0, 1, 10}));
    EXPECT_FALSE(HasObstacleOrCar({0, 1, 0}, {0, 1, 0}));
    for (auto [layer, stops] : {std::pair(Layer::Cars, true), {Layer::Farmable, true}, {Layer::Props, false}, {Layer::Character, false}}) {
        LayerMasks::SetLayerRecursive(wall.GetObject(), layer);
        EXPECT_EQ(HasObstacleOrCar({0, 1, 0}, {0, 1, 10}), stops);
    }
}

TEST_F(GameplayUtilityTest, PointsAreDroppedOntoTheGround) {
    Block({0, -0.5f, 0}, {20, 1, 20}, Layer::Ground);
    Block({5, 0.5f, 0}, {4, 1, 4}, Layer::Water);
    Block({0, 1, 0}, {1, 0.2f, 1}, Layer::Character);
    bool isFound;
    EXPECT_LT(Distance(ProjectToGround({0, 3, 0}, isFound), {}), 1e-5f);
    EXPECT_TRUE(isFound);
    // From y 6 the ground is out of reach. The start comes back raised by 0.1, so a caller must
    // look at the flag before using the point.
    EXPECT_EQ(ProjectToGround({0, 6, 0}, isFound), Vector3(0, 6.1f, 0));
    EXPECT_FALSE(isFound);
    EXPECT_TRUE(IsAtWater({5, 2, 0}));
    EXPECT_FALSE(IsAtWater({0, 2, 0}));
    // Its top is at y 1.6, above the water's top at 1, so looking down from y 2 the ground is met
    // first.
    Block({5, 1.5f, 0}, {4, 0.2f, 4}, Layer::Ground); // a jetty
    EXPECT_FALSE(IsAtWater({5, 2, 0}));
}

TEST_F(GameplayUtilityTest, CastsOfTheGame) {
    Collider& near = Block({0, 0, 3}, {2, 2, 1}, Layer::Walls);
    for (int i = 0; i < 20; ++i) Block({0, 0, 10 + 2.0f * static_cast<float>(i)}, {2, 2, 1}, Layer::Walls);
    EXPECT_EQ(DDraw::RaycastAll({}, {0, 0, 2}, 100, LayerMasks::Walls).size(), 21u);
    // The near wall's front is at z 2.5, so a sphere of radius 0.5 touches it after 2 units, as
    // does a box with half extents of 0.5.
    EXPECT_FLOAT_EQ(DDraw::SphereCast({}, 0.5f, Ahead, 9, LayerMasks::Walls)->Distance, 2);
    EXPECT_NEAR(DDraw::BoxCast({}, Vector3(0.5f), Ahead, {}, 9, LayerMasks::Walls)->Distance, 2, 0.01f);
    EXPECT_FALSE(DDraw::Raycast({}, {}, 9, LayerMasks::Walls));
    std::vector<Ref<Collider>> buffer(1);
    EXPECT_TRUE(DDraw::OverlapCapsuleNonAlloc({0, 0, 3}, {0, 0, 20}, 0.3f, buffer, LayerMasks::Walls));
    // The answer does not depend on room in the buffer, which has no slot at all here.
    EXPECT_TRUE(DDraw::OverlapCapsuleNonAlloc({0, 0, 3}, {0, 0, 4}, 0.3f, {}, LayerMasks::Walls));
    EXPECT_FALSE(DDraw::OverlapCapsuleNonAlloc({0, 0, 0}, {0, 0, 1}, 0.3f, buffer, LayerMasks::Walls));
    EXPECT_EQ(DDraw::Raycast({}, Ahead, 9, LayerMasks::Walls)->What, Ref<Collider>(near));

    Services::Clear(ServiceLifetime::Gameplay);
    // The static calls look the service up when used, so without it they throw instead of
    // reporting no hit.
    EXPECT_THROW(DDraw::Raycast({}, Ahead, 9, LayerMasks::Walls), KeyNotFound);
}

TEST_F(GameplayUtilityTest, ContactsArePassedOn) {
    Clock::UseFixedDelta(0.02f);
    Collider& floor = Block({0, -0.5f, 0}, {20, 1, 20}, Layer::Ground);
    auto& helper = floor.GetObject().Add<CollisionHelper>();
    helper.IsEnterCheck = true;
    int begins = 0, stays = 0;
    helper.CollisionEnter.Subscribe(helper, [&](Component&, const Contact&) { ++begins; });
    helper.CollisionStay.Subscribe(helper, [&](Component&, const Contact&) { ++stays; });
    // The box starts with its underside 0.1 above the floor, so contact begins during the run.
    // Only the enter check is on, hence no stay events.
    Block({0, 0.6f, 0}, Vector3(1), Layer::Items).GetObject().Add<Body>();
    for (int i = 0; i < 20; ++i) App::RunFrame();
    EXPECT_EQ(begins, 1);
    EXPECT_EQ(stays, 0);
}

TEST(RecoilTest, GrowsWithTheVolley) {
    // Recoil grows evenly from half of 2 to half of 10 over 5 shots and then stays: shot 1 gives 1
    // + 4 * 1/5 = 1.8.
    std::pair<int, float> shots[] = {{0, 1}, {1, 1.8f}, {5, 5}, {9, 5}};
    for (auto [shot, recoil] : shots) EXPECT_FLOAT_EQ(GetRecoil({shot, 5, 2, 10, 1}), recoil);
    // A volley of length 0 counts as fully grown, and the deviation of -1 flips the sign.
    EXPECT_FLOAT_EQ(GetRecoil({3, 0, 2, 10, -1}), -5);
    // Half of 180 is a turn of 90 degrees about the vertical, from +z towards -x; the height of
    // 0.5 is kept.
    EXPECT_LT(Distance(GetRecoiledDirection({0, 0.5f, 1}, {0, 1, 180, 180, 1}), {-1, 0.5f, 0}), 1e-6f);
    bool hasLeft = false, hasRight = false;
    for (int i = 0; i < 50; ++i) {
        float deviation = RecoilData::WithBorderRandom(0, 1, 1, 1).RecoilNormalizedDeviation;
        EXPECT_TRUE(std::abs(deviation) >= 0.4f && std::abs(deviation) <= 1);
        (deviation < 0 ? hasLeft : hasRight) = true;
    }
    EXPECT_TRUE(hasLeft && hasRight);
}

TEST(GoAroundTest, TurnsAwayFromTheTarget) {
    float speed = 3;
    for (float side : {-1.0f, 1.0f}) { // the target stands ahead, on that side
        Vector2 direction(0, 1);
        GoAround({side, 0, 5}, {}, Ahead, direction, speed);
        EXPECT_LT(Distance(direction, {-side * std::sin(60 * ToRadians), 0.5f}), 1e-6f);
    }
}

TEST(TransformExtensionsTest, TreeAndPlaces) {
    Object& street = Object::Create("Street", Pose{{5, 0, 0}, AngleAxis(90, WorldUp)});
    Object &lamp = Object::Create("Lamp", &street), &bulb = Object::Create("Bulb", &lamp), &bench = Object::Create("Bench", &street);
    EXPECT_EQ(GetPath(street), "/Street");
    EXPECT_EQ(GetPath(bulb), "/Street/Lamp/Bulb");
    EXPECT_THAT(TraverseBottomUp(bulb), ElementsAre(&bulb, &lamp, &street));
    std::vector<Object*> below;
    DoForAllChildren(street, [&](Object& object) { below.push_back(&object); });
    EXPECT_THAT(below, ElementsAre(&lamp, &bulb, &bench));

    bench.SetPosition({9, 0, 0});
    lamp.SetPosition({1, 0, 0});
    // Both stand 4 away from the street at x 5, and the one listed first is expected.
    EXPECT_EQ(FindNearest(street, std::vector{&bench, &lamp}), &bench);
    EXPECT_EQ(FindNearest(street, {}), nullptr);
    Ray ray = InverseTransformRay(street, {{5, 0, -2}, {3, 0, 0}});
    // The street's own x axis points to world -z, so a start at z -2 becomes x 2.
    EXPECT_LT(Distance(ray.From, {2, 0, 0}), 1e-5f);
    EXPECT_LT(Distance(ray.Direction, Ahead), 1e-5f);

    bulb.SetLocalPosition({1, 2, 3});
    EXPECT_EQ(ResetPosition(bulb, AxisX | AxisZ).LocalPosition(), Vector3(0, 2, 0));
    bulb.SetLocalScale(Vector3(2));
    ResetAll(bulb);
    EXPECT_EQ(bulb.LocalPosition(), Vector3());
    EXPECT_EQ(bulb.LocalScale(), Vector3(1));
    street.DestroyNow();
}

TEST(UtilityExtensionsTest, FixedJointsAreMadeAnewOthersNot) {
    auto &hook = Object::Create("hook").Add<Body>(), &load = Object::Create("load").Add<Body>();
    auto& rope = load.GetObject().Add<FixedJoint>();
    rope.Connected = hook;
    rope.BreakForce = 70;
    rope.Anchor = {0, 1, 0};
    // The saved data has to stand on its own, because the joint it came from is removed before the
    // new one is made.
    JointData saved = SaveJoint(&rope);
    rope.RemoveNow();
    FixedJoint& again = LoadJoint(saved, load);
    EXPECT_EQ(again.Connected, Ref<Body>(hook));
    EXPECT_EQ(again.BreakForce, 70);
    EXPECT_EQ(again.Anchor, Vector3(0, 1, 0));
    EXPECT_THROW(LoadJoint(SaveJoint(&hook.GetObject().Add<HingeJoint>()), load), OutOfRange);
    EXPECT_THROW(LoadJoint(SaveJoint(nullptr), load), OutOfRange);
}

TEST(UtilityExtensionsTest, NoFramesAreNoWait) {
    auto& target = Object::Create("target").Add<Body>();
    int calls = 0;
    AfterFrames(target, 0, [&] { ++calls; });
    EXPECT_EQ(calls, 1);
    AfterFrames(target, 1, [&] { ++calls; });
    EXPECT_EQ(calls, 1);
    App::RunFrame();
    EXPECT_EQ(calls, 2);
}

} // namespace
