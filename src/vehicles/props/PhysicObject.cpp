/*
 * Gathers the bodies of an object once and then handles them together. Each part holds two poses:
 * Spawn, to which a reset returns, and Start, from which the average offset and angle are
 * measured. Freezing makes bodies kinematic, and they stay so until ActivateRigidBodies.
 */
#include "vehicles/props/PhysicObject.h"

namespace Vantor {

PhysicObject::PhysicObject(const Object& object) {
    std::vector<Body*> bodies;
    object.FindAllDown(bodies, Inactive::Include);
    for (Body* body : bodies) {
        Pose pose = body->GetObject().GetPose();
        // Both poses start out equal, so offsets count from the spawn pose until StoreStartState
        // is called.
        PhysicPart& part = _physicParts.emplace_back(*body, std::vector<Ref<Collider>>(), pose, pose);
        // Takes only colliders on the body's own object; those on children without a body are not
        // switched by EnableColliders.
        for (Component* own : body->GetObject().Components())
            if (auto* collider = dynamic_cast<Collider*>(own)) part.Colliders.emplace_back(collider);
    }
}

void PhysicObject::ActivateRigidBodies() {
    for (const PhysicPart& part : _physicParts) part.Rigidbody->SetKinematic(false);
}

void PhysicObject::Freeze(const PhysicPart& part) {
    if (part.Rigidbody->IsKinematic()) return;
    // Motion is cleared before the body turns kinematic, so that none is left over for its
    // release.
    part.Rigidbody->SetVelocity({});
    part.Rigidbody->SetSpin({});
    part.Rigidbody->SetKinematic(true);
}

void PhysicObject::Disable() {
    // Frozen first, so that no body is still dynamic when its colliders go.
    for (const PhysicPart& part : _physicParts) Freeze(part);
    EnableColliders(false);
}

void PhysicObject::ResetToSpawnState() {
    for (const PhysicPart& part : _physicParts) {
        // Must precede the move, or the body would carry its speed away from the spawn pose.
        Freeze(part);
        part.Rigidbody->GetObject().SetPose(part.Spawn);
    }
    EnableColliders(true);
}

void PhysicObject::EnableColliders(bool areEnabled) {
    for (const PhysicPart& part : _physicParts)
        for (const Ref<Collider>& collider : part.Colliders) collider->SetEnabled(areEnabled);
}

void PhysicObject::StoreStartState() {
    for (PhysicPart& part : _physicParts) part.Start = part.Rigidbody->GetObject().GetPose();
}

float PhysicObject::Average(float (*of)(const PhysicPart&)) const {
    float sum = 0;
    for (const PhysicPart& part : _physicParts) sum += of(part);
    return _physicParts.empty() ? 0 : sum / static_cast<float>(_physicParts.size());
}

float PhysicObject::GetAverageOffset() const {
    return Average([](const PhysicPart& part) { return Distance(part.Start.Position, part.Rigidbody->GetObject().Position()); });
}

float PhysicObject::GetAverageAngle() const {
    // Compares orientations only, so a body that has rolled over completely counts as 0.
    return Average([](const PhysicPart& part) { return Angle(part.Start.Rotation, part.Rigidbody->GetObject().Rotation()); });
}

float PhysicObject::GetAverageVelocity() const {
    // Averages lengths, not vectors: two bodies flying apart at 2 m/s give 2, not 0.
    return Average([](const PhysicPart& part) { return part.Rigidbody->Velocity().Length(); });
}

float PhysicObject::GetAverageAngleSpeed() const {
    return Average([](const PhysicPart& part) { return part.Rigidbody->Spin().Length(); });
}

} // namespace Vantor
