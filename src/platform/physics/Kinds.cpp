#include "platform/physics/Kinds.h"

#include "platform/data/Describe.h"
#include "platform/data/ObjectKeys.h"
#include "platform/physics/Joints.h"
#include "platform/physics/World.h"
#include "platform/scene/Frame.h"
#include "platform/view/Mesh.h"

namespace Vantor::Platform {

namespace {

struct Upright { // how authors give a capsule: by the heights of its ends
    float Radius = 0.3f, Bottom = 0, Top = 1.8f;
};

// `box: [12, 3, 10]`, or with more: a solid box that stands on the object's origin. Its looks are read by the renderers' half.
void ReadBox(Object& object, const Node& value, Reading& reading) {
    const Node* size = value.Is == Node::Form::Record ? value.Find("Size") : &value;
    if (!size) return reading.Mistake(value, "a box needs its Size");
    Vector3 whole(1);
    Described<Vector3>().Read(&whole, *size, reading);
    object.Get<Collider>().SetShape(Shape::Box(whole / 2), {0, whole.y / 2, 0});
}

} // namespace

void Collider::Describe(Describer<Collider>& type) {
    type.Setter("Box", +[](Collider& collider, Vector3 size) { collider._shape = Shape::Box(size / 2); });
    type.Setter("Sphere", +[](Collider& collider, float radius) { collider._shape = Shape::Sphere(radius); });
    type.Setter(
        "Capsule", +[](Collider& collider, Upright ends) {
            Vector3 low(0, ends.Bottom + ends.Radius, 0), high(0, ends.Top - ends.Radius, 0);
            collider._shape = Shape::Capsule(low, high, ends.Radius);
        });
    type.Fields<&Collider::_shape>().Field("Center", &Collider::_center);
    type.Field("Mesh", &Collider::_mesh, true).Field("Convex", &Collider::_isConvex);
    type.Property<&Collider::IsTrigger, &Collider::SetTrigger>().Property<&Collider::GetMaterial, &Collider::SetMaterial>();
    type.Optional<&Collider::BelongsTo>();
}

void Body::Describe(Describer<Body>& type) {
    type.Property<&Body::Mass, &Body::SetMass>().Field("CenterOfMass", &Body::_centerOfMass);
    type.Property<&Body::Drag, &Body::SetDrag>().Property<&Body::SpinDrag, &Body::SetSpinDrag>();
    type.Setter("Locks", +[](Body& body, Lock locks) { body._locks = locks; }).Fields<&Body::_locks>();
    type.Property<&Body::IsKinematic, &Body::SetKinematic>().Property<&Body::UsesGravity, &Body::SetUsesGravity>();
    type.Property<&Body::Collides, &Body::SetCollides>().Fields<&Body::_ignoredLayers>();
    type.Property<&Body::GetInterpolation, &Body::SetInterpolation>().Property<&Body::GetDetection, &Body::SetDetection>();
    type.Field("Feet", &Body::_feet).Field("Springs", &Body::_springs);
    type.View<&Body::Velocity>().View<&Body::IsOnGround>();
}

void Joint::Describe(Describer<Joint>& type) { type.Optional<&Joint::Connected>(); }

void HingeJoint::Describe(Describer<HingeJoint>& type) { type.Base<Joint>().Field("Settings", &HingeJoint::_settings); }

void BoneJoint::Describe(Describer<BoneJoint>& type) {
    type.Base<Joint>().Fields<&BoneJoint::Anchor, &BoneJoint::Axis, &BoneJoint::Swing1, &BoneJoint::Swing2, &BoneJoint::Twist>();
}

void FixedJoint::Describe(Describer<FixedJoint>& type) {
    type.Base<Joint>()
        .Fields<&FixedJoint::Anchor, &FixedJoint::ConnectedAnchor, &FixedJoint::BreakForce, &FixedJoint::BreakTorque,
            &FixedJoint::ConnectedCollide>();
}

void LinkJoint::Describe(Describer<LinkJoint>& type) { type.Base<Joint>().Fields<&LinkJoint::Offset, &LinkJoint::ConnectedMassScale>(); }

void AddPhysicsKinds() {
    AddKinds<Component, Collider, Body, HingeJoint, BoneJoint, FixedJoint, LinkJoint>();
    AddKinds<Content, PhysicsMaterial>();
    AddObjectKey({"box", {&TypeOf<Collider>()}, ReadBox});
    AddFrameWork(FramePlace::BeforeStep, [] { World::Get().ShowPhysicsPoses(); });
    AddFrameWork(FramePlace::Step, [] { World::Get().Step(); });
    AddFrameWork(FramePlace::AfterSteps, [] { World::Get().ShowFramePoses(); });
}

} // namespace Vantor::Platform
