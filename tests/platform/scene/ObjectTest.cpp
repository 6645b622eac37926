/*
 * Checks the object tree: references, searches, poses, parents and the notices that components
 * get. Each test builds a few objects, changes them and reads the result back through the public
 * calls. Destroying takes effect in two stages, so several tests look once right after Destroy,
 * when the memory is still readable but references are dead, and again after App::RunFrame. The
 * small component classes give the searches something to find and count the notices.
 */
#include "Probe.h"
#include "platform/base/Log.h"
#include "platform/base/Tables.h"
#include "platform/frame/Frame.h"
#include "platform/scene/PositionConstraint.h"
#include "platform/scene/Scenes.h"

#include <gmock/gmock.h>

using namespace Vantor::Platform;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Not a component class itself, so finding it means getting from a component to another of its
// base classes.
struct IBreakable {
    virtual ~IBreakable() = default;
    virtual int Strength() const = 0;
};

class Fence : public Component, public IBreakable {
public:
    int Strength() const override { return 7; }
};

// Adds nothing; it lets a search for Fence meet a derived class.
class Gate : public Fence {};

// Mirrors its object's pose, as a body or a rectangle does.
class Follower : public Component {
public:
    // One entry for each call, so both the number of notices and their flags can be checked.
    std::vector<int> Placed;
    int Stale = 0, Regrouped = 0, SwitchedOff = 0;

    void OnPlaced(uint8_t what) override { Placed.push_back(what); }

    void OnStale() override { ++Stale; }

    void OnRegrouped() override { ++Regrouped; }

    void OnDisabled() override { ++SwitchedOff; }
};

using ObjectTest = SceneTest;

// A dead reference behaves like null when tested, compared or followed, but a map still finds the
// entry that was stored under it.
TEST_F(ObjectTest, AReferenceDiesWithDestroyAndStillFindsItsEntry) {
    Object& car = Object::Create("car");
    Object& wheel = Object::Create("wheel", &car);
    Fence& fence = wheel.Add<Fence>();
    Ref<Object> carRef = car, wheelRef = wheel;
    Ref<IBreakable> breakable = static_cast<IBreakable&>(fence);
    // Identity belongs to the component, whichever base class the reference goes through.
    EXPECT_EQ(breakable.Identity(), fence.Identity());
    OrderedMap<Ref<Object>, int> prices;
    prices.Add(carRef, 5);

    car.Destroy();
    // Destroying twice is allowed and changes nothing.
    car.Destroy();
    EXPECT_FALSE(carRef);
    EXPECT_FALSE(wheelRef);
    EXPECT_FALSE(breakable);
    // They pointed to different objects, but two dead references compare equal.
    EXPECT_EQ(carRef, wheelRef);
    EXPECT_THROW(breakable->Strength(), InvalidOperation);
    EXPECT_EQ(wheel.Parent(), &car); // so that a call in progress can finish
    App::RunFrame();

    EXPECT_EQ(prices.Get(carRef), 5);
    // New objects may get the memory of the car. None of them may be taken for the key that is
    // still in the map.
    for (int i = 0; i < 5000; ++i) {
        Ref<Object> newcomer = Object::Create("newcomer");
        ASSERT_FALSE(prices.Contains(newcomer));
        newcomer->Destroy();
        // Lets the destroyed objects really go now and then, so that their places can be used
        // again during the loop.
        if (i % 100 == 0) App::RunFrame();
    }
    EXPECT_FALSE(carRef);
}

TEST_F(ObjectTest, ListsStayReadableWhileTheyAreEmptied) {
    Object& street = Object::Create("street");
    for (int i = 0; i < 20; ++i) Object::Create("lamp", &street).Add<Fence>();
    std::vector<Ref<Object>> seen;
    // The loop walks the children as they were at its start: twenty lamps are seen although each
    // is destroyed on the way, and the added bulbs are not visited.
    for (Object* lamp : street.Children()) {
        seen.push_back(*lamp);
        for (Component* part : lamp->Components()) part->Remove();
        EXPECT_FALSE(lamp->Find<Fence>());
        lamp->Destroy();
        Object::Create("bulb", &street);
    }
    EXPECT_EQ(seen.size(), 20);
    // No frame has run, yet the lamps have left the list and only the twenty bulbs count.
    EXPECT_EQ(street.Children().size(), 20);
    EXPECT_EQ(street.Children().front()->Name(), "bulb");
}

TEST_F(ObjectTest, FindsByClassBaseAndInterface) {
    Object& yard = Object::Create("yard");
    Object& off = Object::Create("off", &yard);
    Object& deep = Object::Create("deep", &off);
    Object& last = Object::Create("last", &yard);
    deep.Add<Gate>();
    last.Add<Fence>();
    off.SetActive(false);

    // The search goes down into "off" before it comes to "last", so the Gate in "deep" is found
    // first, as a Fence.
    EXPECT_EQ(&yard.GetDown<Fence>(Inactive::Include).GetObject(), &deep);
    EXPECT_EQ(&yard.GetDown<Fence>(Inactive::Skip).GetObject(), &last);
    EXPECT_EQ(yard.FindDown<Gate>(Inactive::Skip), nullptr);
    // The search upwards begins at the object itself, but its Gate does not count, because a
    // parent is off.
    EXPECT_EQ(deep.FindUp<Fence>(Inactive::Skip), nullptr);
    EXPECT_EQ(deep.Get<IBreakable>().Strength(), 7);
    std::vector<Ref<IBreakable>> all;
    yard.FindAllDown(all, Inactive::Include);
    EXPECT_EQ(all.size(), 2);
    EXPECT_EQ(yard.FindChild("off/deep"), &deep);
    // The path goes down one child at a time, and "last" stands beside "off", not below it.
    EXPECT_EQ(yard.FindChild("off/last"), nullptr);
    try {
        // Get throws where Find returns null, and the message must name both the object and the
        // class.
        yard.Get<Gate>();
        ADD_FAILURE();
    } catch (const KeyNotFound& error) {
        EXPECT_THAT(error.what(), testing::AllOf(testing::HasSubstr("yard"), testing::HasSubstr("Gate")));
    }
}

TEST_F(ObjectTest, WhatHangsOnAMovedObjectHasMoved) {
    Object& car = Object::Create("car", Pose{{10, 0, 0}, AngleAxis(90, WorldUp)});
    Object& seat = Object::Create("seat", &car);
    seat.SetLocalPosition({0, 1, 2});
    // The quarter turn takes local z to world x: (0, 1, 2) becomes (2, 1, 0), and with the car at
    // x = 10 that is (12, 1, 0).
    EXPECT_TRUE(Near(seat.Position(), {12, 1, 0}));
    car.SetPosition({10, 5, 0});
    EXPECT_TRUE(Near(seat.Position(), {12, 6, 0}));
    EXPECT_TRUE(Near(seat.Forward(), {1, 0, 0}));

    seat.SetPosition({0, 0, 0});
    EXPECT_TRUE(Near(seat.Position(), {0, 0, 0}));
    EXPECT_TRUE(Near(car.PointToWorld(seat.LocalPosition()), {0, 0, 0}));

    car.SetLocalScale({2, 1, 3});
    EXPECT_TRUE(Near(seat.LossyScale(), {2, 1, 3}));
    EXPECT_TRUE(Near(car.PointToLocal(car.PointToWorld({1, 2, 3})), {1, 2, 3}));
    // Vectors are scaled as well as turned: z has scale 3 and points along world x.
    EXPECT_TRUE(Near(car.VectorToWorld({0, 0, 1}), {3, 0, 0}));

    car.SetLocalScale(Vector3(0)); // a window that is about to grow
    seat.SetPosition({1, 2, 3});
    // With scale zero every local point lands on the same world point, so there is no way back.
    // The result is zero and not an infinite or invalid number.
    EXPECT_EQ(seat.LocalPosition(), Vector3());
}

TEST_F(ObjectTest, LooksAlongItsForwardWithoutRoll) {
    Object& camera = Object::Create("camera");
    camera.SetForward({0, 0, -20});
    EXPECT_TRUE(Near(camera.Forward(), {0, 0, -1}));
    EXPECT_TRUE(Near(camera.Up(), WorldUp));
    // A zero vector has no direction, so the camera keeps the one it has.
    camera.SetForward({});
    EXPECT_TRUE(Near(camera.Forward(), {0, 0, -1}));
    camera.LookAt({5, 0, 0});
    EXPECT_TRUE(Near(camera.Forward(), {1, 0, 0}));
}

TEST_F(ObjectTest, ChangesItsParent) {
    Object& car = Object::Create("car", Pose{{10, 0, 0}, AngleAxis(90, WorldUp)});
    Object& driver = Object::Create("driver", Pose{{1, 2, 3}, {}});
    Object& hand = Object::Create("hand", &driver);
    driver.SetParent(&car, Keep::World);
    EXPECT_TRUE(Near(driver.Position(), {1, 2, 3}));
    // The hand hangs on the car by way of the driver, so this would close a ring. It is refused
    // and the car stays a root.
    EXPECT_THROW(car.SetParent(&hand, Keep::World), InvalidOperation);
    EXPECT_EQ(car.Parent(), nullptr);
    driver.SetParent(nullptr, Keep::World);
    driver.SetLocalPosition({1, 2, 3});
    driver.SetParent(&car, Keep::Local);
    EXPECT_EQ(driver.LocalPosition(), Vector3(1, 2, 3));
    // The local numbers stay and the place changes: (1, 2, 3) turned by 90 degrees is (3, 2, -1),
    // and adding x = 10 gives (13, 2, -1).
    EXPECT_TRUE(Near(driver.Position(), {13, 2, -1}));

    // A ragdoll turns its chain around in two steps.
    hand.SetParent(nullptr, Keep::World);
    // Possible only because the hand has left the driver first; otherwise this too would be a
    // ring.
    driver.SetParent(&hand, Keep::World);
    EXPECT_EQ(hand.Children().front(), &driver);
    EXPECT_THAT(car.Children(), IsEmpty());

    Object& second = Object::Create("second", &hand);
    second.SetSiblingIndex(0);
    EXPECT_THAT(hand.Children(), ElementsAre(&second, &driver));
    // A negative index means the last place, which is 1 among two children.
    second.SetSiblingIndex(-1);
    EXPECT_EQ(second.SiblingIndex(), 1);
}

TEST_F(ObjectTest, TellsThoseWhoKeepADouble) {
    Object& car = Object::Create("car");
    Object& wheel = Object::Create("wheel", &car);
    Follower &body = car.Add<Follower>(), &picture = car.Add<Follower>();
    auto& collider = wheel.Add<Follower>();
    EXPECT_EQ(collider.Regrouped, 1); // its own arrival
    // Adding the components has already raised the counts, so they start again from zero.
    body.Regrouped = collider.Regrouped = 0;

    car.SetPosition({1, 0, 0});
    car.SetRotation(AngleAxis(90, WorldUp));
    wheel.SetLocalScale(Vector3(2));
    EXPECT_THAT(body.Placed, ElementsAre(Component::Moved, Component::Turned));
    // When the car turns, the wheel is told of a move as well as a turn. Its own scale change
    // concerns only itself.
    EXPECT_THAT(collider.Placed, ElementsAre(Component::Moved, Component::Moved | Component::Turned, Component::Scaled));
    // The pose comes from the body, so the body is not told of it again. Its neighbour and the
    // wheel below are.
    car.Follow({{2, 0, 0}, car.Rotation()}, body);
    EXPECT_EQ(body.Placed.size(), 2);
    EXPECT_EQ(picture.Placed.size(), 3) << "it is no body";
    EXPECT_EQ(collider.Placed.size(), 4);

    car.SetLayer(3);
    EXPECT_EQ(collider.Regrouped, 1);
    car.SetParent(&Object::Create("truck"), Keep::World);
    car.Add<Fence>();
    // Layer, parent and a new component were all changed on the car, and the wheel below heard of
    // each: 1, then 3.
    EXPECT_EQ(collider.Regrouped, 3);
    car.Destroy();
    EXPECT_EQ(collider.SwitchedOff, 1);
}

TEST_F(ObjectTest, WhoWaitsUntilSomebodyLooksIsToldOnceOfAllMoves) {
    Object& car = Object::Create("car");
    Object& wheel = Object::Create("wheel", &car);
    auto& drawn = wheel.Add<Follower>();
    for (int i = 1; i <= 3; ++i) {
        // Reading the position ends the stale state, so that the next move is reported again. The
        // two changes after it, one of the parent and one of its own, then count as one.
        EXPECT_EQ(wheel.Position(), Vector3(i - 1, 0, 0));
        car.SetPosition({static_cast<float>(i), 0, 0});
        wheel.SetLocalRotation(AngleAxis(static_cast<float>(i), WorldUp));
        EXPECT_EQ(drawn.Stale, i);
    }
}

TEST_F(ObjectTest, APointerStaysWhereItsTargetWasLost) {
    Object& target = Object::Create("target");
    Object& pointer = Object::Create("pointer");
    auto& constraint = pointer.Add<PositionConstraint>();
    constraint.Source = target;
    constraint.Offset = {0, 2, 0};
    target.SetPosition({5, 0, 0});
    App::RunFrame();
    EXPECT_EQ(pointer.Position(), Vector3(5, 2, 0));
    target.Destroy();
    App::RunFrame();
    EXPECT_EQ(pointer.Position(), Vector3(5, 2, 0));
}

// Between Destroy and the next frame the car is still in memory but takes nothing new. Each
// attempt throws, while switching it off is tolerated.
TEST_F(ObjectTest, NothingIsAddedToWhatIsGone) {
    Object& car = Object::Create("car");
    Object& wheel = Object::Create("wheel");
    car.Destroy();
    EXPECT_THROW(car.Add<Fence>(), InvalidOperation);
    EXPECT_THROW(Object::Create("door", &car), InvalidOperation);
    EXPECT_THROW(Clone(wheel, &car), InvalidOperation);
    EXPECT_THROW(wheel.SetParent(&car, Keep::World), InvalidOperation);
    car.SetActive(false);
    App::RunFrame();
    // The refused parent left no trace, so the wheel was not taken along with the car.
    EXPECT_EQ(wheel.Parent(), nullptr);
}

TEST_F(ObjectTest, DestroyedAfterAWhileAlsoWhileOff) {
    Object& effect = Object::Create("effect");
    Ref<Object> ref = effect;
    effect.Destroy(0.2f);
    // Being off must not stop the countdown.
    effect.SetActive(false);
    int frames = 0;
    // The limit ends the loop if the object never goes.
    while (ref && frames < 100) {
        App::RunFrame();
        ++frames;
    }
    EXPECT_EQ(frames, 12);
}

} // namespace
