#pragma once

#include "core/Core.h"
#include "platform/physics/Body.h"

#include <vector>

namespace Vantor {

// Treats all bodies at and below an object as one group that can be frozen, released and reset.
class PhysicObject {
public:
    PhysicObject() = default;
    explicit PhysicObject(const Object& object);

    void ActivateRigidBodies(); // makes the bodies dynamic
    void Disable(); // freezes the bodies and disables their colliders
    void ResetToSpawnState(); // freezes the bodies at their original poses
    void EnableColliders(bool areEnabled);

    // The averages below are over all bodies, and 0 without any. Offset and angle count from the last StoreStartState.
    void StoreStartState();
    float GetAverageOffset() const; // metres
    float GetAverageAngle() const; // degrees

    float GetAverageVelocity() const; // m/s
    float GetAverageAngleSpeed() const; // rad/s

private:
    struct PhysicPart {
        Ref<Body> Rigidbody;
        std::vector<Ref<Collider>> Colliders;
        Pose Spawn, Start;
    };

    static void Freeze(const PhysicPart& part);
    float Average(float (*of)(const PhysicPart& part)) const;

    std::vector<PhysicPart> _physicParts;
};

} // namespace Vantor
