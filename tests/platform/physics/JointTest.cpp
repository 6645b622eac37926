/*
 * Hangs bodies together with hinge, fixed and bone joints, lets them move, and measures how far
 * the parts drift from where the joint should hold them. A joint sits on one body and its
 * Connected names the partner; while that is empty it holds nothing. The positions expected are
 * worked out from the partner's pose or the anchor, so the tests hold wherever the bodies end up.
 * Gravity is off for the door and the load so that just the joint and the given speeds act.
 */
#include "Yard.h"

using namespace Vantor::Platform;

namespace {

class JointTest : public Yard {
protected:
    // A door hung to a standing frame, hinged at its edge.
    static HingeJoint& Door(HingeSettings settings) {
        Body& frame = Item({0, 2, 0}, Vector3(0.2f), Cars);
        frame.SetKinematic(true);
        Body& door = Item({0.6f, 2, 0}, {1, 1, 0.05f}, Cars);
        door.SetMass(5);
        door.SetUsesGravity(false);
        settings.Axis = {0, 1, 0};
        // The door's centre is at x = 0.6, so the anchor lies at x = 0.1, which is also the side
        // of the frame with its edge of 0.2.
        settings.Anchor = {-0.5f, 0, 0};
        auto& hinge = door.GetObject().Add<HingeJoint>();
        hinge.SetSettings(settings);
        hinge.Connected = frame;
        return hinge;
    }

    static float Opening(const HingeJoint& hinge) { return ToEuler(hinge.GetObject().Get<Body>().Rotation()).y; }
};

TEST_F(JointTest, ADoorTurnsAboutItsEdgeUpToItsLimit) {
    HingeSettings settings;
    settings.UseLimits = true;
    settings.Limits = {.Min = 0, .Max = 60};
    HingeJoint& hinge = Door(settings);
    Body& door = hinge.GetObject().Get<Body>();
    Run(2);
    door.SetSpin({0, 4, 0});
    Run(100);
    EXPECT_NEAR(Opening(hinge), 60, 4);
    // The hinged edge carried along with the door's pose. However far the door has turned, it must
    // still be at its starting place.
    Vector3 edge = door.Position() + door.Rotation() * Vector3(-0.5f, 0, 0);
    EXPECT_LT(Distance(edge, {0.1f, 2, 0}), 0.02f);
    door.SetSpin({0, -4, 0});
    Run(100);
    // Measured the shorter way round, so that a reading of 359 would be 1 away from closed.
    EXPECT_NEAR(ShorterTurn(0, Opening(hinge)), 0, 4);

    // Torn off, it falls; mounted again with what was saved, it holds.
    HingeSettings saved = hinge.Settings();
    // The settings were copied just before, as the reference to the hinge must not be used after
    // this.
    hinge.RemoveNow();
    door.SetUsesGravity(true);
    Run(20);
    EXPECT_LT(door.Position().y, 1.5f);
    auto& again = door.GetObject().Add<HingeJoint>();
    again.SetSettings(saved);
    again.Connected = Ref<Body>();
    Run(5); // without a partner it does nothing
    float height = door.Position().y;
    Run(5);
    EXPECT_LT(door.Position().y, height);
}

TEST_F(JointTest, ASpringClosesIt) {
    HingeSettings settings;
    settings.UseSpring = true;
    settings.Spring = {.Force = 0.5f, .Damper = 0.1f, .Target = 30};
    HingeJoint& hinge = Door(settings);
    Run(300);
    EXPECT_NEAR(Opening(hinge), 30, 3);
}

TEST_F(JointTest, AFixedLoadGoesAlong) {
    // The load hovers 0.25 above the car, so no touch can carry it along, just the joint.
    Body &car = Item({0, 5, 0}, Vector3(1), Cars), &load = Item({0, 6, 0}, Vector3(0.5f), Cars);
    for (Body* body : {&car, &load}) body->SetUsesGravity(false);
    auto& joint = load.GetObject().Add<FixedJoint>();
    joint.Connected = car;
    car.SetMass(20);
    Run(1);
    car.SetVelocity({2, 0, 0});
    car.SetSpin({0, 0, 1});
    Run(100);
    EXPECT_GT(car.Position().x, 1);
    // The load began 1 above the car. As the car spins, that offset turns with it, hence its own
    // up direction and not the world's.
    EXPECT_LT(Distance(load.Position(), car.Position() + car.Rotation() * WorldUp), 0.05f);
    EXPECT_LT(Angle(load.Rotation(), car.Rotation()), 2);
}

// Limbs stay together however they fall, and children of the falling root move along.
TEST_F(JointTest, ARagdollStaysInOnePiece) {
    Street();
    std::vector<Body*> limbs;
    Object* parent = nullptr;
    for (int i = 0; i < 6; ++i) {
        // Each limb is a child of the one before, so it is moved by its own body while its parent
        // moves too. The capsules are 0.3 long and stand 0.3 apart, end to end.
        Object& limb = Object::Create("limb", Pose{{0, 1 + 0.3f * static_cast<float>(i), 0}}, parent);
        limb.SetLayer(Plain);
        limb.Add<Collider>().SetShape(Shape::Capsule({0, -0.07f, 0}, {0, 0.07f, 0}, 0.08f));
        limbs.push_back(&limb.Add<Body>());
        limbs.back()->SetMass(8);
        limbs.back()->SetInterpolation(Interpolation::Blend);
        if (parent) {
            auto& joint = limb.Add<BoneJoint>();
            // Half the spacing: the joint sits where the limb meets the one below.
            joint.Anchor = {0, -0.15f, 0};
            joint.Swing1 = joint.Swing2 = 40;
            joint.Twist = 20;
            joint.Connected = parent->Get<Body>();
        }
        parent = &limb;
    }
    Object& hat = Object::Create("hat", parent);
    Clock::UseFixedDelta(0.027f);
    limbs[0]->SetVelocity({3, 2, 1});
    float gap = 0, bend = 0;
    auto look = [&](const Pose& upper, const Pose& lower) {
        Vector3 above = upper.Rotation * WorldUp, below = lower.Rotation * WorldUp;
        // The lower end of one limb against the upper end of the next. At the start, for the first
        // pair, 1.3 - 0.15 and 1 + 0.15 are both 1.15, so the gap is 0.
        gap = std::max(gap, Distance(upper.Position - above * 0.15f, lower.Position + below * 0.15f));
        // The angle between the two long axes. Twist about them does not show here.
        bend = std::max(bend, Angle(above, below));
    };
    auto lookAtAll = [&] {
        for (size_t i = 1; i < limbs.size(); ++i) {
            look({limbs[i]->Position(), limbs[i]->Rotation()}, {limbs[i - 1]->Position(), limbs[i - 1]->Rotation()});
            look(limbs[i]->GetObject().GetPose(), limbs[i - 1]->GetObject().GetPose()); // as the frames see them
        }
    };
    Run(150, lookAtAll);
    EXPECT_LT(gap, 0.08f); // for a moment, when it hits the street
    EXPECT_LT(bend, 75);
    // The worst values of the fall are dropped, and one more look judges the limbs at rest by
    // stricter bounds.
    gap = bend = 0;
    lookAtAll();
    EXPECT_LT(gap, 0.01f);
    EXPECT_LT(bend, 45);
    EXPECT_LT(limbs[5]->Position().y, 0.5f);
    EXPECT_GT(limbs[5]->Position().y, 0);
    // The hat has no body, so it can keep its place just by following its parent.
    EXPECT_LT(Distance(hat.Position(), limbs[5]->GetObject().Position()), 0.001f);
}

} // namespace
