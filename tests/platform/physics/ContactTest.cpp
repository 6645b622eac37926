/*
 * Counts the contact and trigger events that bodies and colliders raise and checks that each begin
 * gets one end. Listener keeps the counts and details of the last begin, the tests set up a scene,
 * subscribe, advance the simulation with Run and then compare. Subscribing comes before the steps
 * in which the events are due, since the counters start at zero and know nothing of what happened
 * earlier. The last test lets handlers destroy the very objects whose contact is being reported.
 */
#include "Yard.h"

using namespace Vantor::Platform;

namespace {

// Both ways of listening write to the same counters, so a listener that hears two senders adds
// their events together. The handlers capture this and are subscribed with the listener as owner.
struct Listener : Owner {
    int Began = 0, Stays = 0, Ended = 0;
    Vector3 Impulse, Relative;
    size_t Points = 0;
    Ref<Object> Other;

    // A template because bodies and colliders both offer these three events. A later begin
    // overwrites the details of an earlier one.
    template <class T> void Hear(T& sender) {
        sender.ContactBegan.Subscribe(*this, [this](const Contact& contact) {
            ++Began;
            Impulse = contact.Impulse;
            Relative = contact.RelativeVelocity;
            Points = contact.Points.size();
            Other = contact.OtherObject;
        });
        sender.ContactStays.Subscribe(*this, [this] { ++Stays; });
        sender.ContactEnded.Subscribe(*this, [this] { ++Ended; });
    }

    void HearTrigger(Collider& trigger) {
        trigger.TriggerEntered.Subscribe(*this, [this](Collider& other) {
            ++Began;
            Other = other.GetObject();
        });
        trigger.TriggerStays.Subscribe(*this, [this] { ++Stays; });
        trigger.TriggerExited.Subscribe(*this, [this](Collider& other) {
            ++Ended;
            EXPECT_EQ(other.GetObject().Name(), "item"); // readable, even if it was destroyed
        });
    }
};

class ContactTest : public Yard {
protected:
    static Body& Post() { // of three colliders
        Object& post = Object::Create("post", Pose{{0, 0, 6}});
        post.SetLayer(Walls);
        // The boxes are given by half size, so they span -0.7 to -0.3, -0.2 to 0.2 and 0.3 to 0.7
        // across, with gaps of 0.1. One car meets all three, yet the single body must report one
        // begin.
        for (float x : {-0.5f, 0.0f, 0.5f}) post.Add<Collider>().SetShape(Shape::Box({0.2f, 1, 0.2f}), {x, 1, 0});
        auto& body = post.Add<Body>();
        body.SetKinematic(true);
        return body;
    }
};

TEST_F(ContactTest, OneBlowAtAPostOfThreeColliders) {
    Street();
    Body& post = Post();
    Body& car = Car({0, 0, 0});
    Run(30);
    Listener driver, pole;
    driver.Hear(car);
    pole.Hear(post);
    Vector3 before;
    // The velocity is read inside the handler, where the blow may already have changed the current
    // one; the speed of 15 from before the step must still be readable.
    car.ContactBegan.Subscribe(driver, [&] { before = car.VelocityBeforeStep(); });
    car.SetVelocity({0, 0, 15});
    Run(40);
    EXPECT_EQ(driver.Began, 1);
    EXPECT_EQ(pole.Began, 1);
    EXPECT_EQ(driver.Other, Ref<Object>(post.GetObject()));
    EXPECT_GE(driver.Points, 3);
    // 15000 at a speed of 15 is what it takes to stop a mass of 1000. Both sides must be told of
    // the same strength.
    EXPECT_NEAR(driver.Impulse.Length(), 15000, 3000);
    EXPECT_NEAR(pole.Impulse.Length(), driver.Impulse.Length(), 1);
    EXPECT_NEAR(driver.Relative.Length(), 15, 0.1f);
    EXPECT_NEAR(before.z, 15, 0.1f);
}

// Otherwise a car that was blocked would keep its blocked mass for ever.
TEST_F(ContactTest, EveryBeginGetsItsEnd) {
    std::function<void(Collider&)> endings[] = {
        [](Collider& wall) { wall.SetEnabled(false); },
        [](Collider& wall) { wall.GetObject().SetActive(false); },
        [](Collider& wall) { wall.GetObject().Destroy(); },
        [](Collider& wall) { wall.GetObject().DestroyNow(); },
        [](Collider& wall) { wall.GetObject().SetPosition({90, 0, 0}); },
    };
    Street();
    float x = -40;
    for (auto& end : endings) {
        // The floors stand 10 apart and are 3 wide, so an item can touch only its own.
        Collider& floor = Block({x, 0, 0}, {3, 1, 3}, Walls);
        Body& item = Item({x, 1.3f, 0});
        Listener listener, ground;
        listener.Hear(item);
        ground.Hear(floor);
        Run(400); // long enough to fall asleep
        // Still one begin and no end after the long rest: falling asleep must not count as
        // parting.
        EXPECT_EQ(listener.Began, 1);
        EXPECT_EQ(ground.Began, 1);
        EXPECT_EQ(listener.Ended, 0);
        EXPECT_GT(listener.Stays, 10);
        end(floor);
        // The end is counted before the item, now without a floor, has had time to reach the
        // street.
        Run(2);
        EXPECT_EQ(listener.Ended, 1);
        item.GetObject().Destroy();
        x += 10;
    }
    Body& item = Item({0, 0.16f, 20});
    Listener listener;
    listener.Hear(item);
    Run(5);
    item.SetKinematic(true);
    Run(2);
    EXPECT_EQ(listener.Began, 1);
    EXPECT_EQ(listener.Ended, 1);
}

TEST_F(ContactTest, WhoHearsNothing) {
    Street();
    Listener listener;
    // With an edge of 1 and its centre at 0.4, its underside starts at -0.1, already within the
    // street.
    Body& lift = Item({0, 0.4f, 0}, Vector3(1), Plain);
    listener.Hear(lift);
    lift.SetKinematic(true);
    Run(20, [&] { lift.Move({0, -0.01f, 0}); });
    EXPECT_EQ(listener.Began, 0); // of the street, which does not feel it either

    Body &one = Item({10, 0.15f, 0}, Vector3(0.3f), Plain), &other = Item({10, 0.6f, 0}, Vector3(0.3f), Plain);
    Collider &a = one.GetObject().Get<Collider>(), &b = other.GetObject().Get<Collider>();
    b.SetEnabled(false);
    // The pair is set while one collider is off, and must still hold once it is switched on.
    Physics::IgnorePair(a, b, true);
    b.SetEnabled(true);
    listener.Hear(one);
    Run(50);
    EXPECT_EQ(listener.Began, 1); // the street alone
    // Lying on the street its centre is at 0.15; stacked on the other item it would be at 0.45.
    EXPECT_LT(other.Position().y, 0.2f); // they stand in one another
}

TEST_F(ContactTest, TriggersTellWhoIsInside) {
    Collider& zone = Block({0, 0, 0}, {2, 2, 2}, Plain);
    zone.SetTrigger(true);
    Listener listener;
    listener.HearTrigger(zone);

    Body& item = Item({-3, 1, 0});
    item.SetUsesGravity(false);
    // An item of edge 0.3 touches the zone from x = -1.15 to x = 1.15. Without gravity it keeps
    // its height and crosses in a straight line.
    item.SetVelocity({5, 0, 0});
    Run(20);
    EXPECT_EQ(listener.Began, 1);
    EXPECT_EQ(listener.Other, Ref<Object>(item.GetObject()));
    int stays = listener.Stays;
    Run(3);
    // One stay for each step while a single visitor is inside.
    EXPECT_EQ(listener.Stays, stays + 3);
    Run(50);
    EXPECT_EQ(listener.Ended, 1);
    EXPECT_GT(item.Position().x, 3); // it went right through

    std::function<void(Object&)> endings[] = {
        [](Object& object) { object.SetActive(false); },
        [](Object& object) { object.Destroy(); },
        [](Object& object) { object.DestroyNow(); },
        [](Object& object) { object.Get<Collider>().RemoveNow(); },
        [&](Object&) { zone.GetObject().SetActive(false); },
    };
    for (int i = 0; i < 5; ++i) {
        Body& visitor = Item({0, 1, 0});
        visitor.SetKinematic(true);
        Run(200);
        // The item that flew through gave the first begin and end, so visitor i brings both counts
        // to i + 2. Its 200 motionless steps must add no second begin.
        EXPECT_EQ(listener.Began, i + 2);
        endings[i](visitor.GetObject());
        Run(2);
        EXPECT_EQ(listener.Ended, i + 2);
    }
}

// A contact handler may destroy anything at once.
TEST_F(ContactTest, HandlersMayDestroy) {
    Street();
    Block({0, 0, 0}, {3, 1, 3}, Walls);
    Listener listener;
    std::vector<Body*> items;
    for (int i = 0; i < 20; ++i) {
        Body& item = Item({0, 1.5f + static_cast<float>(i), 0}, Vector3(0.5f), Plain);
        item.ContactBegan.Subscribe(listener, [&](const Contact& contact) {
            // OtherBody is empty when the item lands on something without a body, and then just
            // the item goes. The contact is used up before DestroyNow removes the item itself.
            if (contact.OtherBody) contact.OtherObject->Destroy();
            item.GetObject().Add<FixedJoint>();
            item.GetObject().DestroyNow();
        });
    }
    Run(300);
    EXPECT_FALSE(Physics::Touches(Shape::Box(Vector3(40)), {}, Bits({Plain})));
}

} // namespace
