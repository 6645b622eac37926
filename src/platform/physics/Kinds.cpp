/*
 * Describes to the content reader how colliders, bodies and joints are filled from content files.
 * Small wrapper types such as Above0 and SolidSize stand in for plain values in the setters; their
 * ReadValue reads the plain value, then reports a mistake at its node if physics could not use it.
 * The setters unwrap the result into the component's private fields. AddPhysicsKinds makes all of
 * this known, along with the `box` key for objects.
 */
#include "platform/physics/Kinds.h"

#include "platform/content/Content.h"
#include "platform/content/ObjectKeys.h"
#include "platform/data/Describe.h"
#include "platform/physics/Joints.h"
#include "platform/physics/World.h"
#include "platform/view/Mesh.h"

#include <algorithm>

namespace Vantor::Platform {

namespace {

struct Upright { // a capsule in content files: by the heights of its ends
    float Radius = 0.3f, Bottom = 0, Top = 1.8f;
};

// A size or mass that must be positive.
struct Above0 {
    float Value = 1;
};

// Value starts at 1, so if Read leaves it untouched, the check adds no second mistake.
void ReadValue(Above0& number, const Node& node, Reading& reading) {
    Described<float>().Read(&number.Value, node, reading);
    if (number.Value <= 0) reading.Mistake(node, "this must be more than 0");
}

struct SolidSize {
    Vector3 Size{1};
};

void ReadValue(SolidSize& box, const Node& node, Reading& reading) {
    Described<Vector3>().Read(&box.Size, node, reading);
    // The smallest side decides, so a flat box such as [4, 0, 2] is refused.
    if (std::min({box.Size.x, box.Size.y, box.Size.z}) <= 0) reading.Mistake(node, "what can be touched is larger than 0 on each side");
}

struct SolidMesh {
    std::shared_ptr<const Mesh> Is;
};

void ReadValue(SolidMesh& mesh, const Node& node, Reading& reading) {
    Described<std::shared_ptr<const Mesh>>().Read(&mesh.Is, node, reading);
    auto hasNone = [](const std::vector<int>& part) { return part.empty(); };
    // One part with triangles is enough. A mesh without parts is refused too, since all_of holds
    // for an empty list; a null mesh passes without a mistake from here.
    if (mesh.Is && std::ranges::all_of(mesh.Is->Parts, hasNone)) reading.Mistake(node, "this mesh has no surface that could be touched");
}

// `box: [12, 3, 10]`, or a record with a Size: a solid box that stands on the object's origin. view/Kinds.cpp reads its look.
void ReadBox(Object& object, const Node& value, Reading& reading) {
    const Node* size = value.Is == Node::Form::Record ? value.Find("Size") : &value;
    // Without a Size the object gets no collider from this key.
    if (!size) return reading.Mistake(value, "a box needs its Size");
    SolidSize whole;
    ReadValue(whole, *size, reading);
    // Shapes take half sizes around their center, so [12, 3, 10] becomes (6, 1.5, 5) raised by 1.5
    // and reaches from height 0 to 3.
    object.Get<Collider>().SetShape(Shape::Box(whole.Size / 2), {0, whole.Size.y / 2, 0});
}

} // namespace

void Collider::Describe(Describer<Collider>& type) {
    // Box, Sphere and Capsule all write _shape, so the last one set replaces the others. Files
    // give a box's full size, the shape holds half of it.
    type.Setter("Box", +[](Collider& collider, SolidSize box) { collider._shape = Shape::Box(box.Size / 2); });
    type.Setter("Sphere", +[](Collider& collider, Above0 radius) { collider._shape = Shape::Sphere(radius.Value); });
    type.Setter(
        "Capsule", +[](Collider& collider, Upright ends) {
            // A capsule's ends are the centers of its round caps, one radius inside the given
            // heights: the defaults 0 and 1.8 with radius 0.3 give 0.3 and 1.5.
            Vector3 low(0, ends.Bottom + ends.Radius, 0), high(0, ends.Top - ends.Radius, 0);
            collider._shape = Shape::Capsule(low, high, ends.Radius);
        });
    type.Fields<&Collider::_shape>().Field("Center", &Collider::_center);
    // This leaves _shape as it is; only the mesh changes.
    type.Setter("Mesh", +[](Collider& collider, SolidMesh mesh) { collider._mesh = mesh.Is; }).Optional<&Collider::_mesh>();
    type.Field("Convex", &Collider::_isConvex);
    type.Property<&Collider::IsTrigger, &Collider::SetTrigger>().Property<&Collider::GetMaterial, &Collider::SetMaterial>();
    type.Optional<&Collider::BelongsTo>();
}

void Body::Describe(Describer<Body>& type) {
    // Mass and locks are written straight into their fields, while the properties below go through
    // the body's own setters.
    type.Setter("Mass", +[](Body& body, Above0 mass) { body._mass = mass.Value; }).Fields<&Body::_mass>();
    type.Field("CenterOfMass", &Body::_centerOfMass);
    type.Property<&Body::Drag, &Body::SetDrag>().Property<&Body::SpinDrag, &Body::SetSpinDrag>();
    type.Setter("Locks", +[](Body& body, Lock locks) { body._locks = locks; }).Fields<&Body::_locks>();
    type.Property<&Body::IsKinematic, &Body::SetKinematic>().Property<&Body::UsesGravity, &Body::SetUsesGravity>();
    type.Property<&Body::Collides, &Body::SetCollides>().Fields<&Body::_ignoredLayers>();
    type.Property<&Body::GetInterpolation, &Body::SetInterpolation>().Property<&Body::GetDetection, &Body::SetDetection>();
    type.Field("Feet", &Body::_feet).Field("Springs", &Body::_springs);
    type.View<&Body::Velocity>().View<&Body::IsOnGround>();
}

// Without a partner Renew makes no constraint, so Connected may be left out.
void Joint::Describe(Describer<Joint>& type) { type.Optional<&Joint::Connected>(); }

// This writes _settings without the LetGo of SetSettings, so limits and motor take effect when
// Renew next makes the constraint.
void HingeJoint::Describe(Describer<HingeJoint>& type) { type.Base<Joint>().Field("Settings", &HingeJoint::_settings); }

// Leaving Swing1 and Twist at 0 makes the joint a plain hinge, see BoneJoint::Make.
void BoneJoint::Describe(Describer<BoneJoint>& type) {
    type.Base<Joint>()
        .Fields<&BoneJoint::Anchor, &BoneJoint::Axis, &BoneJoint::Middle, &BoneJoint::Swing1, &BoneJoint::Swing2, &BoneJoint::Twist>();
}

void FixedJoint::Describe(Describer<FixedJoint>& type) {
    // Of these, the constraint itself depends only on Anchor; ConnectedCollide decides what
    // KeepsApart answers.
    type.Base<Joint>()
        .Fields<&FixedJoint::Anchor, &FixedJoint::ConnectedAnchor, &FixedJoint::BreakForce, &FixedJoint::BreakTorque,
            &FixedJoint::ConnectedCollide>();
}

void LinkJoint::Describe(Describer<LinkJoint>& type) { type.Base<Joint>().Fields<&LinkJoint::Offset, &LinkJoint::ConnectedMassScale>(); }

void AddPhysicsKinds() {
    // Joint is missing here because it is abstract; its field reaches the concrete joints through
    // Base<Joint>.
    AddKinds<Component, Collider, Body, HingeJoint, BoneJoint, FixedJoint, LinkJoint>();
    AddKinds<Content, PhysicsMaterial>();
    AddObjectKey({"box", {&TypeOf<Collider>()}, ReadBox});
}

} // namespace Vantor::Platform
